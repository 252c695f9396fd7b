/*
 * Tests the session, request and logging layers of the chat connection together, on top of a
 * made-up service, and the codec by itself. The service records what is sent, answers logins
 * through answerLogin and channel requests with an empty reply, and push delivers an item as if
 * the service had sent it. The layers are built anew for each test, so a session can carry over
 * between connections within a test but not into the next.
 */
import { Disposable } from '#/base/Disposable';
import { CommunicationType } from '#/proto/rtm/chat/chat';
import {
  ChatChannelsRequestV2,
  type CommunicationV1,
  CommunicationV1 as RtmMessage,
  type DeepPartial,
  type LoginRequestV3,
} from '#/proto/rtm/v1/rtm';
import { signInState, Tolva } from '#/state';
import { devLogState } from '#/telemetry/devLog';
import {
  decodeCommunicationMessage,
  encodeCommunicationMessage,
  type OutgoingRtmData,
  type RtmData,
} from './codec';
import { messageLoggingFactory } from './messageLogging';
import { rtmConnectionFactory } from './requests';
import { rtmSessionFactory } from './session';

/**
 * With undefined the service stays silent and the login goes on waiting.
 */
type Answer = DeepPartial<CommunicationV1> | undefined;

let tolva: Tolva;
let sent: OutgoingRtmData[];
/** What the service says to a login. */
let answerLogin: (request: Partial<LoginRequestV3>, count: number) => Answer;
let connect: ReturnType<typeof rtmSessionFactory>;
/**
 * Belongs to the connection made last, since each run of the factory replaces it.
 */
let push: (item: DeepPartial<CommunicationV1>) => void;

const welcome = (sessionKey: string): Answer => ({ success: { loginV3Response: { sessionKey } } });
/**
 * The message holds the number of sessions, so a test can tell which of several refusals reached
 * the caller.
 */
const refuse = (...sessions: [clientVersion: string, sessionKey: string][]): Answer => ({
  error: {
    errorMessage: `refused with ${sessions.length}`,
    loginError: {
      connectedSessions: sessions.map(([clientVersion, sessionKey]) => ({ clientVersion, sessionKey })),
    },
  },
});

beforeEach(() => {
  // Keeps the test output quiet and records the calls, which the test of the logs reads.
  jest.spyOn(console, 'info').mockImplementation();
  tolva = new Tolva();
  sent = [];
  let logins = 0;
  const service = messageLoggingFactory(
    ({ receiveData }) => {
      push = (item) => receiveData({ ...RtmMessage.fromPartial(item), isRtm: true });
      return Promise.resolve({
        sendData: (item) => {
          sent.push(item);
          if (!('isRtm' in item)) return true;
          const { requestId, loginRequestV3, chatChannelsRequestV2 } = item;
          const answer = loginRequestV3
            ? answerLogin(loginRequestV3, logins++)
            : chatChannelsRequestV2 && { chatChannels: {} };
          // The answer has to come after sendData has returned, because a request is entered in
          // pending only then. An answer given at once would match no request.
          if (answer) queueMicrotask(() => push({ requestId, ...answer }));
          return true;
        },
      });
    },
    tolva,
    true,
    true,
  );
  connect = rtmSessionFactory(rtmConnectionFactory(service), tolva.get(signInState));
});

const lifetimes: Disposable[] = [];
// Ends what a test left open, such as the timer that watches for silence.
afterEach(() => lifetimes.splice(0).forEach((lifetime) => lifetime.dispose()));

/**
 * The token contains the word for which the test of the logs searches. The reconnect mock ends the
 * lifetime, as the real client does when it leaves a connection.
 */
function paramsOf(playerId: string) {
  const lifetime = new Disposable();
  lifetimes.push(lifetime);
  return {
    playerId,
    lifetime,
    reconnect: jest.fn(() => lifetime.dispose()),
    receiveData: jest.fn<void, [RtmData]>(),
    credentials: { productId: 'kinn', token: () => Promise.resolve(`secret-token-of-${playerId}`) },
    channelRequest: ChatChannelsRequestV2.create(),
  };
}

