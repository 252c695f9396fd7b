/*
 * Holds the chosen order of the friends list, online status at first.
 */
import { FriendsSortOrder } from '#/device/AppConfigState';
import { tolvaState } from '#/state';

export const friendsListSortOrder = tolvaState<FriendsSortOrder>({
  debugName: 'friendsListSortOrder',
  default: FriendsSortOrder.ONLINE_STATUS,
});
