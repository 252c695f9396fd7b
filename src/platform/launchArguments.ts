import { NativeModules } from 'react-native';

interface LaunchArgumentsModule {
  value?: Record<string, unknown>;
}

/** What the app was started with; the phone app's shell hands it over when it has any. */
export const readLaunchArguments = (): Record<string, unknown> =>
  (NativeModules.LaunchArguments as LaunchArgumentsModule | undefined)?.value ?? {};