/**
 * Reduces the sent items to the keys of each login. As toEqual ignores undefined members, an
 * expected {} stands for a login with neither key.
 */
const logins = () =>
  sent.flatMap((item) => {
    const login = 'isRtm' in item && item.loginRequestV3;
    return login ? [{ resumes: login.sessionKey, ends: login.forceDisconnectSessionKey }] : [];
  });

// Each row gives the service's answers, the logins expected and the message of the failure, if
// there is one. In the fourth row the session to give way is the last one named, although one of
// another program stands first. In the fifth the second refusal names two more sessions, yet no
// third login follows and its message is the one that comes out.
test.each<[string, typeof answerLogin, object[], string | undefined]>([
  ['a welcome ends it', () => welcome('mine'), [{}], undefined],
  ['nothing said is a refusal', () => ({ success: {} }), [{}], 'Login failed with unknown error'],
  ['a refusal that names no session is final', () => refuse(), [{}], 'refused with 0'],
  [
    'another run of the app gives way before other programs',
    (_, count) => (count ? welcome('mine') : refuse(['game', 'a'], ['tovak', ''], ['tovak', 'b'])),
    [{}, { ends: 'b' }],
    undefined,
  ],
  [
    'only one session is asked to give way',
    (_, count) => (count ? refuse(['game', 'b'], ['game', 'c']) : refuse(['game', 'a'])),
    [{}, { ends: 'a' }],
    'refused with 2',
  ],
])('login: %s', async (_, answer, expected, failure) => {
  answerLogin = answer;
  // Turns success into undefined and a failure into its message, so one comparison serves both.
  const outcome = await connect(paramsOf('juno')).then(
    () => undefined,
    (error: Error) => error.message,
  );
  expect(outcome).toBe(failure);
  expect(logins()).toEqual(expected);
});

test('a session goes on with its own player until the sign-in ends, or begins anew when it is refused', async () => {
  // Keys are numbered by login, counted from 0, so each resumed key tells which login gave it.
  answerLogin = ({ sessionKey }, count) => (sessionKey === 'key-3' ? refuse() : welcome(`key-${count}`));
  await connect(paramsOf('juno'));
  await connect(paramsOf('juno'));
  // Another player must not take over key-1, so this login resumes nothing.
  await connect(paramsOf('pax'));
  const params = paramsOf('pax');
  await connect(params);
  // This one call makes two logins: key-3 is refused without naming a session, and a login without
  // a key follows, which brings key-5.
  await connect(params);
  // The end of the sign-in drops key-5, so the last login begins anew although the player is the
  // same.
  tolva.get(signInState).end();
  await connect(paramsOf('pax'));
  expect(logins().map(({ resumes }) => resumes)).toEqual([
    undefined,
    'key-0',
    undefined,
    'key-2',
    'key-3',
    undefined,
    undefined,
  ]);
});

test('asked to reconnect, the client goes on with the session that the service names', async () => {
  answerLogin = () => welcome('old');
  const params = paramsOf('juno');
  await connect(params);
  push({ reconnectRequest: { sessionKey: 'new' } });
  // No argument means no error, so the client moves to the new connection quietly.
  expect(params.reconnect).toHaveBeenCalledWith();
  await connect(paramsOf('juno'));
  expect(logins().at(-1)).toEqual({ resumes: 'new' });
});

test('an attempt that was given up during its login logs in no more', async () => {
  answerLogin = () => undefined;
  const params = paramsOf('juno');
  const attempt = connect(params);
  // Gives the login time to be sent, so that the lifetime ends while its reply is awaited.
  await new Promise(setImmediate);
  params.lifetime.dispose();
  await expect(attempt).rejects.toThrow('connection lost');
  // The lost connection must not be taken for a refusal, which could lead to another login.
  expect(logins()).toHaveLength(1);
});

