import { type AppNativeConfig, Environment } from '#/platform/tovakMobileModule';
import { type Tolva, tolvaExternalSingleton, tolvaState, useTolva } from '#/state';
import type { AppConfigState } from './AppConfigState';

export { Environment };

/** What the native part said of the build. */
export const [appNativeConfigState] = tolvaExternalSingleton<AppNativeConfig>({
  debugName: 'appNativeConfigState',
});

/** The persisted configuration, loaded by start-up. */
export const [appLocalConfigState, useAppLocalConfigState] = tolvaExternalSingleton<AppConfigState>({
  debugName: 'appLocalConfigState',
});

export const getNativeConfig = (tolva: Tolva): AppNativeConfig => tolva.getUntracked(appNativeConfigState);

export function isProductionBuild(tolva: Tolva): boolean {
  const { environment } = getNativeConfig(tolva);
  return environment === Environment.ProdStore || environment === Environment.ProdInternal;
}

export const isProductionStoreBuild = (tolva: Tolva): boolean =>
  getNativeConfig(tolva).environment === Environment.ProdStore;

export const isIntegrationBuild = (tolva: Tolva): boolean =>
  getNativeConfig(tolva).environment === Environment.Dev;

/** Whether a developer service answers in place of the usual services, as start-up found out. */
export const usesDevserviceState = tolvaState({ debugName: 'usesDevservice', default: false });

export const isUsingDevservice = (tolva: Tolva): boolean => tolva.getUntracked(usesDevserviceState);

export const useIsProductionStoreBuild = (): boolean => isProductionStoreBuild(useTolva());

export const useIsIntegrationBuild = (): boolean => isIntegrationBuild(useTolva());

/** Whether the app shows what only developers need. Read it in an observer. */
export function useIsDeveloperMode(): boolean {
  const { jsConfig } = useAppLocalConfigState();
  return !useIsProductionStoreBuild() && Boolean(jsConfig.useDeveloperMode);
}
