/*
 * Plays the server's part against the real state classes: each service call waits in a queue until
 * a test takes it by name and answers or fails it. That lets a test choose the order in which
 * answers arrive and then look at the state, the toasts and the calls still waiting. Time is a
 * fake clock, so a retry happens only when a test moves it on. `setUp` builds a fresh world for
 * each test, and `open` goes on from there to a loaded day with one puzzle.
 */
import { errorHandler } from '#/base/errorHandler';
import { GrpcError, GrpcStatus } from '#/net/GrpcError';
import type { TovakMobileGrpcApi } from '#/net/TovakMobileGrpcApi';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { toastQueueState } from '#/overlays/toastQueue';
import { PlayerPuzzleStatus as Status } from '#/proto/zub/kiv/bite/v1/bite';
import { signInState, Tolva } from '#/state';
import { biteState } from './BiteState';
import { formatPlayTime } from './formatPlayTime';
import { getPuzzlePlay } from './PuzzlePlay';
import { PuzzleType } from './puzzleTypes';

// One mock serves all tests here, so a test that counts reports has to clear it first.
jest.mock('#/base/errorHandler', () => ({ errorHandler: jest.fn() }));
jest.mock('#/base/logging');

const TODAY = '2030-05-31';

beforeEach(() => {
  // The clock starts at noon UTC on TODAY, which makes the date in the provider's URL predictable.
  jest.useFakeTimers({ now: Date.parse(`${TODAY}T12:00Z`) });
  // A wait that draws on chance comes out the same in each run, so fixed steps such as 3000 ms are
  // enough.
  jest.spyOn(Math, 'random').mockReturnValue(0);
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Even with 0 it runs the timers that are due and lets pending promise callbacks finish. Without
 * it, a call that is made only after some `await` would not be in the queue yet.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

const puzzle = { id: 'p', type: 'color-mix-jam', difficulty: 1 };
const { PLAYER_PUZZLE_STATUS_IN_PROGRESS: RUNNING, PLAYER_PUZZLE_STATUS_PAUSED: PAUSED } = Status;

/** A puzzle service whose answers the test gives, call by call. */
function setUp() {
  // Only calls without an answer, in the order they were sent; `take` removes the one it returns.
  const calls: {
    name: string;
    request: unknown;
    answer: (value: object) => Promise<void>;
    fail: (error?: Error) => Promise<void>;
  }[] = [];
  // Whatever method is asked for exists and records its call under its own name, so a new service
  // method needs no change here. Don't await the proxy itself: `then` would be recorded as a call
  // as well, and the await would never end.
  const service = new Proxy(
    {},
    {
      get: (_, name: string) => (request: unknown) =>
        new Promise((resolve, reject) =>
          calls.push({
            name,
            request,
            // Resolves first, then hands back the promise of `pass()`: whoever awaits the answer
            // goes on after the code under test has reacted to it.
            answer: (value) => (resolve(value), pass()),
            // The default is a plain Error, not a GrpcError, so `PuzzlePlay` never takes it for a
            // final refusal.
            fail: (error = new Error('offline')) => (reject(error), pass()),
          }),
        ),
    },
  );
  const tolva = new Tolva();
  // Both services share one queue, so a call is told apart by its method name alone.
  tolva.addExternalSingletonState(tovakGrpcApiState, {
    Rudo: service,
    BiteAdmin: service,
  } as unknown as TovakMobileGrpcApi);
  const state = tolva.get(biteState);
  /** The oldest call of that name that waits. */
  const take = (name: string) => {
    const index = calls.findIndex((call) => call.name === name);
    // `findIndex` gives -1 when nothing matches, and `splice(-1, 1)` would remove the last call; a
    // count of 0 leaves the queue whole for the error message.
    const [call] = calls.splice(index, index < 0 ? 0 : 1);
    if (!call) throw new Error(`${name} was not called; waiting: ${calls.map((c) => c.name).join()}`);
    return call;
  };
  const ids = () => state.dailyPuzzles.map(({ id }) => id);
  const waiting = () => calls.map(({ name }) => name);
  const toasts = () => tolva.get(toastQueueState).map(({ content }) => content.title);
  return { tolva, state, take, ids, waiting, toasts };
}

const day = (ids: string[], playerPuzzles = {}) => ({
  puzzles: ids.map((id) => ({ ...puzzle, id })),
  playerPuzzles,
});

describe('the day', () => {
  test('overlapping loads never empty or double it, and the newest answer stays', async () => {
    const { state, take, ids } = setUp();
    void state.load();
    void state.load();
    // The oldest call comes out first, so `first` belongs to the earlier load. The loads ask at
    // moments 2 and 4; once the answer to 4 is in, the one to 2 is older than `loadedAt` and is
    // dropped.
    const [first, second] = [take('GetPuzzles'), take('GetPuzzles')];
    await second.answer(day(['b']));
    await first.answer(day(['a']));
    expect(ids()).toEqual(['b']);
    void state.load();
    expect(ids()).toEqual(['b']);
    await take('GetPuzzles').fail();
    expect(ids()).toEqual(['b']);
    await pass(3000);
    await take('GetPuzzles').answer(day(['c', 'd']));
    expect(ids()).toEqual(['c', 'd']);
  });

  test('a puzzle that is opened after midnight is still that of its own day', async () => {
    const { state, take } = setUp();
    void state.load();
    await take('GetPuzzles').answer(day(['p']));
    // Noon plus 13 hours is 01:00 UTC on the next day.
    await pass(13 * 60 * 60_000);
    expect(state.getPuzzle('p')?.date).toBe(TODAY);
  });

  test('a puzzle of an unknown type is left out', async () => {
    const { state, take, ids } = setUp();
    void state.load();
    // Records are checked one by one, so a bad one costs only itself. The load would fail only if
    // none were left.
    await take('GetPuzzles').answer({
      puzzles: [{ ...puzzle, id: 'new', type: 'sudoku' }, puzzle],
      playerPuzzles: {},
    });
    expect(ids()).toEqual(['p']);
  });

  test('an answer from before a change does not undo it', async () => {
    const { state, take } = setUp();
    void state.load();
    await take('GetPuzzles').answer(day(['p']));
    void state.load();
    void state.getPuzzle('p')?.startPuzzle();
    await take('SetPlayerPuzzleActive').answer({ playerPuzzle: { status: RUNNING } });
    // This question was asked before the start was answered, so its moment is the older one and
    // `updateProgress` skips PAUSED. The list of puzzles is still replaced.
    await take('GetPuzzles').answer(day(['p'], { p: { status: PAUSED } }));
    expect(state.getPuzzle('p')?.isStarted).toBe(true);
  });

  // `fetchDay` turns NOT_FOUND into an empty day, so both cases take the same path to the
  // provider.
  test.each([
    [
      'nothing is found',
      (call: ReturnType<ReturnType<typeof setUp>['take']>) =>
        call.fail(new GrpcError('', GrpcStatus.NOT_FOUND, {})),
    ],
    ['the list is empty', (call: ReturnType<ReturnType<typeof setUp>['take']>) => call.answer(day([]))],
  ])('when %s, the provider has puzzles', async (_, answer) => {
    const { state, take, waiting } = setUp();
    const entries = ['colormerge', 'colorzip'].map((puzzleType) => ({
      puzzleId: puzzleType,
      puzzleType,
      date: TODAY,
    }));
    const fetch = jest
      .spyOn(globalThis, 'fetch')
      .mockImplementation(() => Promise.resolve(new Response(JSON.stringify({ puzzles: entries }))));
    void state.load();
    await answer(take('GetPuzzles'));
    // `toMatch` with a string looks for a part of the URL, so the configured host doesn't matter.
    expect(fetch.mock.calls[0]?.[0]).toMatch(`/api/daily-puzzles?date=${TODAY}`);
    // The stats question is still open from the load. Both puzzles are sent together, neither
    // waiting for the other's answer.
    expect(waiting()).toEqual(['GetPlayerStats', 'AddPuzzle', 'AddPuzzle']);
    for (const id of ['a', 'b']) {
      const { request, answer: add } = take('AddPuzzle');
      // Echoes the type that was sent, which already has the prefix: "colormerge" went out as
      // "poc-colormerge".
      const type = (request as { puzzleType: string }).puzzleType;
      await add({ puzzle: { id, type, difficulty: 0 } });
    }
    expect(state.dailyPuzzles.map(({ id, type }) => [id, type])).toEqual([
      ['a', PuzzleType.POCColorMixJam],
      ['b', PuzzleType.POCColorZip],
    ]);
  });

  test('a provider that does not answer is asked again', async () => {
    const { state, take, waiting } = setUp();
    // This promise never settles, so the attempt can end only by being given up. The next one
    // starts from the top, with GetPuzzles.
    const fetch = jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
    void state.load();
    await take('GetPuzzles').answer(day([]));
    expect(fetch).toHaveBeenCalledTimes(1);
    await pass(33_000);
    expect(waiting()).toContain('GetPuzzles');
  });

  test('a day without puzzles ends the loading, is reported once and asked for again', async () => {
    const { state, take, ids } = setUp();
    jest.mocked(errorHandler).mockClear();
    // Builds a new Response for each call: a body can be read only once, and the provider is asked
    // twice here.
    jest.spyOn(globalThis, 'fetch').mockImplementation(() => Promise.resolve(new Response('{"puzzles":[]}')));
    void state.load();
    await take('GetPuzzles').answer(day([]));
    // The puzzles have had their first try, but the stats have not; loading ends when both have,
    // even if both failed.
    expect(state.isLoading).toBe(true);
    await take('GetPlayerStats').fail();
    expect(state.isLoading).toBe(false);
    await pass(3000);
    await take('GetPuzzles').answer(day([]));
    await take('GetPlayerStats').fail();
    // One report for the puzzles and one for the stats. The second failure of each stays silent,
    // as `hasFailed` is kept per `fetchUntilThere`.
    expect(errorHandler).toHaveBeenCalledTimes(2);
    await pass(5000);
    await take('GetPuzzles').answer(day(['p']));
    expect(ids()).toEqual(['p']);
  });

  test('any other failure is no reason to ask the provider, but to ask again', async () => {
    const { state, take, ids } = setUp();
    const fetch = jest.spyOn(globalThis, 'fetch');
    void state.load();
    await take('GetPuzzles').fail(new GrpcError('', GrpcStatus.UNAVAILABLE, {}));
    await pass(3000);
    await take('GetPuzzles').answer(day(['p']));
    expect(ids()).toEqual(['p']);
    expect(fetch).not.toHaveBeenCalled();
  });

  test('however often the tab was opened while the server was away, it is asked once', async () => {
    const { state, take, waiting } = setUp();
    for (let visit = 0; visit < 3; visit += 1) {
      void state.load();
      await take('GetPuzzles').fail();
      await take('GetPlayerStats').fail();
    }
    await pass(3000);
    // Each new load makes the earlier ones unwanted, so only the last of the three asks again.
    expect(waiting()).toEqual(['GetPuzzles', 'GetPlayerStats']);
  });

  test('nothing of one player reaches the next', async () => {
    const { tolva, state, take, ids, waiting } = setUp();
    void state.load();
    await take('GetPuzzles').answer(day(['p'], { p: { status: PAUSED } }));
    void state.load();
    tolva.get(signInState).end();
    await take('GetPuzzles').answer(day(['late']));
    await take('GetPlayerStats').fail();
    await pass(60_000);
    // The one call left was sent by the second load before the sign-out; in a minute nothing was
    // added. `isLoading` stays true although the first load has tried both, because its player is
    // gone.
    expect([ids(), state.progress.size, state.isLoading, waiting()]).toEqual([
      [],
      0,
      true,
      ['GetPlayerStats'],
    ]);
  });
});

// Valid JSON that is not an object is rejected before anything is sent. Other fields are kept, and
// since the request is compared as a string, the order of keys counts: `word` comes before
// `progressValue`.
test.each([
  [undefined, { progressValue: 1 }],
  ['', { progressValue: 1 }],
  ['{"progressValue":3,"word":"x"}', { word: 'x', progressValue: 4 }],
  ['null', undefined],
  ['7', undefined],
])('counting up %j sends %j', async (progress, sent) => {
  const { state, take, waiting } = setUp();
  void state.load();
  await take('GetPuzzles').answer(day(['p'], { p: { status: RUNNING, progress } }));
  const bump = state.getPuzzle('p')?.bumpProgress();
  if (sent) {
    expect(take('SetPlayerPuzzleProgress').request).toEqual({
      puzzleId: 'p',
      progress: JSON.stringify(sent),
    });
  } else {
    await expect(bump).rejects.toThrow('Invalid progress format');
    expect(waiting()).toEqual(['GetPlayerStats']);
  }
});

describe('what a player does at a puzzle', () => {
  async function open(status = Status.PLAYER_PUZZLE_STATUS_NOT_STARTED) {
    const world = setUp();
    void world.state.load();
    // Answered so that `waiting()` starts out empty and later shows only what the player's moves
    // have caused.
    await world.take('GetPlayerStats').answer({
      stats: { totalPuzzlesCompleted: 0, totalXp: 0, puzzleStats: {}, puzzleStreaks: {} },
    });
    await world.take('GetPuzzles').answer(day(['p'], { p: { status } }));
    const play = getPuzzlePlay(world.tolva, world.state.getPuzzle('p')!);
    /** Answers the one call that waits, as the server would. */
    const obey = async () => {
      const { request, answer } = world.take('SetPlayerPuzzleActive');
      const { activate } = request as { activate: boolean };
      await answer({ playerPuzzle: { status: activate ? RUNNING : PAUSED } });
      // Gives back what was asked for, so that a test can read off the order in which the server
      // heard of it.
      return activate ? 'start' : 'pause';
    };
    return { ...world, play, obey };
  }

  test('who leaves before the start was answered leaves a paused puzzle', async () => {
    const { play, obey, toasts, waiting } = await open();
    play.start();
    await pass();
    play.leave();
    // Changes nothing, as the decision is "leave" already. The pause waits its turn behind the
    // start, whose own toast is dropped because it is no longer the current decision.
    play.leave();
    await pass();
    expect([await obey(), await obey(), waiting()]).toEqual(['start', 'pause', []]);
    expect(toasts()).toEqual(['Game Paused']);
  });

  test('of impatient taps the last one holds', async () => {
    const { play, obey, waiting } = await open(RUNNING);
    play.pause();
    await pass();
    // The first pause is already on its way. Of these three only the last is still wanted when its
    // turn comes; the others end without a call.
    play.start();
    play.pause();
    play.start();
    expect(play.isPaused).toBe(false);
    expect([await obey(), await obey(), waiting()]).toEqual(['pause', 'start', []]);
  });

  test('after a failed pause the clock runs on; a pause by leaving is sent until it arrives', async () => {
    const { play, take, obey, state } = await open(RUNNING);
    play.pause();
    await pass();
    expect(play.isPaused).toBe(true);
    await take('SetPlayerPuzzleActive').fail();
    expect(play.isPaused).toBe(false);
    // The failed pause may have reached the server all the same, so `decide` sends a start to be
    // sure that the clock runs there.
    expect(await obey()).toBe('start');

    play.leave();
    await pass();
    await take('SetPlayerPuzzleActive').fail();
    await pass(3000);
    expect(await obey()).toBe('pause');
    expect(state.getPuzzle('p')?.isPaused).toBe(true);
  });

  test('however long a server is down, a win reaches it seconds after its return', async () => {
    const { play, take } = await open(RUNNING);
    play.solve('42');
    await pass();
    // Five failures in a row, each followed by a new try within 3 s: a solution is sent with
    // `isUrgent` set.
    for (let attempt = 1; attempt <= 5; attempt += 1) {
      await take('SubmitCompleteSolution').fail();
      await pass(3000);
    }
    await take('SubmitCompleteSolution').answer({ correct: true });
    expect(play.isSolved).toBe(true);
  });

  test('a win that the server refuses for good is not sent again, and the player is told so', async () => {
    const { play, take, toasts, waiting } = await open(RUNNING);
    const refusal = new GrpcError('', GrpcStatus.NOT_FOUND, {});
    play.solve('42');
    await pass();
    await take('SubmitCompleteSolution').fail(refusal);
    // After the refusal `refuse` leaves the puzzle, which sends a pause. That is refused for good
    // as well, so it is dropped, too.
    await take('SetPlayerPuzzleActive').fail(refusal);
    await pass(120_000);
    expect([toasts(), waiting(), play.isSolved]).toEqual([['Your solution was not accepted'], [], false]);
  });

  test('a win never counts as a pause, of which its page would be told', async () => {
    const { play, take } = await open(PAUSED);
    play.solve('42');
    expect(play.isPaused).toBe(false);
    await pass();
    await take('SubmitCompleteSolution').answer({ correct: true });
    // The decision is gone by now and the stored status may still be PAUSED; `isAccepted` bridges
    // the gap.
    expect(play.isPaused).toBe(false);
  });

  test('a solution that the server finds wrong is not told as a success, and the puzzle waits to be played again', async () => {
    const { play, take, obey, toasts } = await open(RUNNING);
    const { round } = play;
    play.solve('42');
    await pass();
    await take('SubmitCompleteSolution').answer({ correct: false });
    expect(toasts()).toEqual(['Your solution was not accepted']);
    // The items are evaluated from left to right, so the first two are read before the pause is
    // answered.
    expect([play.isSolved, play.round, await obey()]).toEqual([false, round + 1, 'pause']);
  });

  test('a win outlasts a failed start and a failed submission, and no pause follows it', async () => {
    const { play, take, obey, toasts, waiting } = await open();
    play.start();
    await pass();
    await take('SetPlayerPuzzleActive').fail();
    play.solve('42');
    // Does nothing: a solved puzzle doesn't run, and the decision is "solve", not "pause".
    play.leave();
    await pass();
    expect(await obey()).toBe('start');
    await take('SubmitCompleteSolution').fail();
    expect(toasts()).toEqual(['Your result is not saved yet']);
    await pass(3000);
    // No second start comes before it: the puzzle has been running since the first try, so `solve`
    // goes straight to the submission.
    const { request, answer } = take('SubmitCompleteSolution');
    expect(request).toEqual({ puzzleId: 'p', solution: '42' });
    await answer({ correct: true });
    expect(toasts()).toContain('Game Completed');
    play.start();
    play.leave();
    await pass();
    expect(play.isSolved).toBe(true);
    // These questions follow the win. A SetPlayerPuzzleActive among them would mean that the start
    // or the leave above had got through.
    expect(waiting()).toEqual(['GetPlayerPuzzle', 'GetFriendsLeaderboard', 'GetPlayerStats']);
  });
});

// 999 ms stay "0.9" because tenths are cut, not rounded. In 65 430 ms there are 65 whole seconds,
// so 1 minute and a padded "05", and 4 tenths. Minutes run on past 59, as there are no hours.
test.each([
  [0, '0.0'],
  [999, '0.9'],
  [59_999, '59.9'],
  [60_000, '1:00.0'],
  [65_430, '1:05.4'],
  [62 * 60_000 + 3400, '62:03.4'],
])('%i ms are %s', (milliseconds, text) => expect(formatPlayTime(milliseconds)).toBe(text));
