/*
 * Plays a repeating timetable on the world: people start and leave games, solve puzzles, invite
 * friends, ask strangers and write to whoever sits at the app. A round plans its steps and the
 * start of the next round as timers, kept in one set so that the returned function can clear what
 * is still pending. Alongside the rounds, listeners accept friend requests and answer messages.
 * Who has been asked or greeted is remembered for the whole run, not for one round.
 */
import { lantheProductId, ProductId } from '#/device/productIds';
import { sayHello, answerMessages } from './smallTalk';
import { PuzzleType } from '#/puzzles/state/puzzleTypes';
import type { PartyKind } from './presence';
import type { World } from './world';

const ANSWER_DELAY_MS = 6000;
/** In every round one stranger asks each person at the app to be friends, nobody twice. */
const ASK_DELAY_MS = 60_000;
/**
 * Has to stay longer than the last scene, now at 220 seconds, or the end of one round would mix
 * with the start of the next.
 */
const ROUND_MS = 240_000;
/** And one friend writes to them. */
const HELLO_DELAY_MS = 26_000;

/** What happens in every round, by the second. Nobody waits long for something to happen. */
const scenes: readonly (readonly [number, (world: World) => void])[] = [
  [8, ({ presence }) => presence.play('mochi', { device: 'PS5', productId: ProductId.Quarren26 })],
  [14, ({ puzzles }) => puzzles.solve('sable', PuzzleType.ColorMixJam, 15_700)],
  [20, ({ presence }) => presence.play('marlow', glacen('4 – 2'))],
  [32, ({ presence }) => presence.play('tavi', { device: 'PC', productId: lantheProductId })],
  [44, ({ presence }) => presence.play('tavi', { device: 'PC', productId: ProductId.AVL6 })],
  [38, (world) => inviteFriends(world, 'marlow', 'party', 3, 4)],
  [50, ({ presence }) => presence.leave('kestrel')],
  [60, ({ puzzles }) => puzzles.solve('otto', PuzzleType.POCPowerGrid, 37_900)],
  [70, ({ presence }) => presence.play('bram', { device: 'PS5', productId: ProductId.Quarren25 })],
  [95, ({ presence }) => presence.play('marlow', { device: 'PS5', productId: ProductId.Veldra26 })],
  [110, ({ presence }) => presence.play('kestrel', { device: 'XBSX', productId: ProductId.Scrimmo26 })],
  [116, (world) => inviteFriends(world, 'kestrel', 'lobby', 5, 8)],
  [120, ({ puzzles }) => puzzles.solve('marlow', PuzzleType.ColorMixJam, 72_300)],
  [130, ({ presence }) => presence.leave('tavi')],
  [150, ({ presence }) => presence.leave('mochi')],
  [170, ({ presence }) => presence.play('sable', { device: 'PC', productId: ProductId.Scrimmo26 })],
  [180, ({ puzzles }) => puzzles.solve('kestrel', PuzzleType.ColorMixJam, 12_200)],
  [190, ({ presence }) => presence.leave('bram')],
  [200, ({ presence }) => presence.play('sable', { device: 'PC', productId: ProductId.Veldra26 })],
  [220, ({ presence }) => presence.play('marlow', glacen('0 – 1'))],
];

function glacen(score: string) {
  return {
    device: 'PS5',
    productId: ProductId.Glacen26,
    activityDescription: 'Northern Cup',
    activityDetails: `Northern Cup · ${score}`,
  } as const;
}

/** Into the game that the player is in, for all friends at the app. */
function inviteFriends(world: World, playerId: string, kind: PartyKind, size: number, maxSize: number): void {
  const { social, presence, gameInvites } = world;
  // Outside a game there is nothing to invite into, so no party is gathered either.
  if (!presence.gameOf(playerId)) return;
  presence.gather(playerId, kind, size, maxSize);
  for (const friendId of social.list(playerId, 'friends').keys()) {
    if (presence.usesApp(friendId)) gameInvites.send(playerId, friendId, kind);
  }
}

/** Brings the cast to life, by the same operations that people use, until the returned function is called. */
export function runScript(world: World): () => void {
  const timers = new Set<ReturnType<typeof setTimeout>>();
  // Delays here and in the small talk go through this function. One made with a bare `setTimeout`
  // would still fire after the script is stopped.
  const after = (ms: number, act: () => void) => {
    const timer = setTimeout(() => {
      // A timer that has fired leaves the set, which would otherwise grow with every round.
      timers.delete(timer);
      act();
    }, ms);
    timers.add(timer);
  };

  const { social, presence } = world;
  // Pairs of asker and asked, in that order. A pair stays after a declined request, when the two
  // count as strangers again, so that the same person does not ask twice.
  const acquaintances = new Set<string>();
  const askSomebody = () => {
    for (const playerId of world.players.keys()) {
      if (!presence.usesApp(playerId)) continue;
      const stranger = [...world.players.keys()].find(
        (id) =>
          id !== playerId && !acquaintances.has(`${id} ${playerId}`) && social.areStrangers(id, playerId),
      );
      if (stranger === undefined) continue;
      acquaintances.add(`${stranger} ${playerId}`);
      social.sendRequest(stranger, playerId);
    }
  };

  const greeted = new Set<string>();
  const playRound = () => {
    after(HELLO_DELAY_MS, () => sayHello(world, after, greeted));
    after(ASK_DELAY_MS, askSomebody);
    // The order in the list does not matter: the scene at 38 seconds stands after the one at 44
    // and still runs first.
    for (const [second, scene] of scenes) after(second * 1000, () => scene(world));
    after(ROUND_MS, playRound);
  };
  playRound();

  const stopListening = [...world.players.keys()].map((playerId) =>
    social.onChange(playerId, ({ list, added, entry }) => {
      // A request changes two lists, and the receiver is the one to act. Removals, such as a
      // withdrawn request, are passed over.
      if (list !== 'received' || !added) return;
      after(ANSWER_DELAY_MS, () => {
        // Somebody who sits at the app answers for themselves.
        const isOpen = social.list(playerId, 'received').has(entry.playerId);
        // Within the six seconds the request may have been withdrawn or answered. Accepting it
        // then would throw a `Refusal` inside a timer, where no caller could catch it.
        if (isOpen && !presence.usesApp(playerId)) social.acceptRequest(playerId, entry.playerId);
      });
    }),
  );

  const stopAnswering = answerMessages(world, after);

  return () => {
    stopAnswering();
    for (const stop of stopListening) stop();
    // The start of the next round is among these timers, so clearing them ends the repetition too.
    for (const timer of timers) clearTimeout(timer);
  };
}
