/*
 * Keeps the token of one presence session and makes the presence calls that need it.
 * createPresence obtains the token and sends the first state; the later updates and subscriptions
 * go through inSession, which adds the token and watches for the server's word that the session is
 * gone. The stream is separate from the session: attaching and detaching open and close it, while
 * the token stays. When the server no longer knows the session, the token is dropped and the app
 * gets a shutdown event.
 */
import type { PresenceSessionService } from '#/bridge/services';
import { MobileProductId } from '#/device/productIds';
import { GrpcError, GrpcStatus } from '#/net/GrpcError';
import type { ServiceApi } from '#/net/serviceApi';
import type { PersonaInfo } from '#/proto/native/identity/identity';
import {
  Operation,
  type PresenceServiceDefinition,
  type PresenceSessionToken,
} from '#/proto/pelk/social/presence/v1/presence';
import { sendEvent } from './outbox';

/** The presence session that the phone keeps for the app, also while the app is detached from it. */
export class PresenceSession implements Omit<PresenceSessionService, 'presenceSessionShutdown'> {
  private presenceSessionToken?: PresenceSessionToken;
  private closeStream?: () => void;
  /** The latest session that was asked for; an earlier player's may still be on its way. */
  private creation?: object;

  constructor(
    private readonly api: () => ServiceApi<typeof PresenceServiceDefinition>,
    private readonly device: { persona(): PersonaInfo; locale(): string },
  ) {}

  hasPresenceSession: PresenceSessionService['hasPresenceSession'] = () => ({
    hasSession: this.presenceSessionToken !== undefined,
  });

  /**
   * Fails before any request when nobody is signed in, as persona throws. The time zone's sign is
   * turned round because JavaScript counts minutes behind UTC: two hours ahead gives -120 and is
   * sent as 120.
   */
  createPresence: PresenceSessionService['createPresence'] = async ({ appearOffline, properties }) => {
    const { playerNetworkId, devicePlatformId } = this.device.persona();
    const creation = (this.creation = {});
    const { presenceSessionToken } = await this.api().CreatePresenceSession({
      clientInfo: {
        playerNetworkId,
        devicePlatformId,
        productId: { id: MobileProductId },
        locale: this.device.locale(),
        timeZoneOffset: { minutes: -new Date().getTimezoneOffset() },
      },
    });
    // A later createPresence or a forget has replaced the mark while the server was answering.
    // Storing this token now would put an earlier player's session in the place of the current
    // one.
    if (this.creation !== creation) throw new Error('The presence session is no longer wanted');
    this.presenceSessionToken = presenceSessionToken;
    // The server takes each field as an operation with its value, so even the first state is sent
    // as updates. A missing appearOffline counts as false.
    const set = <T>(value: T) => ({ operation: Operation.OPERATION_UPDATE, value });
    return this.partialUpdatePresence({
      presenceUpdate: {
        appearOffline: set(appearOffline ?? false),
        properties: Object.fromEntries(
          Object.entries(properties ?? {}).map(([key, value]) => [key, set(value)]),
        ),
      },
    });
  };

  partialUpdatePresence: PresenceSessionService['partialUpdatePresence'] = (request) =>
    this.inSession((token) => this.api().PartialUpdatePresenceSession({ ...token, ...request }));

  subscribeToFriendsPresence: PresenceSessionService['subscribeToFriendsPresence'] = () =>
    this.inSession((token) => this.api().SubscribeToFriendsPresence(token));

  subscribeToPlayersPresence: PresenceSessionService['subscribeToPlayersPresence'] = (request) =>
    this.inSession((token) => this.api().SubscribeToPlayersPresence({ ...token, ...request }));

  unsubscribeFromPlayersPresence: PresenceSessionService['unsubscribeFromPlayersPresence'] = (request) =>
    this.inSession((token) => this.api().UnsubscribeFromPlayersPresence({ ...token, ...request }));

  attachToPresenceSession: PresenceSessionService['attachToPresenceSession'] = () => {
    // One stream at a time: attaching again closes the one before.
    this.closeStream?.();
    // Held for the error handler, which must compare the token this stream was opened with, not
    // the one in force when the error comes.
    const { presenceSessionToken } = this;
    const stream = this.api().ConnectToPresenceSession({ presenceSessionToken });
    stream.error.subscribe((error) => this.noticeLostSession(error, presenceSessionToken));
    this.closeStream = () => stream.close();
    return stream;
  };

  /**
   * The token stays, so hasPresenceSession still says true and the app can attach again.
   */
  detachFromPresenceSession: PresenceSessionService['detachFromPresenceSession'] = () => {
    this.closeStream?.();
    return Promise.resolve({});
  };

  shutdownPresenceSession: PresenceSessionService['shutdownPresenceSession'] = async () => {
    // Read before forget clears it. Without a session nothing is sent and the call still succeeds.
    const { presenceSessionToken } = this;
    // At once: the next player may have a session before this one's end is confirmed.
    this.forget();
    if (presenceSessionToken) await this.api().DeletePresenceSession({ presenceSessionToken });
    return {};
  };

  /** The player's next session ends this one on the server. */
  forget(): void {
    this.closeStream?.();
    this.creation = undefined;
    this.presenceSessionToken = undefined;
  }

  private async inSession<T>(
    call: (session: { presenceSessionToken: PresenceSessionToken }) => Promise<T>,
  ): Promise<T> {
    const { presenceSessionToken } = this;
    if (!presenceSessionToken) throw new Error('There is no presence session');
    try {
      return await call({ presenceSessionToken });
    } catch (error) {
      this.noticeLostSession(error, presenceSessionToken);
      throw error;
    }
  }

  private noticeLostSession(error: unknown, token: PresenceSessionToken | undefined): void {
    const isLost = error instanceof GrpcError && error.code === GrpcStatus.NOT_FOUND;
    // The token is compared by identity, so a late error of an old session can't end a newer one.
    // It also keeps the event single: if two calls fail with NOT_FOUND, the first clears the token
    // and the second no longer matches.
    if (!isLost || !token || token !== this.presenceSessionToken) return;
    this.presenceSessionToken = undefined;
    sendEvent({ event: 'TovakJsBindings.PresenceSession.presenceSessionShutdown', payload: {} });
  }
}
