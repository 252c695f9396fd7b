import NetInfo from '@react-native-community/netinfo';

/** Calls back with whether the device is connected, null while that is unknown, until the returned function is called. */
export const onReachabilityChange = (listener: (isConnected: boolean | null) => void): (() => void) =>
  NetInfo.addEventListener((state) => listener(state.isConnected));
