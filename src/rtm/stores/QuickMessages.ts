/*
 * Holds a fixed table that gives each quick message its categories and the replies offered to it,
 * and answers lookups from it. Replies are a ready list, except for emoji messages, whose list is
 * worked out from the emoji itself. The key lists for pickers are derived from the same table
 * once, when the module loads, so the constants must stay above the code that reads them. Nothing
 * changes afterwards, and instances hold no state.
 */
import { tolvaSingleton } from '#/state';
import {
  QuickMessageAction as Action,
  QuickMessageCategory as Category,
  type QuickMessage,
  QuickMessageKey as Key,
} from './quickMessageVocabulary';

/**
 * Texts and actions share one list because they are offered in one order, which is handed on as
 * written here: nothing sorts or shortens it.
 */
type Replies = readonly (Key | Action)[];

/**
 * The function form is for messages whose key alone doesn't settle the replies; the EMOJI entry is
 * the one that uses it.
 */
interface CatalogueEntry {
  readonly categories: ReadonlySet<Category>;
  /** What a receiver may answer, the likeliest first. */
  readonly replies: Replies | ((message: QuickMessage) => Replies);
}

const entry = (categories: Category[], replies: CatalogueEntry['replies']): CatalogueEntry => ({
  categories: new Set(categories),
  replies,
});

/**
 * Used for free text and for emojis without a list of their own. Callers get this very array, not
 * a copy, so it must not be sorted or changed in place.
 */
const defaultReplies = [
  Key.SOUNDS_GOOD,
  Key.LETS_PLAY,
  Key.BE_RIGHT_THERE,
  Key.ANOTHER_TIME,
  Key.THANKS,
  Key.HEY_THERE,
];

/**
 * Keys must be written without variation selector or skin tone, since getEmojiReply strips both
 * before the lookup and a key that had one would never match. The order of the entries is also the
 * order of QuickMessages.emojis.
 */
const emojiReplies: ReadonlyMap<string, Replies> = new Map<string, Replies>([
  ['🔥', [Key.THANKS, Key.GG, Key.WELL_PLAYED]],
  ['😂', [Key.YEAH, Key.YOURE_WELCOME, Key.LETS_PLAY]],
  ['😄', [Key.HI, Key.HEY_THERE, Key.LETS_PLAY]],
  ['🎉', [Key.LETS_GO, Key.GG, Key.WELL_PLAYED]],
  ['❤', [Key.THANKS, Key.LETS_PLAY, Key.GG]],
  ['🏆', [Key.LETS_GO, Key.GG, Key.WELL_PLAYED]],
  ['🧂', [Key.REMATCH, Key.YOU_GOT_LUCKY, Key.TAKE_YOUR_TIME]],
  ['😭', [Key.TAKE_YOUR_TIME, Key.REMATCH, Key.OKAY]],
  ['😎', [Key.HEY_THERE, Key.LETS_PLAY, Key.GG]],
  ['👥', [Key.IM_READY, Key.WANT_TO_JOIN_US, Key.ANOTHER_TIME]],
  ['🎧', [Key.OKAY, Key.WANT_TO_JOIN_US, Key.SOUNDS_GOOD]],
  ['🔇', [Key.OKAY, Key.NO_PROBLEM, Key.ANOTHER_TIME]],
  ['👋', [Key.HI, Key.HEY_THERE, Key.LETS_PLAY]],
  ['👍', [Key.OKAY, Key.LETS_PLAY, Key.SOUNDS_GOOD]],
  ['🙏', [Key.GG, Key.YOURE_WELCOME, Key.NO_PROBLEM]],
  ['👏', [Key.GG, Key.WELL_PLAYED, Key.FUN_GAME]],
  ['💪', [Key.GG, Key.WELL_PLAYED, Key.FUN_GAME]],
]);

/** One emoji comes in several forms: with variation selectors, and in five skin tones. */
const EMOJI_VARIANTS = /[\u{FE0E}\u{FE0F}\u{1F3FB}-\u{1F3FF}]/gu;

/**
 * A waving hand in a medium skin tone loses its tone, matches 👋 and gives HI, HEY_THERE,
 * LETS_PLAY. A message without an emoji, or with one that isn't in the map, gets the default
 * replies.
 */
export function getEmojiReply({ emoji = '' }: QuickMessage): Replies {
  return emojiReplies.get(emoji.replace(EMOJI_VARIANTS, '')) ?? defaultReplies;
}

/**
 * One array shared by several entries below: a change here changes the replies to all of them.
 */
const repliesToCallToPlay = [
  Action.SEND_INVITE,
  Key.YEAH,
  Key.NEED_A_MINUTE,
  Key.ANOTHER_TIME,
  Key.ALRIGHT,
  Key.LETS_GO,
];

