import { assertDefined } from '#/base/assertions';
import { WARN_INTERNAL } from '#/base/logging';
import { SimpleEvent } from '#/base/SimpleEvent';
import type { PresenceSessionService } from '#/bridge/services';
import { MobileProductId } from '#/device/productIds';
import type {
  ConnectToPresenceSessionResponse,
  PresenceSessionToken,
} from '#/proto/pelk/social/presence/v1/presence';
import { BaseStream } from '#/streams/BaseStream';
import { GrpcError, GrpcStatus } from '../GrpcError';
import type { DevserviceGrpcApi } from './DevserviceGrpcApi';

type PresenceGroup = DevserviceGrpcApi['PresenceService'];
type IdentityGroup = DevserviceGrpcApi['IdentityService'];
type Request<Method extends keyof PresenceGroup> = Parameters<PresenceGroup[Method]>[0];

/** The presence session that the native part keeps otherwise, held here over the developer service. */
export function createPresenceSessionApi(presence: PresenceGroup, identity: IdentityGroup) {
  const session = new DevserviceSession(presence, identity);
  const presenceSessionShutdown = new SimpleEvent<unknown>();
  let hasSession = false;

  const end = async () => {
    hasSession = false;
    await session.delete();
    return {};
  };

  session.token().catch((error: unknown) => WARN_INTERNAL('Failed to load presenceSession token', error));

  return {
    ...presence,
    presenceSessionShutdown,
    hasPresenceSession: () => ({ hasSession }),
    createPresence: async (presenceUpdate: Request<'UpdatePresenceSession'>['presenceUpdate']) => {
      try {
        await presence.UpdatePresenceSession({ ...(await session.request()), presenceUpdate });
      } catch (error) {
        session.forget();
        throw error;
      }
      hasSession = true;
      return {};
    },
    attachToPresenceSession: () => {
      const stream = attach(session, presence);
      stream.error.subscribe((error) => {
        // A service that was restarted knows no earlier session.
        if (!(error instanceof GrpcError) || error.code !== GrpcStatus.NOT_FOUND) return;
        session.forget();
        hasSession = false;
        presenceSessionShutdown.trigger({});
      });
      return stream;
    },
    detachFromPresenceSession: end,
    shutdownPresenceSession: end,
    partialUpdatePresence: async (request: Request<'PartialUpdatePresenceSession'>) =>
      presence.PartialUpdatePresenceSession({ ...(await session.request()), ...request }),
    updatePresence: async (request: Request<'UpdatePresenceSession'>) =>
      presence.UpdatePresenceSession({ ...(await session.request()), ...request }),
    subscribeToFriendsPresence: async () => presence.SubscribeToFriendsPresence(await session.request()),
    unsubscribeFromFriendsPresence: async () =>
      presence.UnsubscribeFromFriendsPresence(await session.request()),
    subscribeToPlayerPresence: async (request: Request<'SubscribeToPlayerPresence'>) =>
      presence.SubscribeToPlayerPresence({ ...(await session.request()), ...request }),
    subscribeToPlayersPresence: async (request: Request<'SubscribeToPlayersPresence'>) =>
      presence.SubscribeToPlayersPresence({ ...(await session.request()), ...request }),
    unsubscribeFromPlayerPresence: async (request: Request<'UnsubscribeFromPlayerPresence'>) =>
      presence.UnsubscribeFromPlayerPresence({ ...(await session.request()), ...request }),
    unsubscribeFromPlayersPresence: async (request: Request<'UnsubscribeFromPlayersPresence'>) =>
      presence.UnsubscribeFromPlayersPresence({ ...(await session.request()), ...request }),
    getPresenceSubscriptions: async () => presence.GetPresenceSubscriptions(await session.request()),
    getDirectJoinTokens: (request: Request<'GetDirectJoinTokens'>) => presence.GetDirectJoinTokens(request),
    getFriendsPresence: () => {
      throw new Error('getFriendsPresence not implemented');
    },
    getPlayerPresence: () => {
      throw new Error('getPlayerPresence not implemented');
    },
  } satisfies PresenceSessionService & Record<string, unknown>;
}

/** One session at a time. A failed attempt or a deleted session gives way to a new one on the next use. */
class DevserviceSession {
  private current?: Promise<PresenceSessionToken>;

  constructor(
    private readonly presence: PresenceGroup,
    private readonly identity: IdentityGroup,
  ) {}

  token(): Promise<PresenceSessionToken> {
    if (this.current) return this.current;
    const attempt = this.create();
    this.current = attempt;
    attempt.catch(() => {
      if (this.current === attempt) this.current = undefined;
    });
    return attempt;
  }

  async request(): Promise<{ presenceSessionToken: PresenceSessionToken }> {
    return { presenceSessionToken: await this.token() };
  }

  forget(): void {
    this.current = undefined;
  }

  async delete(): Promise<void> {
    const deleted = this.current;
    this.forget();
    if (deleted) await this.presence.DeletePresenceSession({ presenceSessionToken: await deleted });
  }

  private async create(): Promise<PresenceSessionToken> {
    const { personaInfo } = await this.identity.getPersonaInfo({});
    assertDefined(personaInfo, 'personaInfo missing');
    const { presenceSessionToken } = await this.presence.CreatePresenceSession({
      clientInfo: {
        playerNetworkId: personaInfo.playerNetworkId,
        devicePlatformId: personaInfo.devicePlatformId,
        productId: { id: MobileProductId },
        locale: 'en-us',
      },
    });
    assertDefined(presenceSessionToken, 'presenceSessionToken missing');
    return presenceSessionToken;
  }
}

/** Connects without a presence of its own: sending one would replace what earlier updates have set. */
function attach(
  session: DevserviceSession,
  presence: PresenceGroup,
): BaseStream<ConnectToPresenceSessionResponse> {
  const stream = new BaseStream<ConnectToPresenceSessionResponse>();
  stream.onStart(async () => {
    const connection = presence.ConnectToPresenceSession(await session.request());
    connection.data.subscribe((notification) => stream.data.trigger(notification));
    connection.error.subscribe((error) => stream.error.trigger(error));
    connection.end.subscribe(() => stream.end.trigger());
    connection.start();
    return () => connection.close();
  });
  return stream;
}
