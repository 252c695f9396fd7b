import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { createTovakGrpcApi, tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { isRollCalledState } from '#/presence/PresenceFragmentStore';
import { useTolva, whenTruthy } from '#/state';
import { telemetrySourcesState } from '#/telemetry/sources';
import { VeskClientProvider } from '#/telemetry/VeskClientProvider';
import { LoadingScreen } from '#/ui/states/LoadingScreen';
import { startSignedInWork } from './signedInWork';
import { connectTelemetry } from './telemetrySources';

const LONGEST_HEAD_START_MS = 300;

interface SignedInProps extends PropsWithChildren {
  userId: string;
}

/** Stands around all that a signed-in person sees. */
export const SignedIn = observer(function SignedIn(props: SignedInProps) {
  const tolva = useTolva();
  const isConnected = tolva.get(telemetrySourcesState).user(tolva) !== undefined;
  useEffect(() => {
    if (isConnected) return;
    // A developer service has put in its own.
    if (!tolva.hasExternalSingletonState(tovakGrpcApiState)) {
      createTovakGrpcApi(tolva.getUntracked(tovakBindingsState), tolva);
    }
    connectTelemetry(tolva);
  }, [isConnected, tolva]);
  if (!isConnected) return <LoadingScreen />;
  return (
    <VeskClientProvider>
      <SignedInWork {...props} />
    </VeskClientProvider>
  );
});

/**
 * Asks who is around before it draws the screens: that takes several calls after each other, which the drawing would
 * hold up on a slow phone. The answer comes while it draws.
 */
function SignedInWork({ userId, children }: SignedInProps) {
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