/**
 * The Record type makes the compiler demand an entry for each Key, so a new key can't be left out.
 * An entry with no categories, such as FREEFORM, can still be answered but is in none of the
 * category lists. The order of entries has no effect on pickers, as getCategoryKeys sorts.
 */
const messages: Readonly<Record<Key, CatalogueEntry>> = {
  [Key.LETS_PLAY]: entry([Category.COORDINATE], repliesToCallToPlay),
  [Key.CAN_I_JOIN_YOU]: entry([Category.COORDINATE], repliesToCallToPlay),
  [Key.PLAY_ANOTHER]: entry([Category.COORDINATE], repliesToCallToPlay),
  [Key.WANT_TO_JOIN_US]: entry(
    [Category.COORDINATE],
    [Action.JOIN, Key.YEAH, Key.NEED_A_MINUTE, Key.ANOTHER_TIME, Key.ALRIGHT, Key.LETS_GO],
  ),
  [Key.READY]: entry(
    [Category.COORDINATE],
    [Action.SEND_INVITE, Key.YEAH, Key.NEED_A_MINUTE, Key.ANOTHER_TIME, Key.ALRIGHT, Key.IM_READY],
  ),
  [Key.REMATCH]: entry([Category.COORDINATE, Category.REPLY], repliesToCallToPlay),
  [Key.IM_OPEN_FOR_AN_INVITE]: entry([Category.COORDINATE], repliesToCallToPlay),
  [Key.LETS_START_A_GROUP]: entry([Category.COORDINATE], repliesToCallToPlay),
  [Key.BE_RIGHT_THERE]: entry(
    [Category.COORDINATE, Category.REPLY],
    [Key.OKAY, Key.ALRIGHT, Key.SOUNDS_GOOD],
  ),
  [Key.BE_RIGHT_BACK]: entry([Category.COORDINATE], [Key.OKAY, Key.ALRIGHT, Key.SOUNDS_GOOD]),
  [Key.IM_READY]: entry(
    [Category.COORDINATE, Category.REPLY],
    [Action.SEND_INVITE, Key.ALRIGHT, Key.ANOTHER_TIME],
  ),
  [Key.I_HAVE_TO_GO]: entry([Category.COORDINATE], [Key.BYE, Key.NO_PROBLEM, Key.GG]),
  [Key.LETS_PLAY_AGAIN_SOON]: entry([Category.COORDINATE], [Key.OKAY, Key.SOUNDS_GOOD, Key.BYE]),
  [Key.MY_MICS_OFF]: entry([Category.GENERAL], [Key.OKAY, Key.NO_PROBLEM, Key.ALRIGHT]),
  [Key.HEY_THERE]: entry([Category.REPLY], [Key.HEY_THERE, Key.HI, Key.LETS_PLAY]),
  [Key.ADD_ME]: entry([Category.GENERAL], [Action.ADD_FRIEND, Key.OKAY, Key.ALRIGHT]),
  [Key.GG]: entry(
    [Category.POSITIVE_PLAY, Category.REPLY, Category.GIFT],
    [Action.ADD_FRIEND, Key.GG, Key.FUN_GAME, Key.REMATCH, Key.ALRIGHT, Key.WELL_PLAYED],
  ),
  [Key.FUN_GAME]: entry(
    [Category.POSITIVE_PLAY, Category.REPLY],
    [Action.ADD_FRIEND, Key.GG, Key.WELL_PLAYED, Key.REMATCH, Key.ALRIGHT, Key.LETS_GO],
  ),
  [Key.NICE_ONE]: entry(
    [Category.POSITIVE_PLAY],
    [Action.ADD_FRIEND, Key.GG, Key.THANKS, Key.REMATCH, Key.ALRIGHT, Key.WELL_PLAYED],
  ),
  [Key.LETS_GO]: entry(
    [Category.POSITIVE_PLAY, Category.REPLY],
    [Action.ADD_FRIEND, Key.GG, Key.WELL_PLAYED, Key.REMATCH, Key.ALRIGHT, Key.FUN_GAME],
  ),
  [Key.WELL_PLAYED]: entry(
    [Category.POSITIVE_PLAY, Category.REPLY],
    [Action.ADD_FRIEND, Key.GG, Key.THANKS, Key.REMATCH, Key.ALRIGHT, Key.LETS_GO],
  ),
  [Key.READY_TO_LOSE]: entry([Category.TRASH_TALK], [Key.LETS_GO, Key.ANOTHER_TIME, Key.REMATCH]),
  [Key.TOO_EASY]: entry([Category.TRASH_TALK], [Key.GG, Key.WELL_PLAYED, Key.REMATCH]),
  [Key.YOU_GOT_LUCKY]: entry([Category.TRASH_TALK], [Key.GG, Key.WELL_PLAYED, Key.REMATCH]),
  [Key.YEAH]: entry([Category.REPLY], [Action.SEND_INVITE, Key.ALRIGHT, Key.LETS_GO]),
  [Key.BYE]: entry([Category.REPLY], [Key.GG, Key.BYE, Key.LETS_PLAY_AGAIN_SOON]),
  [Key.HI]: entry([Category.REPLY, Category.GENERAL], [Key.HEY_THERE, Key.HI, Key.LETS_PLAY]),
  [Key.NEED_A_MINUTE]: entry([Category.REPLY], [Key.ALRIGHT, Key.SOUNDS_GOOD]),
  [Key.ANOTHER_TIME]: entry([Category.REPLY], [Key.ALRIGHT, Key.SOUNDS_GOOD]),
  [Key.OKAY]: entry([Category.REPLY], [Key.ALRIGHT, Key.IM_READY]),
  [Key.NO_PROBLEM]: entry([Category.REPLY], [Key.ALRIGHT, Key.OKAY]),
  [Key.SOUNDS_GOOD]: entry([Category.REPLY], [Key.ALRIGHT, Key.HEY_THERE]),
  [Key.TAKE_YOUR_TIME]: entry([Category.REPLY], [Key.ALRIGHT, Key.IM_READY]),
  [Key.THANKS]: entry([Category.REPLY], [Key.YOURE_WELCOME, Key.ALRIGHT]),
  [Key.ALRIGHT]: entry([Category.REPLY], [Key.LETS_GO, Key.ALRIGHT]),
  [Key.YOURE_WELCOME]: entry([Category.REPLY], [Key.ALRIGHT, Key.GG]),
  [Key.FREEFORM]: entry([], defaultReplies),
  [Key.EMOJI]: entry([], getEmojiReply),
  [Key.SURPRISE]: entry([Category.GIFT], [Key.JUST_BECAUSE]),
  [Key.JUST_BECAUSE]: entry([Category.GIFT], [Key.JUST_A_LITTLE_THANK_YOU]),
  [Key.HAPPY_BIRTHDAY]: entry([Category.GIFT], [Key.THANKS]),
  [Key.I_THOUGHT_YOU_MIGHT_LIKE_THIS]: entry([Category.GIFT], [Key.JUST_A_LITTLE_THANK_YOU]),
  [Key.JUST_A_LITTLE_THANK_YOU]: entry([Category.GIFT], [Key.JUST_A_LITTLE_THANK_YOU]),
  [Key.EMPTY]: entry([Category.GIFT], [Key.THANKS]),
};

