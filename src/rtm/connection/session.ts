import {
  type ChatChannelsRequestV2,
  type ChatChannelsV1,
  PlatformV1,
  type SessionV1,
  UserType,
} from '#/proto/rtm/v1/rtm';
import type { SignIn } from '#/state';
import type { ClientFactory, ConnectParams } from './ClientFactory';
import { getErrorMessage, type RtmData } from './codec';
import type { RequestClient } from './requests';

export const TOVAK_CLIENT_VERSION = 'tovak';

const LOGIN_TIMEOUT_MS = 20_000;
const CHANNELS_TIMEOUT_MS = 20_000;
const HEARTBEAT_INTERVAL_MS = 30_000;

export interface RtmCredentials {
  /** Reads the current access token. */
  token: () => Promise<string>;
  productId: string;
}

/** Knows who connects. */
export interface UserParams extends ConnectParams<RtmData> {
  credentials: RtmCredentials;
  /** The user's publisher account id. */
  playerId: string;
}

export interface SessionParams extends UserParams {
  /** Which channels to list. */
  channelRequest: ChatChannelsRequestV2;
}

/** A connection that is logged in. */
export interface SessionClient extends RequestClient {
  /** The user's channels at the login. */
  channels: ChatChannelsV1;
  /** Lists the channels once more. */
  fetchChannels: () => Promise<ChatChannelsV1>;
}

interface LoginOptions {
  /** Of the session to go on with. */
  sessionKey?: string;
  /** Of another session, which has to give way. */
  forceDisconnectSessionKey?: string;
}

/** Another run of this app gives way before any other program of the user. */
function chooseSessionToEnd(sessions: readonly SessionV1[] = []): SessionV1 | undefined {
  const withKey = sessions.filter(({ sessionKey }) => sessionKey);
  return withKey.find(({ clientVersion }) => clientVersion === TOVAK_CLIENT_VERSION) ?? withKey[0];
}

/** Gives the new session's key. */
export async function login(
  client: RequestClient,
  credentials: RtmCredentials,
  { sessionKey, forceDisconnectSessionKey }: LoginOptions = {},
): Promise<string> {
  const loginRequestV3 = {
    token: await credentials.token(),
    reconnect: sessionKey !== undefined,
    heartbeat: true,
    userType: UserType.BRANNIC,
    productId: credentials.productId,
    platform: PlatformV1.PC,
    clientVersion: TOVAK_CLIENT_VERSION,
    sessionKey,
    forceDisconnectSessionKey,
  };
  const { success, error } = await client.rtmRequest({ loginRequestV3 }, LOGIN_TIMEOUT_MS);
  const newSessionKey = success?.loginV3Response?.sessionKey;
  if (newSessionKey) return newSessionKey;
  if (sessionKey !== undefined) return login(client, credentials);

  const sessionToEnd = forceDisconnectSessionKey
    ? undefined
    : chooseSessionToEnd(error?.loginError?.connectedSessions);
  if (!sessionToEnd) throw new Error(error ? error.errorMessage : 'Login failed with unknown error');
  return login(client, credentials, { forceDisconnectSessionKey: sessionToEnd.sessionKey });
}

export async function getChannels(
  client: RequestClient,
  chatChannelsRequestV2: ChatChannelsRequestV2,
): Promise<ChatChannelsV1> {
  const { chatChannels, error } = await client.rtmRequest({ chatChannelsRequestV2 }, CHANNELS_TIMEOUT_MS);
  if (chatChannels) return chatChannels;
  throw new Error(getErrorMessage(error, 'Failed retrieving chat channels'));
}

/** Logs in, going on with the player's last session when there is one, and keeps the session alive. */
export function rtmSessionFactory(
  factory: ClientFactory<ConnectParams<RtmData>, RequestClient>,
  signIn: SignIn,
): ClientFactory<SessionParams, SessionClient> {
  let lastSession: { playerId: string; sessionKey: string } | undefined;
  signIn.onEnd(() => (lastSession = undefined));

  return async (params) => {
    const { lifetime, credentials, playerId, channelRequest, reconnect, receiveData } = params;
    const client = await factory({
      ...params,
      receiveData: (item) => {
        if (!('isRtm' in item && item.reconnectRequest)) return receiveData(item);
        const { sessionKey } = item.reconnectRequest;
        if (sessionKey) lastSession = { playerId, sessionKey };
        reconnect();
      },
    });

    const sessionKey = lastSession?.playerId === playerId ? lastSession.sessionKey : undefined;
    lastSession = { playerId, sessionKey: await login(client, credentials, { sessionKey }) };
    const fetchChannels = () => getChannels(client, channelRequest);
    const channels = await fetchChannels();

    const heartbeat = setInterval(
      () => client.sendData({ isRtm: true, heartbeat: {} }),
      HEARTBEAT_INTERVAL_MS,
    );
    lifetime.addDisposer(() => clearInterval(heartbeat));
    return { ...client, channels, fetchChannels };
  };
}
