/*
 * Draws one recommended player as a card that opens the player's sheet when pressed. The relation
 * to the user, read once in the card and handed down, picks the controls: a stranger gets mutual
 * friends, an add button and a dismiss button, and a player already asked gets a confirmation and
 * a cancel button. The list supplies the layout, the same for all its cards, and the telemetry
 * details, which go along with the sheet, the dismissal and the friend requests.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import Animated, { FadeIn, FadeOut, LinearTransition } from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { useOrvelPlayerCommonInfo, usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { getFontScale } from '#/platform/fontScale';
import { useShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import { getBackgroundBlurUri } from '#/players/identity/defaultAvatar';
import {
  getMutualFriendsText,
  MUTUAL_FRIENDS_AVATAR_SIZE,
  MutualFriendsAvatars,
} from '#/players/rows/mutualFriends';
import { PersonaDetailsRow } from '#/players/rows/personaRows';
import { useMutualFriends } from '#/social/mutualFriends';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { type FriendReco, getFriendRecoInviteTags } from '#/social/recommendations/FriendReco';
import { friendRecommendationsFragmentStore } from '#/social/recommendations/friendRecommendations';
import { getSharedEntitlementsTelemetryContext } from '#/social/recommendations/InviteContext';
import { getOrvelAddFriendControl } from '#/social/requests/addFriend';
import { getFriendRequestAction } from '#/social/requests/friendRequestAction';
import { useTolva, useTolvaGetItem } from '#/state';
import { type TelemetryMessage, triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Pressable } from '#/ui/controls/Pressable';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { VStack } from '#/ui/primitives/Stack';
import { Text, textLineHeights } from '#/ui/primitives/Text';
import { ImageBackgroundBlur } from '#/ui/rows/ImageBackgroundBlur';
import { MobileDynamicTestId, TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';

/**
 * The two relations for which the card has controls. With any other, or while the relation is
 * undefined, it shows only the player.
 */
const { NotFriend, FriendRequestSent } = PlayerStateActionType;

/** How much room there is. */
export interface CardLayout {
  /** The card takes the whole row. */
  isWide: boolean;
  /**
   * Whether the add and cancel buttons show an icon beside their label. The list sets it for wide
   * cards, and for narrow ones only if the longer of the two labels fits on one line together with
   * an icon.
   */
  hasIcons: boolean;
}

interface FriendRecommendationCardProps {
  reco: FriendReco;
  layout: CardLayout;
  /**
   * Holds the page and the card's place in the list, counted from 1. The sheet and the dismissal
   * use all of it, the friend request buttons only its index.
   */
  telemetryInfo: TelemetryMessage;
}

/** A player whom the user may know. */
export const FriendRecommendationCard = observer(function FriendRecommendationCard({
  reco,
  layout,
  telemetryInfo,
}: FriendRecommendationCardProps) {
  const { tovakPlayerId } = reco;
  const tolva = useTolva();
  const { styles } = useThemeStyles(themedStyles);
  // One value serves the dismiss button here and the actions below, so after a request is sent
  // both change in the same render.
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  // The details row describes the persona that the player used last. Until that is known it falls
  // back to the recommended id itself.
  const lastPersonaId = useOrvelPlayerCommonInfo(tovakPlayerId)?.mostRecentlyLoggedInTovakPlayerId;
  const { data: player } = usePlayerInfo(tovakPlayerId);
  const showCard = useShowPlayerInfoSheet(tovakPlayerId, undefined, telemetryInfo, { isFriendReco: true });
  // Has to stay below the hooks, which must run in every render. The animated view mounts only
  // once the player's info is there, so the fade plays with the content and not on an empty card.
  if (!player) return null;

  // Reports the dismissal and then asks the store for it, without waiting for the outcome. The
  // card keeps no hidden state of its own: it fades out when the list no longer contains the
  // recommendation, and the cards after it slide into place.
  const dismiss = () => {
    // telemetryInfo is spread first so that the msg_id, option and context given here win over
    // fields of the same name.
    triggerTelemetryMessageWithContext(tolva, tovakPlayerId, undefined, {
      ...telemetryInfo,
      msg_id: TelemetryDestination.FriendRecommendations,
      option: TelemetryOption.Dismiss,
      context: getSharedEntitlementsTelemetryContext(reco),
    });
    void tolva.get(friendRecommendationsFragmentStore).dismissFriendRecommendation(tovakPlayerId);
  };
  return (
    <Animated.View
      entering={FadeIn}
      exiting={FadeOut}
      layout={LinearTransition}
      style={[styles.cell, layout.isWide && styles.wideCell]}
    >
      <Pressable
        holdsButtons
        activeOpacity={0.6}
        testID={MobileDynamicTestId.friendRecommendationRow(tovakPlayerId)}
        onPress={showCard}
        style={styles.card}
      >
        <ImageBackgroundBlur
          asset={getBackgroundBlurUri(player.avatarUrls?.medium)}
          height={1.5 * AvatarSize.Regular}
          blurRadius={5}
          positionStyle={styles.background}
          styleOptions={{
            backgroundColor: CoreColor.ModalBackground,
            fadeSpreadDistance: DimensionSpace.Small,
          }}
        />
        <Avatar tovakPlayerId={tovakPlayerId} size={AvatarSize.Regular} />
        <VStack center gap={DimensionSpace.None} style={styles.names}>
          <Text bold center size={TextSize.Size2} numberOfLines={1}>
            {player.displayName}
          </Text>
          <PersonaDetailsRow tovakPlayerId={lastPersonaId ?? tovakPlayerId} />
        </VStack>
        <RecommendationActions
          reco={reco}
          layout={layout}
          telemetryInfo={telemetryInfo}
          relation={relation}
        />
        {relation === NotFriend && (
          <Button
            variant={ButtonVariant.Ghost}
            size={ButtonSize.Medium}
            icon={Icons.X}
            accessibilityLabel={__('TOVAK-MOBILE_FRIEND-RECO_CTA_DISMISS_A11Y_LABEL')}
            testID={TestIdButtons.dismissFriendReco}
            style={styles.dismiss}
            onPress={dismiss}
          />
        )}
      </Pressable>
    </Animated.View>
  );
});

