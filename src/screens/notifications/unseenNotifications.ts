/*
 * Adds the unseen game invites and unseen friend requests: 2 and 3 give 5. Reading through get
 * ties the sum to the seen states.
 */
import { SeenStateSection, seenStateMapState } from '#/data/seenState/seenStates';
import { tolvaComputed } from '#/state';

/** The badge of the Notifications tab. */
export const unseenNotificationsState = tolvaComputed({
  debugName: 'unseenNotifications',
  get: ({ get }) => {
    const seenStates = get(seenStateMapState);
    return (
      seenStates.get(SeenStateSection.GameInvites).getUnseenCount() +
      seenStates.get(SeenStateSection.FriendRequests).getUnseenCount()
    );
  },
});
