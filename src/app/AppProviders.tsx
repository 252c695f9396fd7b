import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { isRollCalledState } from '#/presence/PresenceFragmentStore';
import { useTolva, whenTruthy } from '#/state';
import { VeskClientProvider } from '#/telemetry/VeskClientProvider';
import { LoadingScreen } from '#/ui/states/LoadingScreen';
import { startSignedInWork } from './signedInWork';

const TICK_INTERVAL_MS = 1000 / 60;
const LONGEST_HEAD_START_MS = 300;

/** The content is built anew at each sign-in and sign-out, since it moves into this scope or out of it. */
export const AppProviders = observer(function AppProviders({ children }: PropsWithChildren) {
  const userId = useUserId().data;
  useNativeEvents();
  if (!userId) return children;
  return (
    <VeskClientProvider>
      <SignedInWork userId={userId}>{children}</SignedInWork>
    </VeskClientProvider>
  );
});

/** Lets native answers and events arrive. */
function useNativeEvents(): void {
  const { api } = useAppData();
  useEffect(() => {
    if (__TEST__) return;
    const timer = setInterval(() => api.tick(), TICK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [api]);
}

/**
 * Asks who is around before it draws the screens: that takes several calls after each other, which the drawing would
 * hold up on a slow phone. The answer comes while it draws.
 */
function SignedInWork({ userId, children }: PropsWithChildren<{ userId: string }>) {
  const tolva = useTolva();
  const [hasBegun, setHasBegun] = useState(false);
  useEffect(() => {
    const stopWork = startSignedInWork(tolva, userId);
    const draw = () => setHasBegun(true);
    const stopWaiting = whenTruthy(() => tolva.get(isRollCalledState), draw, {
      timeout: LONGEST_HEAD_START_MS,
      onError: draw,
    });
    return () => {
      stopWaiting();
      stopWork();
    };
  }, [tolva, userId]);
  return hasBegun ? children : <LoadingScreen />;
}
