declare global {
  /** A build for automated tests: stricter reporting, no background work. */
  var __TEST__: boolean;
  /** A build for the team rather than the store, which sets the build variable EXPO_PUBLIC_INTERNAL to "false". */
  var __INTERNAL__: boolean;
}

globalThis.__TEST__ ??= false;
globalThis.__INTERNAL__ ??= (process.env.EXPO_PUBLIC_INTERNAL as string | undefined) !== 'false';

/** The script build is never a development build, so this always gives the other value. */
export function IF_DEV<Dev, Other>(_devValue: Dev, otherValue: Other): Dev | Other {
  return otherValue;
}

export function IF_INTERNAL<Internal, Other>(internalValue: Internal, otherValue: Other): Internal | Other {
  return __INTERNAL__ || __TEST__ ? internalValue : otherValue;
}

export enum DebugFeature {
  RTM,
  Updates,
  Telemetry,
  Metrics,
  TovakBindings,
  Experiments,
  Presence,
  GRPC,
}

const allOff: Readonly<Record<DebugFeature, boolean>> = {
  [DebugFeature.RTM]: false,
  [DebugFeature.Updates]: false,
  [DebugFeature.Telemetry]: false,
  [DebugFeature.Metrics]: false,
  [DebugFeature.TovakBindings]: false,
  [DebugFeature.Experiments]: false,
  [DebugFeature.Presence]: false,
  [DebugFeature.GRPC]: false,
};

/** Output to the developer's console. */
const debugState = { ...allOff };

/** Output to the app's own developer log. */
const appDebugState = { ...allOff };

export function isDebugEnabled(feature: DebugFeature): boolean {
  return debugState[feature];
}

export function isAppDebugEnabled(feature: DebugFeature): boolean {
  return appDebugState[feature];
}
