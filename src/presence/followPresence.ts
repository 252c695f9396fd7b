/*
 * Ties the presence session to the app's life: it begins when following starts, is left when the
 * app is no longer active, and is taken up again on resume. Signing out ends it. The senders and
 * followers of presence run alongside, and the returned function stops all of them together with
 * the session.
 */
import { type Disposer, stopAll } from '#/base/Disposers';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { triggerOnResume } from '#/net/accessToken';
import type { Tolva } from '#/state';
import { followExtraPlayers } from './followExtraPlayers';
import { followPresenceStream } from './followPresenceStream';
import { isSigningOutState, PresenceSession } from './presenceSession';
import { sendPresenceChanges } from './sendPresenceChanges';

/** Shows the user to their friends, and their friends to them, while they use the app. */
export function followPresence(tolva: Tolva): Disposer {
  const session = new PresenceSession(tolva);
  const { presenceSessionShutdown } = tolva.getUntracked(tovakBindingsState).PresenceSession;
  const stop = stopAll(
    sendPresenceChanges(tolva),
    followPresenceStream(tolva),
    followExtraPlayers(tolva),
    presenceSessionShutdown.subscribe(() => void session.handleShutdown()),
    tolva.subscribeToUpdates(appStateStatus, (state) => {
      // Any state but active counts as leaving, and the session is told which one it was.
      if (state !== 'active') void session.leave(state);
    }),
    triggerOnResume(tolva, () => void session.init()),
    // A sign-out that fails leaves the user here.
    tolva.subscribeToUpdates(isSigningOutState, (isSigningOut) => {
      if (isSigningOut) session.end();
      else void session.init();
    }),
    () => session.end(),
  );
  // Comes last, so that the stream, the followers and the shutdown listener are in place before
  // the session begins.
  void session.init();
  return stop;
}
