import { tolvaComputed, tolvaState } from '#/state';

/** The app state that the platform reported last: "active", "inactive" or "background". */
export const appStateStatus = tolvaState<string>({ debugName: 'appStateStatus', default: 'active' });

/** Whether the network is reachable. */
export const appInternetState = tolvaState({ debugName: 'appInternetState', default: true });

/** Whether the app is in front and has a network. */
export const isAppConnectedState = tolvaComputed({
  debugName: 'isAppConnected',
  get: ({ get }) => get(appStateStatus) === 'active' && get(appInternetState),
});
