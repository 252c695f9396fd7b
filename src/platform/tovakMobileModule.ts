/** The backend environment of a build. */
export enum Environment {
  ProdStore = 'prod_store',
  ProdInternal = 'prod_internal',
  Dev = 'dev',
  Cert = 'cert',
  Test = 'test',
}

/** What the native part tells of the build. */
export interface AppNativeConfig {
  environment: Environment;
}

export interface NativeCall {
  funcName: string;
  args: unknown[];
  id: number;
}

/** The calls of the phone app's native part. */
export interface TovakMobileModule {
  initApp(config: Record<string, unknown>): AppNativeConfig;
  shutdown(): void;
  callAsync(call: NativeCall): unknown;
  callSync(call: NativeCall): { args: unknown[] };
}

export interface NativeEvents {
  asyncCall: { funcName: string; args: unknown };
  assert: { message: string };
}

/** Subscribes to an event of the native part; hands back what ends the subscription. */
export type OnNativeEvent = <Name extends keyof NativeEvents>(
  name: Name,
  listener: (event: NativeEvents[Name]) => void,
) => () => void;
