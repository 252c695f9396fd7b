/*
 * Turns the content of a chat message into the string to display. A quick message gives its emoji
 * or the translated words of its key, found in a table that covers each key; other messages give
 * their free text, decoded and with real line breaks. Nothing here throws on malformed encoding:
 * such text comes back as it was.
 */
import { __, type TextKey } from '#/i18n/translate';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import type { MessageContent } from './TovakMessage';

/** What stands for a line break in chat texts. */
const LINE_BREAK = '(%!)';

/** All that percent-encoded text is made of. */
const ENCODED = /^[\w.~!*'()%-]+$/;

/** Free text may arrive percent-encoded. Text that only looks so, such as "100%" or a link, stays as it is. */
export function decode(text: string): string {
  // Encoded text has no spaces, slashes or colons, so one such character proves that the text is
  // plain: "50% of %C3%BC" is returned here untouched. The empty string fails the pattern as well.
  if (!ENCODED.test(text)) return text;
  try {
    // "100%25" becomes "100%", while words without a percent sign decode to themselves.
    return decodeURIComponent(text);
  } catch {
    // A percent sign without two hex digits after it makes decodeURIComponent throw. "100%" passes
    // the pattern above and ends here.
    return text;
  }
}

/**
 * Decoding comes before the line breaks are replaced, so that a marker which was itself encoded is
 * found too. A bare marker survives the decoding: in "one(%!)two" the percent sign has no hex
 * digits after it, decode returns the text as it is, and the marker then becomes a line break.
 */
export function getMessageText(message: MessageContent): string {
  const { messageType, freeFormMessage = '', emoji, quickMessageKey } = message;
  if (messageType !== MessageType.QUICK_MESSAGE) return decode(freeFormMessage).replaceAll(LINE_BREAK, '\n');
  // An empty emoji also falls back to the words of the key.
  return emoji || translateQuickMessage(quickMessageKey);
}

/**
 * Gives an empty string for a key that has no words of its own.
 */
export function translateQuickMessage(key: QuickMessageKey): string {
  const textKey = quickMessageTexts[key];
  return textKey ? __(textKey) : '';
}

/**
 * The Record type demands an entry for each key, so a new quick message doesn't compile until it
 * gets a text here or an explicit undefined.
 */
const quickMessageTexts: Readonly<Record<QuickMessageKey, TextKey | undefined>> = {
  [QuickMessageKey.LETS_PLAY]: 'TOVAK-COMMON_QUICK-MESSAGE_LETS-PLAY',
  [QuickMessageKey.CAN_I_JOIN_YOU]: 'TOVAK-COMMON_QUICK-MESSAGE_CAN-I-JOIN-YOU',
  [QuickMessageKey.PLAY_ANOTHER]: 'TOVAK-COMMON_QUICK-MESSAGE_PLAY-ANOTHER',
  [QuickMessageKey.WANT_TO_JOIN_US]: 'TOVAK-COMMON_QUICK-MESSAGE_WANT-TO-JOIN-US',
  [QuickMessageKey.READY]: 'TOVAK-COMMON_QUICK-MESSAGE_READY',
  [QuickMessageKey.REMATCH]: 'TOVAK-COMMON_QUICK-MESSAGE_REMATCH',
  [QuickMessageKey.IM_OPEN_FOR_AN_INVITE]: 'TOVAK-COMMON_QUICK-MESSAGE_IM-OPEN-FOR-AN-INVITE',
  [QuickMessageKey.LETS_START_A_GROUP]: 'TOVAK-COMMON_QUICK-MESSAGE_LETS-START-A-GROUP',
  [QuickMessageKey.BE_RIGHT_THERE]: 'TOVAK-COMMON_QUICK-MESSAGE_BE-RIGHT-THERE',
  [QuickMessageKey.BE_RIGHT_BACK]: 'TOVAK-COMMON_QUICK-MESSAGE_BE-RIGHT-BACK',
  [QuickMessageKey.IM_READY]: 'TOVAK-COMMON_QUICK-MESSAGE_IM-READY',
  [QuickMessageKey.I_HAVE_TO_GO]: 'TOVAK-COMMON_QUICK-MESSAGE_I-HAVE-TO-GO',
  [QuickMessageKey.LETS_PLAY_AGAIN_SOON]: 'TOVAK-COMMON_QUICK-MESSAGE_LETS-PLAY-AGAIN-SOON',
  [QuickMessageKey.MY_MICS_OFF]: 'TOVAK-COMMON_QUICK-MESSAGE_MY-MICS-OFF',
  [QuickMessageKey.HEY_THERE]: 'TOVAK-COMMON_QUICK-MESSAGE_HEY-THERE',
  [QuickMessageKey.ADD_ME]: 'TOVAK-COMMON_QUICK-MESSAGE_ADD-ME',
  [QuickMessageKey.GG]: 'TOVAK-COMMON_QUICK-MESSAGE_GG',
  [QuickMessageKey.FUN_GAME]: 'TOVAK-COMMON_QUICK-MESSAGE_FUN-GAME',
  [QuickMessageKey.NICE_ONE]: 'TOVAK-COMMON_QUICK-MESSAGE_NICE-ONE',
  [QuickMessageKey.LETS_GO]: 'TOVAK-COMMON_QUICK-MESSAGE_LETS-GO',
  [QuickMessageKey.WELL_PLAYED]: 'TOVAK-COMMON_QUICK-MESSAGE_WELL-PLAYED',
  [QuickMessageKey.READY_TO_LOSE]: 'TOVAK-COMMON_QUICK-MESSAGE_READY-TO-LOSE',
  [QuickMessageKey.TOO_EASY]: 'TOVAK-COMMON_QUICK-MESSAGE_TOO-EASY',
  [QuickMessageKey.YOU_GOT_LUCKY]: 'TOVAK-COMMON_QUICK-MESSAGE_YOU-GOT-LUCKY',
  [QuickMessageKey.YEAH]: 'TOVAK-COMMON_QUICK-MESSAGE_YEAH',
  [QuickMessageKey.BYE]: 'TOVAK-COMMON_QUICK-MESSAGE_BYE',
  [QuickMessageKey.HI]: 'TOVAK-COMMON_QUICK-MESSAGE_HI',
  [QuickMessageKey.NEED_A_MINUTE]: 'TOVAK-COMMON_QUICK-MESSAGE_NEED-A-MINUTE',
  [QuickMessageKey.ANOTHER_TIME]: 'TOVAK-COMMON_QUICK-MESSAGE_ANOTHER-TIME',
  [QuickMessageKey.OKAY]: 'TOVAK-COMMON_QUICK-MESSAGE_OKAY',
  [QuickMessageKey.NO_PROBLEM]: 'TOVAK-COMMON_QUICK-MESSAGE_NO-PROBLEM',
  [QuickMessageKey.SOUNDS_GOOD]: 'TOVAK-COMMON_QUICK-MESSAGE_SOUNDS-GOOD',
  [QuickMessageKey.TAKE_YOUR_TIME]: 'TOVAK-COMMON_QUICK-MESSAGE_TAKE-YOUR-TIME',
  [QuickMessageKey.THANKS]: 'TOVAK-COMMON_QUICK-MESSAGE_THANKS',
  [QuickMessageKey.ALRIGHT]: 'TOVAK-COMMON_QUICK-MESSAGE_ALRIGHT',
  [QuickMessageKey.YOURE_WELCOME]: 'TOVAK-COMMON_QUICK-MESSAGE_YOURE-WELCOME',
  [QuickMessageKey.SURPRISE]: 'TOVAK-SOCIAL_QUICK-MESSAGE_SURPRISE',
  [QuickMessageKey.JUST_BECAUSE]: 'TOVAK-SOCIAL_QUICK-MESSAGE_JUST-BECAUSE',
  [QuickMessageKey.HAPPY_BIRTHDAY]: 'TOVAK-SOCIAL_QUICK-MESSAGE_HAPPY-BIRTHDAY',
  [QuickMessageKey.I_THOUGHT_YOU_MIGHT_LIKE_THIS]: 'TOVAK-SOCIAL_QUICK-MESSAGE_I-THOUGHT-YOU-MIGHT-LIKE-THIS',
  [QuickMessageKey.JUST_A_LITTLE_THANK_YOU]: 'TOVAK-SOCIAL_QUICK-MESSAGE_JUST-A-LITTLE-THANK-YOU',
  [QuickMessageKey.EMPTY]: undefined,
  [QuickMessageKey.FREEFORM]: undefined,
  [QuickMessageKey.EMOJI]: undefined,
};
