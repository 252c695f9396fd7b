import NetInfo, { NetInfoStateType } from '@react-native-community/netinfo';

// Left to itself, the library asks an outside address over and over whether it can be reached.
NetInfo.configure({ reachabilityShouldRun: () => false });

/** Calls back with whether the device is connected, null while that is unknown, until the returned function is called. */
export const onReachabilityChange = (listener: (isConnected: boolean | null) => void): (() => void) =>
  NetInfo.addEventListener(({ type, isConnected }) =>
    // Android says "not connected" until it has looked.
    listener(type === NetInfoStateType.unknown ? null : isConnected),
  );
