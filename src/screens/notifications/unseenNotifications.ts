import { SeenStateSection, seenStateMapState } from '#/data/seenState/seenStates';
import { tolvaComputed } from '#/state';

/** The badge of the Notifications tab. */
export const unseenNotificationsState = tolvaComputed({
  debugName: 'unseenNotifications',
  get: ({ get }) => get(seenStateMapState).get(SeenStateSection.FriendRequests).getUnseenCount(),
});
