import { signInState, untrackedContext, type Tolva } from '#/state';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { fragmentPromise, FragmentPatience, fragmentsPromise } from '../fragments/fragmentWaits';
import { type SeedResult, toSingletonFragmentResult } from '../fragments/fragmentResults';
import { initPlayerInfoStore } from '../players/playerInfoState';
import { initUserSession, type UserRecord } from './UserRecord';

/** Learns who is signed in and waits a while for how they are shown; the sign-in goes on without it too. */
export async function seedUser(tolva: Tolva): Promise<SeedResult<UserRecord>> {
  const isCurrent = tolva.get(signInState).hold();
  const session = await initUserSession(tolva.getUntracked(tovakBindingsState).Identity);
  const user = session.data;
  if (!user) return { error: session.error ?? new Error('Failed to init user session') };

  // Whoever has signed out meanwhile must not have their player cards fetched any more.
  if (!isCurrent()) return { error: new Error('Signed out while signing in') };

  const players = initPlayerInfoStore(tolva);
  await fragmentPromise(players.get(user.tovakPlayerId), FragmentPatience.Page);
  const ownPersonas = untrackedContext(() => players.findByOrvelPlayerId(user.tokenInfo.userId));
  await fragmentsPromise(ownPersonas, FragmentPatience.Page);
  // Also those that are still to load: the user's record shows them as they come.
  const personas = ownPersonas.map(({ id }) => id);
  return toSingletonFragmentResult({ ...session, data: { ...user, personas } });
}
