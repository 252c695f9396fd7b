import { tolvaState } from '#/state';

/** The app state that the platform reported last: "active", "inactive" or "background". */
export const appStateStatus = tolvaState<string>({ debugName: 'appStateStatus', default: 'active' });

/** Whether the network is reachable. */
export const appInternetState = tolvaState({ debugName: 'appInternetState', default: true });
