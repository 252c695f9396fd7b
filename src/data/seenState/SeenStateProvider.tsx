/*
 * Loads what the user has seen as soon as their id is known, and again for another id; children
 * render without waiting.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useUserId } from '../user/userState';
import { useSeenStateMap } from './seenStates';

export const SeenStateProvider = observer(function SeenStateProvider({ children }: PropsWithChildren) {
  const seenStates = useSeenStateMap();
  const userId = useUserId().data;
  useEffect(() => {
    if (userId) void seenStates.init(userId);
  }, [seenStates, userId]);
  return children;
});
