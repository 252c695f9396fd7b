export * from './accessors';
export {
  tolvaCache,
  tolvaComputed,
  tolvaComputedMap,
  tolvaState,
  tolvaStateMap,
  type TolvaCache,
  type TolvaComputed,
  type TolvaComputedMap,
  type TolvaProps,
  type TolvaReadable,
  type TolvaReadableMap,
  type TolvaSingleton,
  type TolvaState,
  type TolvaStateMap,
  type ValueOrUpdater,
} from './descriptors';
export { signInState, useSignIn, type SignIn } from './signIn';
export { tolvaExternalSingleton, tolvaSingleton } from './singletons';
export { isUpdater, Tolva } from './Tolva';
export { TolvaContext, TolvaRoot, useTolva } from './TolvaRoot';
export { untrackedContext } from './untrackedContext';
export { WHEN_TIMEOUT, whenDefined, whenNonNull, whenTruthy } from './waits';
