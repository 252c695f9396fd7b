/*
 * Holds back its children until the telemetry client's id matches the signed-in user, while an
 * effect starts a telemetry session for that user.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState, type PropsWithChildren } from 'react';
import { useTolva } from '#/state';
import { telemetrySourcesState, type TelemetryUser } from './sources';
import { TelemetrySession } from './TelemetrySession';
import { useVeskClient } from './veskClientState';

/**
 * One shared object, because the effect below depends on `user`: a new literal on each render
 * would restart the session each time.
 */
const unknownUser: TelemetryUser = { accountId: 'unknown', playerNetworkId: '' };

/** Stands around all that a signed-in user sees, and shows it once telemetry knows whose events follow. */
export const VeskClientProvider = observer(function VeskClientProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const client = useVeskClient();
  const user = tolva.get(telemetrySourcesState).user(tolva) ?? unknownUser;
  const [session] = useState(() => new TelemetrySession(tolva));
  useEffect(() => session.start(user), [session, user]);

  return client.info?.brannicId === user.accountId ? children : null;
});
