import { errorAlertHandler } from '#/base/errorHandler';
import { LOG_ERROR_INTERNAL, WARN_INTERNAL } from '#/base/logging';
import { Turns } from '#/base/Turns';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { keepTrying } from '#/data/askAgain';
import { appStateStatus } from '#/device/appStatus';
import { signInState, type Tolva, tolvaState, untrackedContext } from '#/state';
import { DevLogType, devLogState } from '#/telemetry/devLog';
import { getPresenceUpdatedState, presenceStateCacheState } from './ownPresence';

/** The user has a presence session, to which streams may attach. */
export const presenceSessionInitializedState = tolvaState({
  debugName: 'presenceSessionInitializedState',
  default: false,
  userBound: true,
});

/** True from the first step of a sign-out: the session that it ends is not to be replaced. */
export const isSigningOutState = tolvaState({ debugName: 'isSigningOut', default: false, userBound: true });

/**
 * The user's presence session, which the native side holds: started when they come to the foreground, left when they
 * go. Only the latest start counts; what an earlier one still waits for changes nothing any more.
 */
export class PresenceSession {
  private currentRun?: object;
  /** The native side is asked one thing at a time. */
  private readonly steps = new Turns();

  private readonly isSignedIn: () => boolean;

  constructor(private readonly tolva: Tolva) {
    this.isSignedIn = tolva.get(signInState).hold();
  }

  /** Tries until there is a session. */
  async init(): Promise<void> {
    this.end();
    const isWanted =
      this.isSignedIn() &&
      !this.tolva.getUntracked(isSigningOutState) &&
      this.tolva.getUntracked(appStateStatus) === 'active';
    if (!isWanted) return;
    const run = (this.currentRun = {});
    const isCurrent = () => this.currentRun === run;
    await keepTrying(this.tolva, isCurrent, () =>
      this.steps.take(async () => isCurrent() && (await this.open())),
    );
    if (!isCurrent()) return;
    this.tolva.set(presenceSessionInitializedState, true);
    this.log('Session created');
  }

  /** Nothing uses the session from now on. */
  end(): void {
    this.currentRun = undefined;
    this.tolva.set(presenceSessionInitializedState, false);
  }

  /** Ends, and has the user shown as gone, unless they are back before that. */
  async leave(appState: string): Promise<void> {
    this.end();
    await this.steps.take(async () => {
      if (this.currentRun) return;
      try {
        if (!this.hasSession()) return;
        await this.bridge.detachFromPresenceSession({});
      } catch (error) {
        LOG_ERROR_INTERNAL('Presence.detach', error);
      }
      this.log(`Presence detached (${appState})`);
    });
  }

  /** The native side has lost a session. */
  async handleShutdown(): Promise<void> {
    if (this.hasSession()) return;
    this.log('Got presenceSessionShutdown');
    await this.init();
  }

  private get bridge() {
    return this.tolva.getUntracked(tovakBindingsState).PresenceSession;
  }

  private hasSession(): boolean {
    return this.bridge.hasPresenceSession({}).hasSession;
  }

  /** Takes over the session that the native side kept, or makes one. Tells whether there is one now. */
  private async open(): Promise<boolean> {
    const cache = this.tolva.getUntracked(presenceStateCacheState);
    cache.clearCachedState();
    if (this.hasSession()) {
      try {
        await this.bridge.detachFromPresenceSession({});
      } catch (error) {
        WARN_INTERNAL('Error when detachFromPresenceSession on resume', error);
        errorAlertHandler(error, 'PresenceSession.detachFromPresenceSession (on resume)');
      }
      // The developer service ends a session with its detachment.
      if (this.hasSession()) return true;
    }
    this.log('Presence session not existing creating');
    const { appearOffline, properties } = untrackedContext(() => getPresenceUpdatedState(this.tolva));
    try {
      await this.bridge.createPresence({
        appearOffline: appearOffline?.value,
        joinable: false,
        lookingForMore: false,
        inputTypes: [],
        gameJoinTokens: {},
        properties: Object.fromEntries(
          Object.entries(properties).flatMap(([key, update]) => (update?.value ? [[key, update.value]] : [])),
        ),
      });
      return true;
    } catch (error) {
      // The sign-out gave it up.
      if (!this.isSignedIn()) return false;
      cache.clearCachedState();
      WARN_INTERNAL('Error when calling createPresence', error);
      errorAlertHandler(error, 'PresenceSession.createPresence');
      return false;
    }
  }

  private log(message: string): void {
    this.tolva.getUntracked(devLogState).addLog({ type: DevLogType.Presence, message });
  }
}
