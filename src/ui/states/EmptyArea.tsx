/*
 * Lays out a centred column for an empty list: info area, illustration over a glow, icon, title
 * and body, buttons, then children. Every part is optional and is left out when its prop is
 * missing, so callers combine them freely. The column itself has no gap; the distances come from
 * the margins of the parts, so a part that is left out takes its spacing with it.
 */
import type { ReactNode } from 'react';
import {
  Image,
  StyleSheet,
  View,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import friendChat from '#assets/empty/empty_friend_chat.png';
import nonFriendChat from '#assets/empty/empty_non_friend_chat.png';
import platformLogos from '#assets/empty/friend_platform_logos.png';
import friendRequests from '#assets/empty/friend_requests.png';
import glow from '#assets/empty/glow_effect.png';
import notifications from '#assets/empty/notifications.png';
import recentlyMet from '#assets/empty/rm_info.png';
import type { Icons } from '#/base/icons';
import { Button } from '../controls/Button';
import { ButtonVariant } from '../controls/buttonVocabulary';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Center } from '../primitives/Center';
import { Headline } from '../primitives/Headline';
import { ResponsiveImage } from '../primitives/ResponsiveImage';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TestIdImages } from '../testIds';
import { CoreColor } from '../theme/colors';
import { DimensionSpace, TextSize } from '../theme/scales';

/**
 * Callers choose an illustration by these keys, and the image and its proportions are looked up in
 * the table below.
 */
export enum EmptyImageAssetType {
  NonFriendChat = 'empty_non_friend_chat',
  FriendChat = 'empty_friend_chat',
  FriendRequests = 'friend_requests',
  FriendPlatformLogos = 'friend_platform_logos',
  Notifications = 'notifications',
  RecentlyMetInfo = 'rm_info',
}

/**
 * The Record type makes the compiler demand an entry for each enum member, so a new illustration
 * can't be added without its image and ratio. An entry is spread into ResponsiveImage as it is, so
 * its field names have to match that component's props. The ratios are written as fractions: 152 /
 * 83 is about 1.83.
 */
const illustrations: Readonly<
  Record<EmptyImageAssetType, { asset: ImageSourcePropType; aspectRatio: number }>
> = {
  [EmptyImageAssetType.NonFriendChat]: { asset: nonFriendChat, aspectRatio: 152 / 83 },
  [EmptyImageAssetType.FriendChat]: { asset: friendChat, aspectRatio: 152 / 83 },
  [EmptyImageAssetType.FriendRequests]: { asset: friendRequests, aspectRatio: 48 / 29 },
  [EmptyImageAssetType.FriendPlatformLogos]: { asset: platformLogos, aspectRatio: 65 / 24 },
  [EmptyImageAssetType.Notifications]: { asset: notifications, aspectRatio: 38 / 21 },
  [EmptyImageAssetType.RecentlyMetInfo]: { asset: recentlyMet, aspectRatio: 19 / 14 },
};

/**
 * Spread into a Button, so these names have to be those of the button's own props.
 */
interface EmptyAreaAction {
  label: string;
  onPress: () => void;
  testID?: string;
}

interface EmptyAreaProps {
  infoArea?: ReactNode;
  emptyImageAssetType?: EmptyImageAssetType;
  icon?: Icons;
  /**
   * An empty string counts as missing, for the body too: no text element is drawn for it.
   */
  title?: string;
  body?: string;
  /**
   * Stands above the secondary action when both are given. Either one alone is enough for the
   * button area to appear. Both handlers are called through a wrapper without arguments, so the
   * press event doesn't reach them.
   */
  primaryAction?: EmptyAreaAction;
  secondaryAction?: EmptyAreaAction;
  /**
   * Applied last, so it can override the bottom padding that an illustration brings along.
   */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** What stands where there is nothing to list. */
export function EmptyArea({
  infoArea,
  emptyImageAssetType,
  icon,
  title,
  body,
  primaryAction,
  secondaryAction,
  style,
  children,
}: EmptyAreaProps) {
  // The glow comes before the image, so it is painted behind it. Being absolutely positioned, it
  // adds nothing to the height of the illustration and may reach beyond it, while the centring of
  // its parent keeps it in the middle.
  return (
    <Center gap={DimensionSpace.None} style={[emptyImageAssetType && styles.withIllustration, style]}>
      {infoArea}
      {emptyImageAssetType && (
        <View style={styles.illustration}>
          <Image testID={TestIdImages.emptyGlow} source={glow} resizeMode="stretch" style={styles.glow} />
          <ResponsiveImage {...illustrations[emptyImageAssetType]} />
        </View>
      )}
      {icon && <Icon center name={icon} size={IconSize.Max} strokeWidth={1} style={styles.icon} />}
      <VStack gap={DimensionSpace.Smallest}>
        {title ? (
          <Headline center size={TextSize.Size4}>
            {title}
          </Headline>
        ) : null}
        {body ? (
          <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
            {body}
          </Text>
        ) : null}
      </VStack>
      {(primaryAction ?? secondaryAction) && (
        <VStack style={styles.actions}>
          {primaryAction && <Button {...primaryAction} onPress={() => primaryAction.onPress()} />}
          {secondaryAction && (
            <Button
              {...secondaryAction}
              variant={ButtonVariant.Secondary}
              onPress={() => secondaryAction.onPress()}
            />
          )}
        </VStack>
      )}
      {children}
    </Center>
  );
}

const styles = StyleSheet.create({
  withIllustration: { paddingBottom: DimensionSpace.MediumLarge },
  illustration: {
    width: '100%',
    maxWidth: 302,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: DimensionSpace.Large - DimensionSpace.MediumLarge,
  },
  glow: { position: 'absolute', width: 210, height: 210 },
  icon: { marginBottom: DimensionSpace.Large },
  actions: { width: '100%', marginTop: DimensionSpace.Medium },
});