test('no log holds anything with which somebody could log in', async () => {
  // The refusal comes first so that the second login carries the key of the session to end, and
  // that key passes through the logs too.
  answerLogin = (_, count) => (count ? welcome('secret-key') : refuse(['game', 'secret-other']));
  await connect(paramsOf('juno'));
  push({ reconnectRequest: { sessionKey: 'secret-next' } });
  const logs = JSON.stringify([jest.mocked(console.info).mock.calls, tolva.get(devLogState).data]);
  // These two show that the messages were logged at all; without them the last check would also
  // pass on empty logs.
  expect(logs).toContain('loginRequestV3');
  expect(logs).toContain('reconnectRequest');
  expect(logs).not.toContain('secret');
});

test('requests wait for their own replies, and fail in time or with their connection', async () => {
  answerLogin = () => welcome('key');
  const params = paramsOf('juno');
  const client = await connect(params);
  const idOfLast = () => ('isRtm' in sent.at(-1)! ? (sent.at(-1) as CommunicationV1).requestId : '');
  const reply = client.rtmRequest({ chatInitiate: {} }, 1000);
  // An item with a foreign id goes up to receiveData and leaves the request waiting. The reply
  // itself doesn't go up, hence the single call counted below.
  push({ requestId: 'another', heartbeat: {} });
  push({ requestId: idOfLast(), success: {} });
  expect(await reply).toMatchObject({ success: {} });
  expect(params.receiveData).toHaveBeenCalledTimes(1);

  const wrongProtocol = client.socialRequest(CommunicationType.HISTORY_REQUEST, { historyRequest: {} }, 1000);
  const { header } = sent.at(-1) as { header: { requestId: string } };
  // The id fits but the protocol doesn't, so the request fails with the text of the error.
  push({ requestId: header.requestId, error: { errorCode: 'E1', errorMessage: 'no' } });
  await expect(wrongProtocol).rejects.toThrow('E1: no');
  // The service has no answer for chatInitiate, so the 1 ms run out.
  await expect(client.rtmRequest({ chatInitiate: {} }, 1)).rejects.toThrow('timeout waiting for request');
  const lost = client.rtmRequest({ chatInitiate: {} }, 1000);
  params.lifetime.dispose();
  await expect(lost).rejects.toThrow('connection lost');
  await connect(paramsOf('juno'));
  const ids = sent.map((item) => ('isRtm' in item ? item.requestId : item.header?.requestId));
  // Each id equals the item's place in sent, across both connections, which shows that the second
  // one goes on counting.
  expect(ids).toEqual(ids.map((_, index) => String(index)));
});

test('both protocols share the connection; what is neither is dropped', () => {
  const travel = (item: OutgoingRtmData) => decodeCommunicationMessage(encodeCommunicationMessage(item));
  expect(travel({ isRtm: true, requestId: '5', heartbeat: {} })).toMatchObject({
    requestId: '5',
    heartbeat: {},
  });
  expect(travel({ isRtm: true, requestId: '' })).toBeUndefined();
  const publishResponse = { success: true };
  const header = { type: CommunicationType.PUBLISH_RESPONSE, requestId: '6' };
  expect(travel({ isSocial: true, header, publishResponse })).toMatchObject({
    isSocial: true,
    publishResponse,
  });
  // The header announces a publish response while the body is a login request, so encoding refuses
  // it before anything is sent.
  expect(() => travel({ isSocial: true, header, loginRequest: {} })).toThrow(
    'Mismatching request type in header',
  );
  // The first and third frames leave no payload after the four length bytes. The second has two
  // bytes that are a message of neither protocol.
  for (const garbage of [[], [0, 0, 0, 9, 255, 255], [0, 0]]) {
    expect(decodeCommunicationMessage(Uint8Array.from(garbage))).toBeUndefined();
  }
});
