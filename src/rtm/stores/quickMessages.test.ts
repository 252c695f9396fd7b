/*
 * Checks the message catalogue, the guards for incoming values and the limit on sending. The emoji
 * cases compare the replies with fixed lists or with those for free text. The limit is tested on a
 * faked clock that is set to exact seconds, since its edge lies at exactly ten seconds.
 */
import { Tolva } from '#/state';
import { quickMessagesCooldown } from './Cooldown';
import { getEmojiReply, QuickMessages } from './QuickMessages';
import {
  isQuickMessageAction,
  isQuickMessageKey,
  QuickMessageCategory,
  QuickMessageKey,
} from './quickMessageVocabulary';

const { OKAY, LETS_PLAY, SOUNDS_GOOD, THANKS, GG, FREEFORM, EMOJI } = QuickMessageKey;
/**
 * The yardstick for emojis without replies of their own.
 */
const anyAnswer = QuickMessages.getMessageReplies({ quickMessageKey: FREEFORM });

// A skin tone or variation selector must not hide the base emoji. A joined sequence is another
// emoji, though it begins with the heart, and must not get the heart's replies.
test.each([
  ['in a skin tone', '👍🏽', [OKAY, LETS_PLAY, SOUNDS_GOOD]],
  ['with a variation selector', '❤\u{FE0F}', [THANKS, LETS_PLAY, GG]],
  ['joined from two', '❤\u{FE0F}\u{200D}🔥', anyAnswer],
  ['that is missing', undefined, anyAnswer],
])('an emoji %s gets its replies', (_, emoji, replies) => {
  expect(getEmojiReply({ quickMessageKey: EMOJI, emoji })).toEqual(replies);
  // The instance has to agree with the plain function.
  expect(new QuickMessages().get({ quickMessageKey: EMOJI, emoji }).replies).toEqual(replies);
});

test('pickers show the messages of a category in the order of their keys', () => {
  const keys = QuickMessages.getCategoryKeys(QuickMessageCategory.COORDINATE);
  expect(keys.slice(-6)).toEqual([
    'lets_play_again_soon',
    'lets_start_a_group',
    'play_another',
    'ready',
    'rematch',
    'want_to_join_us',
  ]);
  // The set drops duplicates, so this counts different keys, while the next line counts entries.
  expect(new Set(QuickMessages.messageKeys).size).toBe(24);
  expect(QuickMessages.replyKeys).toHaveLength(20);
});

test('what players send is looked up among the catalogue’s own keys', () => {
  // 'GG' is a member's name, 'constructor' is inherited by every object, and 'join' belongs to the
  // actions.
  expect(['gg', 'GG', 'constructor', 'join', 3].filter(isQuickMessageKey)).toEqual(['gg']);
  expect(['gg', 'join', 'toString'].filter(isQuickMessageAction)).toEqual(['join']);
});

describe('the fifth message within ten seconds', () => {
  const send = (seconds: number[]) => {
    // A new Tolva for each call, so no events are left from another test.
    const cooldown = new Tolva().get(quickMessagesCooldown);
    const accepted = seconds.map((second) => {
      jest.setSystemTime(second * 1000);
      return cooldown.trackEvent();
    });
    return { cooldown, accepted };
  };
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('is accepted, and nothing more for half a minute', () => {
    // The fifth comes 9.9 s after the first and is still accepted itself; it only closes the door
    // behind it.
    const { cooldown, accepted } = send([0, 1, 2, 3, 9.9]);
    expect(accepted).toEqual([true, true, true, true, true]);
    expect(cooldown.isActive()).toBe(true);
    expect(cooldown.trackEvent()).toBe(false);
    jest.advanceTimersByTime(30_000);
    expect(cooldown.isActive()).toBe(false);
  });

  test('is no longer within them when the first is ten seconds old', () => {
    // At 10 s the event from 0 no longer counts, which leaves four: 1, 2, 3 and 10.
    const { cooldown } = send([0, 1, 2, 3, 10]);
    expect(cooldown.isActive()).toBe(false);
    // At 10.5 s the event from 1 is 9.5 s old, so 1, 2, 3, 10 and 10.5 make five.
    jest.setSystemTime(10_500);
    cooldown.trackEvent();
    expect(cooldown.isActive()).toBe(true);
  });
});
