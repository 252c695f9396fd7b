/** The fixed messages. Their values travel; the chat screens translate them. */
export enum QuickMessageKey {
  LETS_PLAY = 'lets_play',
  CAN_I_JOIN_YOU = 'can_i_join_you',
  PLAY_ANOTHER = 'play_another',
  WANT_TO_JOIN_US = 'want_to_join_us',
  READY = 'ready',
  REMATCH = 'rematch',
  IM_OPEN_FOR_AN_INVITE = 'im_open_for_an_invite',
  LETS_START_A_GROUP = 'lets_start_a_group',
  BE_RIGHT_THERE = 'be_right_there',
  BE_RIGHT_BACK = 'be_right_back',
  IM_READY = 'im_ready',
  I_HAVE_TO_GO = 'i_have_to_go',
  LETS_PLAY_AGAIN_SOON = 'lets_play_again_soon',
  MY_MICS_OFF = 'my_mics_off',
  HEY_THERE = 'hey_there',
  ADD_ME = 'add_me',
  GG = 'gg',
  FUN_GAME = 'fun_game',
  NICE_ONE = 'nice_one',
  LETS_GO = 'lets_go',
  WELL_PLAYED = 'well_played',
  READY_TO_LOSE = 'ready_to_lose',
  TOO_EASY = 'too_easy',
  YOU_GOT_LUCKY = 'you_got_lucky',
  YEAH = 'yeah',
  BYE = 'bye',
  HI = 'hi',
  NEED_A_MINUTE = 'need_a_minute',
  ANOTHER_TIME = 'another_time',
  OKAY = 'okay',
  NO_PROBLEM = 'no_problem',
  SOUNDS_GOOD = 'sounds_good',
  TAKE_YOUR_TIME = 'take_your_time',
  THANKS = 'thanks',
  ALRIGHT = 'alright',
  YOURE_WELCOME = 'youre_welcome',
  /**
   * For text in the player's own words; the replies to it also serve as the general ones when an
   * emoji has none of its own.
   */
  FREEFORM = 'freeform',
  EMOJI = 'emoji',
  SURPRISE = 'surprise',
  JUST_BECAUSE = 'just_because',
  HAPPY_BIRTHDAY = 'happy_birthday',
  I_THOUGHT_YOU_MIGHT_LIKE_THIS = 'i_thought_you_might_like_this',
  JUST_A_LITTLE_THANK_YOU = 'just_a_little_thank_you',
  /**
   * Name and value differ here. The lookup goes by value, so 'generic' is a key and 'EMPTY' is
   * not.
   */
  EMPTY = 'generic',
}

/** What a reply can do instead of saying something. */
export enum QuickMessageAction {
  SEND_INVITE = 'send_invite',
  ADD_FRIEND = 'add_friend',
  JOIN = 'join',
}

export enum QuickMessageCategory {
  REPLY = 'reply',
  GIFT = 'gift',
  TRASH_TALK = 'trash_talk',
  POSITIVE_PLAY = 'positive_play',
  GENERAL = 'general',
  COORDINATE = 'coordinate',
}

/**
 * The type does not tie emoji to the EMOJI key, so a reader must expect an EMOJI message without
 * one.
 */
export interface QuickMessage {
  quickMessageKey: QuickMessageKey;
  /** Of an emoji reaction. */
  emoji?: string;
}

/**
 * A set holds just the values put into it. Asking the enum object with `in` would also find
 * inherited names such as 'toString'. The element type is unknown so that has() takes unchecked
 * input without a cast.
 */
export const QuickMessageActions: ReadonlySet<unknown> = new Set(Object.values(QuickMessageAction));
export const QuickMessageValues: ReadonlySet<unknown> = new Set(Object.values(QuickMessageKey));

/**
 * Compares exactly, with case: 'gg' passes, while 'GG' and 3 do not.
 */
export const isQuickMessageKey = (value: unknown): value is QuickMessageKey => QuickMessageValues.has(value);

/**
 * No value is in both enums, so a string passes at most one of the two checks: 'join' is an action
 * and not a key.
 */
export const isQuickMessageAction = (value: unknown): value is QuickMessageAction =>
  QuickMessageActions.has(value);
