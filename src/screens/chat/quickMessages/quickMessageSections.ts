/*
 * Defines which quick message categories there are to see, in what order, and with which icon,
 * title and messages. The sheet draws its sections and its bar from this list, and the scrolling
 * code takes the first entry for the top and the last for the bottom, so the order matters beyond
 * looks. Each category may appear only once, as it serves as a key.
 */
import { Icons } from '#/base/icons';
import type { TextKey } from '#/i18n/translate';
import { QuickMessages } from '#/rtm/stores/QuickMessages';
import { QuickMessageCategory, type QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';

export interface QuickMessageSection {
  category: QuickMessageCategory;
  icon: Icons;
  title: TextKey;
  messages: readonly QuickMessageKey[];
}

/**
 * The message keys are fetched once, when the module loads. The title remains a text key and is
 * translated where it is drawn.
 */
const section = (category: QuickMessageCategory, icon: Icons, title: TextKey): QuickMessageSection => ({
  category,
  icon,
  title,
  messages: QuickMessages.getCategoryKeys(category),
});

/** All quick messages, as the sheet lists them. */
export const quickMessageSections: readonly QuickMessageSection[] = [
  section(
    QuickMessageCategory.COORDINATE,
    Icons.Controller,
    'TOVAK-SOCIAL_QUICK-MESSAGES_CATEGORY_PLAY-TOGETHER',
  ),
  section(
    QuickMessageCategory.POSITIVE_PLAY,
    Icons.QMTrayPositive,
    'TOVAK-SOCIAL_QUICK-MESSAGES_CATEGORY_POSTIVE',
  ),
  section(QuickMessageCategory.GENERAL, Icons.QMTrayNeutral, 'TOVAK-SOCIAL_QUICK-MESSAGES_CATEGORY_NEUTRAL'),
  section(
    QuickMessageCategory.TRASH_TALK,
    Icons.QMTrayNegative,
    'TOVAK-SOCIAL_QUICK-MESSAGES_CATEGORY_NEGATIVE',
  ),
  section(QuickMessageCategory.REPLY, Icons.QMTrayAddFriends, 'TOVAK-SOCIAL_QUICK-MESSAGES_CATEGORY_REPLIES'),
];
