/*
 * Plays puzzles from the start to the leaderboard, first one of the service's own and then one in
 * a provider's frame. Actions go through the page, while the state of an attempt is read from the
 * server's puzzles. Both tests share that world, and the second empties its list of types, so the
 * first has to run before it.
 */
import type { FrameLocator, Page } from 'playwright-core';
import { PlayerPuzzleStatus } from '#/proto/zub/kiv/bite/v1/bite';
import { PuzzleType } from '#/puzzles/state/puzzleTypes';
import { TestIdButtons } from '#/ui/testIds';
import { Kinnet, tab, tapTwice, waitUntil, WELCOMED } from './kinnet';

/**
 * Passing stored replaces the default record, so the one for the welcome flow has to be included
 * again.
 */
const stored = { ...WELCOMED, 'app-config-js': { enabledFeatures: ['bite'] } };

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

async function openPuzzles(playerId: string): Promise<Page> {
  const page = await kinnet.openAs(playerId, { stored });
  await tab(page, 'Rudo').click();
  return page;
}

const button = (page: Page | FrameLocator, name: string) => page.getByRole('button', { name, exact: true });
const text = (page: Page, words: string) => page.getByText(words, { exact: true });

/** Somewhere on the board, with the mouse. */
async function swipe(page: Page, dx: number, dy: number): Promise<void> {
  // Thirteen steps turn a swipe of 26 pixels into moves of 2 each, from 200 to 226. A negative dy
  // goes up.
  const [x, y] = [200, 450];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + dx, y + dy, { steps: 13 });
  await page.mouse.up();
}

test('the colour puzzle is left, resumed and won; a friend sees the result arrive', async () => {
  const { puzzles } = kinnet.server.world;
  const id = puzzles.today().find(({ type }) => type === PuzzleType.ColorMixJam)?.id ?? '';
  // Marlow's page is open before Juno plays, so that the result can arrive there while he watches.
  const [juno, marlow] = await Promise.all([openPuzzles('juno'), openPuzzles('marlow')]);

  await button(juno, 'Raruv Eze Zoz').click();
  await tapTwice(button(juno, 'Next'));
  await text(juno, 'Timer Started').waitFor();
  // A flick, only a little longer than a swipe must be.
  await swipe(juno, 26, 0);
  await text(juno, '1').waitFor();
  await juno.getByTestId(TestIdButtons.goBack).click();
  await text(juno, 'Game Paused').waitFor();
  // The played time is read only once the server has recorded the pause, as it is compared with
  // the final one.
  await waitUntil(
    () => puzzles.attempt('juno', id).status === PlayerPuzzleStatus.PLAYER_PUZZLE_STATUS_PAUSED,
  );
  const { playedMs } = puzzles.attempt('juno', id);

  await button(juno, 'Raruv Eze Zoz').click();
  await button(juno, 'Skip tutorial').click();
  await text(juno, 'Timer Started').waitFor();
  // The number is back at 0 after the 1 from before the pause, but the time played carries on from
  // where it was.
  await text(juno, '0').waitFor();
  await swipe(juno, 60, 0);
  await swipe(juno, 0, -60);
  await swipe(juno, 60, 0);
  await text(juno, 'Friends Leaderboard').waitFor();
  await text(juno, 'MidnightMochi').last().waitFor();
  await text(juno, 'Current: 4').waitFor();
  expect(puzzles.attempt('juno', id).playedMs).toBeGreaterThan(playedMs);
  await marlow.getByText(/^JunoMarsh finished Raruv Eze Zoz in/).waitFor();
});

test('without puzzles of its own, the service gets those of the provider, played on their page', async () => {
  const { puzzles } = kinnet.server.world;
  puzzles.types = [];
  // Only the first solution is refused; later calls reach the real method again, so the second
  // attempt can succeed.
  jest.spyOn(puzzles, 'submit').mockReturnValueOnce(false);
  const page = await openPuzzles('sable');
  await button(page, 'Power Grid').click();
  const game = page.frameLocator('iframe');
  // The lamps are inside the provider's frame, but the timer's message belongs to the app's page
  // around it.
  const solve = async () => {
    await button(game, 'Start').click();
    await text(page, 'Timer Started').waitFor();
    await button(game, 'Lamp 1').click();
    await button(game, 'Lamp 5').click();
  };
  await solve();
  // After a refusal the game begins anew.
  await text(page, 'Your solution was not accepted').waitFor();
  await solve();
  await text(page, 'Friends Leaderboard').waitFor();
  await text(page, 'SableRook').last().waitFor();
  await page.getByTestId(TestIdButtons.goBack).click();
  await page.getByText(/^You finished Power Grid in/).waitFor();
});
