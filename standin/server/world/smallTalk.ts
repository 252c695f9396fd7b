/*
 * Lets the cast write to people at the app: a first hello, answers to messages, and the acceptance
 * of group invitations. An answer passes through two delays, thinking and typing, and permission
 * is checked after each, since a block or the end of a friendship can come in between. The delays
 * run through the `after` that the caller hands in, so the function returned by `answerMessages`
 * ends the listening, while pending delays are the caller's to cancel.
 */
import { stopAll } from '#/base/Disposers';
import { MessageType } from '#/proto/rtm/v1/rtm';
import type { Message } from './channels';
import { wordsFor, type Saying } from './words';
import type { World } from './world';

type After = (ms: number, act: () => void) => void;

const THINKING_MS = 1200;
const TYPING_MS = 2600;
const JOINING_MS = 5000;

const hellos: Readonly<Record<string, Saying>> = {
  otto: 'Are you on later? Kestrel wants a rematch',
  sable: 'I have a new line-up. With a chart.',
  kestrel: { quick: 'im_open_for_an_invite' },
  marlow: { quick: 'lets_play' },
  mochi: 'Cannot sleep. Two quick ones?',
  pax: 'Somebody told me you know a good quarterback',
};

const answers: readonly Saying[] = [
  'Ha, true',
  'Give me five minutes, I am almost done here',
  { emoji: '👍' },
  'Tell me more after this half',
  { quick: 'sounds_good' },
  'Deal. But you carry the bags',
];

const quickAnswers: Readonly<Record<string, string>> = {
  hi: 'hey_there',
  hey_there: 'hi',
  gg: 'well_played',
  well_played: 'thanks',
  thanks: 'youre_welcome',
  i_have_to_go: 'bye',
  bye: 'lets_play_again_soon',
  lets_play: 'lets_go',
  rematch: 'lets_go',
  ready: 'im_ready',
  can_i_join_you: 'yeah',
};

/** Who is blocked, is no friend any more or has left a group meanwhile falls silent. */
function say({ channels }: World, after: After, from: string, channelId: string, saying: Saying): void {
  // A function and not a value, because the answer can change during the 2600 ms of typing.
  const isAllowed = () => channels.mayPublish(from, channelId, wordsFor(saying));
  if (!isAllowed()) return;
  channels.type(from, channelId);
  after(TYPING_MS, () => {
    if (!isAllowed()) return;
    channels.publish(from, channelId, wordsFor(saying, channels.channel(from, channelId).isGroup));
  });
}

/** One friend writes to each person at the app, nobody twice. */
export function sayHello(world: World, after: After, greeted: Set<string>): void {
  const { players, social, presence, channels } = world;
  for (const playerId of players.keys()) {
    if (!presence.usesApp(playerId)) continue;
    // The first match in the order of `hellos` wins. If nobody fits, nothing is noted and the next
    // call tries again.
    const greeting = Object.entries(hellos).find(
      ([id]) =>
        social.areFriends(id, playerId) && !greeted.has(`${id} ${playerId}`) && isByThemselves(world, id),
    );
    if (!greeting) continue;
    const [friendId, hello] = greeting;
    greeted.add(`${friendId} ${playerId}`);
    say(world, after, friendId, channels.open(friendId, [playerId]).id, hello);
  }
}

/** Who is around answers what a person at the app writes; who is away finds it later. */
export function answerMessages(world: World, after: After): () => void {
  // Who is thinking in which channel. Further messages there within the 1200 ms get no answer of
  // their own.
  const thinking = new Set<string>();
  const stops = [...world.players.keys()].map((playerId) =>
    world.channels.onEvent(playerId, (event) => {
      if (event.type !== 'message') return;
      const { message } = event;
      const { from, channelId } = message;
      const thought = `${playerId} ${channelId}`;
      if (from === playerId || thinking.has(thought)) return;
      const { isGroup, members } = world.channels.channel(playerId, channelId);
      // In a group one answer is enough.
      if (isGroup && [...members].find((member) => isByThemselves(world, member)) !== playerId) return;
      // The sender has to be at the app. Otherwise one answer from the cast could call for
      // another, and two of them might go on without end.
      if (!isByThemselves(world, playerId) || !world.presence.usesApp(from)) return;
      thinking.add(thought);
      after(THINKING_MS, () => {
        // From here a new message starts a new thought, even while this answer is still being
        // typed.
        thinking.delete(thought);
        say(world, after, playerId, channelId, answerTo(world, message, playerId));
      });
    }),
  );
  for (const playerId of world.players.keys()) {
    stops.push(
      world.groups.onInvitation(playerId, ({ groupId }) =>
        after(JOINING_MS, () => {
          // After five seconds the invitation may be gone, or the player may have left or opened
          // the app.
          const isOpen = world.groups
            .invitationsOf(playerId)
            .some((invitation) => invitation.groupId === groupId);
          if (isOpen && isByThemselves(world, playerId)) world.groups.accept(playerId, groupId);
        }),
      ),
    );
  }
  return stopAll(...stops);
}

const isByThemselves = ({ presence }: World, playerId: string) =>
  presence.isAround(playerId) && !presence.usesApp(playerId);

function answerTo(
  { social, channels }: World,
  { from, channelId, words }: Message,
  playerId: string,
): Saying {
  // An emoji counts as a quick message too, with the key `emoji`. Like other keys that the table
  // lacks, it is answered with `okay`.
  const isQuick = words.messageType === MessageType.QUICK_MESSAGE;
  // Strangers have only quick messages for each other.
  if (isQuick || !social.areFriends(playerId, from)) return { quick: quickAnswers[words.text] ?? 'okay' };
  // The length of the conversation picks the answer, so they take turns: with 8 messages, 8 % 6 =
  // 2 gives the thumbs-up.
  const turn = channels.channel(playerId, channelId).messages.length;
  return answers[turn % answers.length] as Saying;
}
