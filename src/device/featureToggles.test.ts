/*
 * Checks how the build's environment, the listed features and the integration-only mark combine,
 * with a fresh Tolva seeded with both configurations for each row.
 */
import { Environment } from '#/platform/tovakMobileModule';
import { Tolva } from '#/state';
import { AppConfigState } from './AppConfigState';
import { appLocalConfigState, appNativeConfigState } from './environment';
import { FeatureId, isFeatureEnabled } from './featureToggles';

jest.mock('#/platform/storage');

// Gif and Rudo are the listed ones, so GroupChat stays off even in Dev, while Gif, marked for
// integration builds, is off in Cert.
test.each([
  [Environment.Dev, FeatureId.Gif, true],
  [Environment.Cert, FeatureId.Gif, false],
  [Environment.Cert, FeatureId.Rudo, true],
  [Environment.ProdInternal, FeatureId.Rudo, true],
  [Environment.ProdStore, FeatureId.Rudo, false],
  [Environment.Dev, FeatureId.GroupChat, false],
])('%s: a listed "%s" is on: %p', (environment, feature, isOn) => {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment });
  tolva.addExternalSingletonState(
    appLocalConfigState,
    new AppConfigState({ overrideJsConfig: { enabledFeatures: [FeatureId.Gif, FeatureId.Rudo] } }),
  );
  expect(isFeatureEnabled(tolva, feature)).toBe(isOn);
});
