import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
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
      <SignedInWork userId={userId} />
      {children}
    </VeskClientProvider>
  );
});

/** Stands before the content, so that its work has begun when the first screen asks for data. */
function SignedInWork({ userId }: { userId: string }) {
  const tolva = useTolva();
  useEffect(() => startSignedInWork(tolva, userId), [tolva, userId]);
  return null;
}
