/*
 * Keeps the friends store and the social notifications going for the current user while it is
 * mounted, and has the social stores seeded again when the app resumes.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useUserId } from '#/data/user/userState';
import { useTriggerOnResume } from '#/net/accessToken';
import { useTolva } from '#/state';
import { useOrvelFriendsStore } from '../friends/orvelFriends';
import { followSocialNotifications, reseedSocialStores } from './followSocialNotifications';

export const OrvelFriendsProvider = observer(function OrvelFriendsProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const friends = useOrvelFriendsStore();
  const onResume = useTriggerOnResume();
  const userId = useUserId().data;
  useEffect(() => {
    // A new user id first runs the cleanup of the former user's effect; without an id nothing is
    // followed.
    if (!userId) return undefined;
    friends.init(userId);
    return followSocialNotifications(tolva, userId);
  }, [friends, tolva, userId]);
  useEffect(() => onResume(() => void reseedSocialStores(tolva)), [onResume, tolva]);
  return children;
});