const allKeys = Object.values(Key);

/**
 * Sorted by the text of the key, not by its place in the table. filter has already made a new
 * array, so sorting in place leaves allKeys as it was.
 */
const getCategoryKeys = (category: Category): Key[] =>
  allKeys.filter((key) => messages[key].categories.has(category)).sort();

/**
 * The key must be in the table: for any other value the destructuring throws.
 */
function getMessageReplies(message: QuickMessage): Replies {
  const { replies } = messages[message.quickMessageKey];
  return typeof replies === 'function' ? replies(message) : replies;
}

/** The fixed messages with the groups in which pickers show them and the answers that a receiver is offered. */
export class QuickMessages {
  static readonly messages = messages;
  static readonly getMessageReplies = getMessageReplies;
  static readonly getCategoryKeys = getCategoryKeys;
  /**
   * Overlaps with messageKeys: REMATCH, for one, is in both COORDINATE and REPLY.
   */
  static readonly replyKeys = getCategoryKeys(Category.REPLY);
  /**
   * Categories come in this order, with the keys sorted inside each one. No key has two of these
   * four categories, so none is listed twice; giving a key a second one would repeat it here. Keys
   * that are only in REPLY or GIFT are left out.
   */
  static readonly messageKeys = [
    Category.COORDINATE,
    Category.GENERAL,
    Category.POSITIVE_PLAY,
    Category.TRASH_TALK,
  ].flatMap(getCategoryKeys);
  static readonly emojis = [...emojiReplies.keys()];

  /**
   * For an emoji message the categories are an empty set, while the replies still depend on its
   * emoji.
   */
  get(message: QuickMessage): { key: Key; categories: ReadonlySet<Category>; replies: Replies } {
    const key = message.quickMessageKey;
    return { key, categories: messages[key].categories, replies: getMessageReplies(message) };
  }
}

/**
 * Only the second element, the hook, is exported; the first is skipped, so other modules can't get
 * at the singleton by it.
 */
export const [, useQuickMessages] = tolvaSingleton({
  debugName: 'quickMessages',
  create: () => new QuickMessages(),
});
