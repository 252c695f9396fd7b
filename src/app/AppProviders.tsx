import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { useUserId } from '#/data/user/userState';
import { useTolva } from '#/state';
import { VeskClientProvider } from '#/telemetry/VeskClientProvider';
import { startSignedInWork } from './signedInWork';

/** The content is built anew at each sign-in and sign-out, since it moves into this scope or out of it. */
export const AppProviders = observer(function AppProviders({ children }: PropsWithChildren) {
  const userId = useUserId().data;
  if (!userId) return children;
  return (
    <VeskClientProvider>
      <SignedInWork userId={userId}>{children}</SignedInWork>
    </VeskClientProvider>
  );
});

/** The screens are drawn while the first answers are on their way. */
function SignedInWork({ userId, children }: PropsWithChildren<{ userId: string }>) {
  const tolva = useTolva();
  const [hasBegun, setHasBegun] = useState(false);
  useEffect(() => {
    const stop = startSignedInWork(tolva, userId);
    const timer = setTimeout(() => setHasBegun(true));
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [tolva, userId]);
  return hasBegun && children;
}
