/*
 * Drives a PlayerReport from the chosen reason to its outcome with fetch replaced, so that the
 * request, the measured events and the toasts can be checked. setUp takes the answer of the server
 * and the access token, and the tables below vary them. The tests cover what is sent, what counts
 * as a failure, who is told of it and how stepping back works.
 */
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { PlayerNetworkId } from '#/data/playerIdentity';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { appNativeConfigState, Environment } from '#/device/environment';
import { toastQueueState } from '#/overlays/toastQueue';
import { signInState, Tolva } from '#/state';
import { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { LocationType, PlayerReport, ReportStep } from './PlayerReport';
import { ReportCategory } from './sendReport';

/**
 * The player id is the same on each network, so a difference in what is sent comes from the
 * network alone.
 */
const account = (playerNetworkId: PlayerNetworkId) =>
  ({ orvelPlayerId: 'otto', playerNetworkId, displayName: 'Ottoline' }) as PlayerInfo;

/**
 * Without options the request succeeds with an empty object as its answer. A string body is passed
 * on as it is, which allows an answer that is not JSON; anything else is serialised.
 */
function setUp({ status = 200, body = {}, accessToken = 'token' } = {}) {
  jest.spyOn(console, 'error').mockImplementation();
  const text = () => Promise.resolve(typeof body === 'string' ? body : JSON.stringify(body));
  const post = jest
    .spyOn(globalThis, 'fetch')
    .mockResolvedValue({ ok: status === 200, status, text } as Response);
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
  const metrics = new MetricClient(() => Promise.resolve(200), {} as never);
  const measured: unknown[] = [];
  // Keeps only the type, value and success of an event, in the order in which they were added.
  jest.spyOn(metrics, 'addEvent').mockImplementation(({ eventType, value, success }) => {
    measured.push([eventType, value, success]);
  });
  tolva.addExternalSingletonState(metricClientState, metrics);
  tolva.addExternalSingletonState(
    tovakBindingsState,
    fakeBindings({
      Identity: {
        getTokenInfo: () => Promise.resolve({ tokenInfo: { userId: 'juno', accessToken } as never }),
      },
    }),
  );
  const report = new PlayerReport(tolva, account(PlayerNetworkId.Orvel));
  // The mutation's name and input from the first request. Call it only after something was posted,
  // since without a body JSON.parse throws.
  const sent = () => {
    const { query, variables } = JSON.parse(post.mock.calls[0]?.[1]?.body as string) as {
      query: string;
      variables: { input: object };
    };
    return [/mutation (\w+)/.exec(query)?.[1], variables.input];
  };
  return { tolva, report, post, sent, measured };
}
// Puts back fetch and console.error, which setUp replaces for each test.
afterEach(() => jest.restoreAllMocks());

const { Inappropriate, Harassment } = ReportCategory;
/**
 * An answer in which the given mutation reports its success, such as { data: { chatReportCreate: {
 * success: true } } }.
 */
const answer = (field: string, success = true) => ({ data: { [field]: { success } } });

test.each([
  [
    'a name on another network',
    'playerDisplayNameReportCreate',
    (report: PlayerReport) => {
      report.setReason(Inappropriate);
      // With other accounts to choose from, the report waits for setPlayerInfo. The PSN account
      // chosen next is what makes the content source SONY.
      report.setLocation(LocationType.Profile, true);
      report.setPlayerInfo(account(PlayerNetworkId.Psn));
    },
    [
      'ReportPlayerDisplayName',
      { pd: 'otto', category: 'INAPPROPRIATE', locale: 'en-us', contentSource: 'SONY' },
    ],
  ],
  [
    'harassment, which only happens in chats',
    'chatReportCreate',
    (report: PlayerReport) => report.setReason(Harassment),
    ['ReportChat', { pd: 'otto', chatId: 'chat', category: 'HARASSMENT', locale: 'en-us' }],
  ],
  [
    'a picture',
    'playerAvatarReportCreate',
    (report: PlayerReport) => {
      report.setReason(Inappropriate);
      // No account is chosen here: for a picture setLocation takes the player's own account and
      // goes on to the confirmation.
      report.setLocation(LocationType.Avatar);
    },
    ['ReportAvatar', { pd: 'otto', category: 'INAPPROPRIATE', locale: 'en-us' }],
  ],
])('%s is reported, once', async (_case, field, choose, expected) => {
  const { report, post, sent } = setUp({ body: answer(field) });
  choose(report);
  // Both calls are made before either is awaited. The first sets isSubmitting before its first
  // await, so the second returns without sending.
  const sending = [report.submitReport('chat'), report.submitReport('chat')];
  // Has no effect while the report is being sent, as the next line shows.
  report.stepBack();
  expect(report.currentStep).toBe(ReportStep.Confirming);
  await Promise.all(sending);
  expect(report.currentStep).toBe(ReportStep.Success);
  expect(post).toHaveBeenCalledTimes(1);
  expect(sent()).toEqual(expected);
});

/**
 * In the cases below the SAL event tells whether the request itself went through. The VARNEL event
 * is added only when the answer holds the expected mutation, and carries that mutation's success.
 */
const SAL = 'tovak_mobile_report_sal';
const VARNEL = 'tovak_mobile_report_varnel';

// A status of 200 is not enough: several cases have a SAL event with true and still end in the
// error step. Each row gives the options for setUp and the events expected from it.
test.each([
  ['a refused request', { status: 500, body: 'down' }, [[SAL, 'avatar', false]]],
  ['no JSON', { body: '<html>' }, [[SAL, 'avatar', true]]],
  [
    'an empty list of errors',
    { body: { errors: [], ...answer('playerAvatarReportCreate') } },
    [[SAL, 'avatar', true]],
  ],
  ['another answer', { body: answer('chatReportCreate') }, [[SAL, 'avatar', true]]],
  [
    'a report that was not taken',
    { body: answer('playerAvatarReportCreate', false) },
    [
      [SAL, 'avatar', true],
      [VARNEL, 'avatar', false],
    ],
  ],
  ['no access token', { accessToken: '' }, []],
])('%s is a failure', async (_case, options, expected) => {
  const { report, post, measured } = setUp(options);
  report.setReason(Inappropriate);
  report.setLocation(LocationType.Avatar);
  await report.submitReport(undefined);
  expect(report.currentStep).toBe(ReportStep.Error);
  expect(measured).toEqual(expected);
  // A case without events must fail before anything is posted.
  expect(post).toHaveBeenCalledTimes(expected.length ? 1 : 0);
});

test('a report that fails tells so by a toast once its screen is closed, and only to its sender', async () => {
  const { tolva, report } = setUp({ status: 500 });
  report.setReason(Harassment);
  const closeScreen = report.show();
  await report.submitReport('chat');
  // The screen is still shown and tells of the failure itself, so no toast is queued.
  expect(tolva.get(toastQueueState)).toHaveLength(0);

  // Sends the same report again, which works because a failure keeps the form. The callback runs
  // after submitReport has begun and taken its hold on the sign-in, but before the outcome is
  // handled; the result is the length of the toast queue.
  const fail = async (meanwhile = () => {}) => {
    report.currentStep = ReportStep.Confirming;
    const sending = report.submitReport('chat');
    meanwhile();
    await sending;
    return tolva.get(toastQueueState).length;
  };
  expect(await fail(closeScreen)).toBe(1);
  // With the sign-in ended while the request is open, no toast is added, and the one from the
  // failure before is no longer in the queue either.
  expect(await fail(() => tolva.get(signInState).end())).toBe(0);
});

test('back retraces the steps and keeps the form; harassment goes back straight to the reasons', () => {
  const { report } = setUp();
  report.setReason(Inappropriate);
  report.setLocation(LocationType.Profile, true);
  report.setPlayerInfo(account(PlayerNetworkId.Psn));
  // The history holds the reason, source and account steps, and each step back takes the newest,
  // so they come out in reverse.
  const steps = [0, 1, 2].map(() => {
    report.stepBack();
    return report.currentStep;
  });
  expect(steps).toEqual([
    ReportStep.SelectingPlayerId,
    ReportStep.SelectingSource,
    ReportStep.SelectingReason,
  ]);
  expect(report.form.location).toBe(LocationType.Profile);

  // Harassment sets the chat and the player by itself and makes a single move from the reasons to
  // the confirmation, so one step back is enough.
  report.setReason(Harassment);
  report.stepBack();
  expect(report.currentStep).toBe(ReportStep.SelectingReason);
});

test('a chat without an id cannot be reported yet', async () => {
  const { report, post } = setUp();
  report.setReason(Harassment);
  await report.submitReport(undefined);
  // Without a chat id there is nothing to send, so the call returns early and the step stays as it
  // was, rather than turning into an error.
  expect(report.currentStep).toBe(ReportStep.Confirming);
  expect(post).not.toHaveBeenCalled();
});