/**
 * Adds the relation to the card's own props. It is optional because the state may have no entry
 * for the player yet.
 */
interface RecommendationActionsProps extends FriendRecommendationCardProps {
  relation?: PlayerStateActionType;
}

/**
 * Renders the middle block and one button at most. The block stays mounted whatever the relation
 * and keeps its minimum height, so that when a request is sent the cancel button appears where the
 * add button was. The relation comes in as a prop, so this component needs no subscription to the
 * player state.
 */
function RecommendationActions({ reco, layout, telemetryInfo, relation }: RecommendationActionsProps) {
  const tolva = useTolva();
  const { Invites } = useTovakBindings();
  const { styles } = useThemeStyles(themedStyles);
  const { tovakPlayerId } = reco;
  // Shared by the add and the cancel handler, so that a request and its withdrawal are reported
  // with the same destination, context and place in the list.
  const origin = {
    destinationName: TelemetryDestination.FriendRecommendations,
    context: getSharedEntitlementsTelemetryContext(reco),
    index: telemetryInfo.index,
  };
  return (
    <>
      <VStack center gap={DimensionSpace.Micro} style={styles.info}>
        {relation === NotFriend && <MutualFriends tovakPlayerId={tovakPlayerId} />}
        {relation === FriendRequestSent && (
          <>
            <Icon name={Icons.CheckCircle} size={IconSize.Large} strokeWidth={1} color={CoreColor.Green500} />
            <Text center size={TextSize.Size3} color={CoreColor.Green500} style={styles.asked}>
              {__('TOVAK-MOBILE_FRIEND-REQUESTS_SEARCH_ALREADY-SENT')}
            </Text>
          </>
        )}
      </VStack>
      {relation === NotFriend && (
        <Button
          size={ButtonSize.Medium}
          icon={layout.hasIcons ? Icons.AddFriends : undefined}
          label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ADD-FRIEND')}
          labelLines={2}
          testID={TestIdButtons.addFriendCTA}
          style={styles.button}
          onPress={getOrvelAddFriendControl(
            tolva,
            Invites,
            tovakPlayerId,
            origin,
            getFriendRecoInviteTags(reco),
          )}
        />
      )}
      {relation === FriendRequestSent && (
        <Button
          variant={ButtonVariant.Secondary}
          size={ButtonSize.Medium}
          icon={layout.hasIcons ? Icons.XCircle : undefined}
          label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL-REQUEST')}
          labelLines={2}
          testID={TestIdButtons.cancelRequestCTA}
          style={styles.button}
          onPress={getFriendRequestAction(tolva, Invites, 'CancelSentFriendInvite', tovakPlayerId, origin)}
        />
      )}
    </>
  );
}

/**
 * A component of its own so that its query runs only for strangers: the parent mounts it for no
 * other relation. It renders nothing while the data is loading or when there are no mutual
 * friends, and the minimum height of the block around it keeps the button in place meanwhile.
 */
const MutualFriends = observer(function MutualFriends({ tovakPlayerId }: { tovakPlayerId: string }) {
  const { data } = useMutualFriends(tovakPlayerId);
  if (!data?.length) return null;
  return (
    <>
      <MutualFriendsAvatars mutualFriendsList={data} />
      <Text center size={TextSize.Size3} color={CoreColor.TextIconShade} numberOfLines={2}>
        {getMutualFriendsText(data.length)}
      </Text>
    </>
  );
});

/**
 * Two cells of 50% fill a row; their padding makes the gaps, and the list's negative margin of the
 * same size cancels it at the outer edges. The blurred background reaches past the card on three
 * sides and the card clips it, so its soft borders do not show. Minimum heights scale only their
 * text with the font: for avatars of 24, a gap of 4, a line of 16 and a font scale of 1.5, the
 * info block reserves 24 + 4 + 24 = 52 points.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    cell: { width: '50%', padding: DimensionSpace.Smallest },
    wideCell: { width: '100%' },
    card: {
      flex: 1,
      alignItems: 'center',
      gap: DimensionSpace.Small,
      padding: DimensionSpace.Small,
      overflow: 'hidden',
      borderWidth: 1,
      borderRadius: DimensionSpace.Smaller,
      borderColor: coreColors[CoreColor.TransparentLight100],
      backgroundColor: coreColors[CoreColor.ModalBackground],
    },
    background: {
      top: -DimensionSpace.Smaller,
      start: -DimensionSpace.Smaller,
      end: -DimensionSpace.Smaller,
    },
    names: {
      maxWidth: '100%',
      minHeight: (textLineHeights.Size2 + textLineHeights.Size3) * getFontScale(),
      justifyContent: 'flex-start',
    },
    // Holds the place of what has to load, so that no button moves under a finger.
    info: {
      alignSelf: 'stretch',
      flexGrow: 1,
      justifyContent: 'flex-start',
      minHeight: MUTUAL_FRIENDS_AVATAR_SIZE + DimensionSpace.Micro + textLineHeights.Size3 * getFontScale(),
    },
    // Breaks a phrase that is wider than the card.
    asked: { maxWidth: '100%' },
    button: { alignSelf: 'stretch' },
    dismiss: { position: 'absolute', top: 0, end: 0 },
  });
