/*
 * Lays out one notification row: avatar, a title with a link inside it, optional details, up to
 * two buttons and the time passed. It holds no state; what is shown and what a press does come
 * from the props, and a part that isn't given takes no room. The row, the link and the buttons
 * each have a press handler of their own. The time sits in a small component so that its hook runs
 * just when there is a time to show.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Icons } from '#/base/icons';
import { useTovakFromNow } from '#/i18n/fromNow';
import { ProductImageAsset } from '#/players/games/ProductImage';
import { InfoChip } from '#/ui/badges/InfoChip';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Pressable } from '#/ui/controls/Pressable';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

/**
 * Spread into Button before the fixed size and testID, so those win over anything else the object
 * may carry.
 */
interface NotificationButton {
  label: string;
  onPress: () => void;
}

interface NotificationsListItemProps {
  /** Without it the row takes no press. */
  onPress?: () => void;
  avatar?: ReactNode;
  /**
   * The three pieces are joined in one Text and wrap as one sentence, cut after five lines. No
   * space is put between them: "From " and "Ann" give "From Ann", but "From" and "Ann" give
   * "FromAnn".
   */
  title: {
    textBeforeLink?: string;
    link: string;
    textAfterLink?: string;
    /** Of the link. */
    onPress?: () => void;
  };
  /**
   * An empty string counts as none. The ternary turns it into null, where && would leave a bare
   * string outside any Text.
   */
  description?: string;
  infoChip?: { icon: Icons; label: string };
  /**
   * Either button may come without the other; their line is drawn when at least one is given.
   */
  primaryButton?: NotificationButton;
  secondaryButton?: NotificationButton;
  /** In milliseconds since the epoch; shown as the time since then. */
  timestamp?: number;
  /**
   * Checked as an object, so an image is drawn for any object given here, whatever its uri holds.
   */
  productImageUri?: { uri: string };
  /**
   * When false or left out, the row gets no background of its own.
   */
  isUnread?: boolean;
}

/** Something that happened, and what the user can do about it. */
export function NotificationsListItem({
  onPress,
  avatar,
  title,
  description,
  infoChip,
  primaryButton,
  secondaryButton,
  timestamp,
  productImageUri,
  isUnread,
}: NotificationsListItemProps) {
  const { coreColors } = useTheme().theme;
  // The timestamp is compared with undefined rather than tested for truth, so 0 still shows a
  // time.
  return (
    <Pressable
      holdsButtons
      activeOpacity={0.6}
      disabled={!onPress}
      onPress={onPress}
      style={isUnread && { backgroundColor: coreColors[CoreColor.UnreadBackgroundColor] }}
    >
      <HStack style={[styles.top, styles.row]}>
        {avatar}
        <VStack gap={DimensionSpace.Smaller} style={styles.column}>
          <HStack style={styles.top}>
            <VStack gap={DimensionSpace.Smaller} style={styles.column}>
              <Text size={TextSize.Size2} numberOfLines={5}>
                {title.textBeforeLink}
                <Text bold size={TextSize.Size2} onPress={title.onPress}>
                  {title.link}
                </Text>
                {title.textAfterLink}
              </Text>
              {description ? (
                <Text size={TextSize.Size2} color={CoreColor.TextIconShade} numberOfLines={5}>
                  {description}
                </Text>
              ) : null}
              {infoChip && <InfoChip {...infoChip} />}
            </VStack>
            {productImageUri && <ProductImageAsset productImageUri={productImageUri} />}
          </HStack>
          {(primaryButton ?? secondaryButton) && (
            <HStack wrap gap={DimensionSpace.Smaller}>
              {primaryButton && (
                <Button
                  {...primaryButton}
                  size={ButtonSize.Medium}
                  testID={TestIdButtons.gameInviteSendMessage}
                />
              )}
              {secondaryButton && (
                <Button
                  {...secondaryButton}
                  size={ButtonSize.Medium}
                  variant={ButtonVariant.Secondary}
                  testID={TestIdButtons.gameInviteReject}
                />
              )}
            </HStack>
          )}
          {timestamp !== undefined && <TimeSince time={timestamp} />}
        </VStack>
      </HStack>
    </Pressable>
  );
}

/**
 * A component of its own because a hook can't be called conditionally in the row, while leaving
 * out a whole component is allowed.
 */
const TimeSince = ({ time }: { time: number }) => (
  <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
    {useTovakFromNow(time)}
  </Text>
);

/**
 * The column style is used twice: the outer one takes the width the avatar leaves, the inner one
 * what the product image leaves. Long texts therefore wrap instead of pushing their neighbours
 * out.
 */
const styles = StyleSheet.create({
  row: { padding: DimensionSpace.Medium },
  top: { alignItems: 'flex-start' },
  column: { flex: 1 },
});
