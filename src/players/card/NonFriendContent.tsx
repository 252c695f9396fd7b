/*
 * Draws the part of the card meant for players who aren't friends: mutual friends, the invite
 * button, ways to write to them, and the reasons for getting in touch. What is offered depends on
 * two things: how the card was opened, given by the two flags, and the live relation to the
 * player. Once an invite changes that relation, the buttons for a recommendation give way to a
 * plain quick message.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { globalNavigateToChat } from '#/overlays/navigateToChat';
import { useSheet } from '#/overlays/sheetQueue';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { getFriendRecoInviteTags } from '#/social/recommendations/FriendReco';
import {
  friendRecommendationsFragmentStore,
  useFriendReco,
} from '#/social/recommendations/friendRecommendations';
import { getSharedEntitlementsTelemetryContext } from '#/social/recommendations/InviteContext';
import { useInviteContext } from '#/social/recommendations/inviteContexts';
import { useTolva, useTolvaGetItem } from '#/state';
import { type TelemetryMessage, triggerTelemetryMessageWithContext } from '#/telemetry/messages';
import { TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { TestIdButtons } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { RecentlyMetInBox } from '../games/RecentlyMetInBox';
import { MutualFriendsRowLink } from '../rows/mutualFriends';
import { FriendRecoContent } from './FriendRecoContent';
import { PlayerRowCta } from './PlayerRowCta';

/**
 * Both flags are false when left out, which gives the card without its recommendation and
 * recently-met parts.
 */
interface NonFriendContentProps {
  tovakPlayerId: string;
  telemetryInfo: TelemetryMessage;
  isRecentlyMet?: boolean;
  /** The card was opened from a recommendation. */
  isFriendReco?: boolean;
}

/** What links the user to a player who isn't a friend, and the way to become one. */
export const NonFriendContent = observer(function NonFriendContent({
  tovakPlayerId,
  telemetryInfo,
  isRecentlyMet = false,
  isFriendReco = false,
}: NonFriendContentProps) {
  const tolva = useTolva();
  const sheet = useSheet();
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  // Both sources are read in every render, as hooks can't depend on a condition; the choice
  // between them comes after.
  const reco = useFriendReco(tovakPlayerId);
  const inviteContext = useInviteContext(tovakPlayerId);
  // A card opened from a recommendation relies on that alone: if the recommendation goes, the
  // reasons go as well, without falling back to the invite context.
  const reasons = isFriendReco ? reco : inviteContext;
  // True for the one relation NotFriend. Any other value, such as one that follows a sent invite,
  // counts as no stranger.
  const isStranger = relation === PlayerStateActionType.NotFriend;
  // Built from the recommendation even when the card was opened some other way, and used for the
  // invite button as well as for the reports below.
  const context = getSharedEntitlementsTelemetryContext(reco);

  // Option and context come last and so replace those of the card's telemetry.
  const report = (option: TelemetryOption) =>
    triggerTelemetryMessageWithContext(tolva, tovakPlayerId, undefined, {
      ...telemetryInfo,
      option,
      context,
    });
  // Reports first, closes the card at once and lets the dismissal run on, so the user doesn't wait
  // for an answer.
  const dismiss = () => {
    report(TelemetryOption.Remove);
    sheet.closeAllSheets();
    void tolva.get(friendRecommendationsFragmentStore).dismissFriendRecommendation(tovakPlayerId);
  };
  const openChat = () => globalNavigateToChat(tolva, tovakPlayerId);
  // Dismissing needs a recommendation that still exists and a player who is still a stranger. The
  // labelled quick message below is for a recently met player, or for one with reasons who is no
  // longer a stranger. A recommended stranger thus has the pair of buttons, and after the relation
  // changes the labelled button instead.
  return (
    <>
      <MutualFriendsRowLink tovakPlayerId={tovakPlayerId} />
      <VStack gap={DimensionSpace.Medium} style={styles.content}>
        <PlayerRowCta
          secondaryAction
          tovakPlayerId={tovakPlayerId}
          inviteTags={isFriendReco && reco ? getFriendRecoInviteTags(reco) : undefined}
          telemetryDestination={telemetryInfo.destination_name ?? TelemetryDestination.PlayerDetailsCard}
          telemetryMsgId={
            isRecentlyMet
              ? TelemetryDestination.PlayerDetailsCardRecentlyMet
              : TelemetryDestination.PlayerDetailsCard
          }
          telemetryContext={context}
          telemetryIndex={telemetryInfo.index}
        />
        {isFriendReco && reco && isStranger && (
          <HStack>
            <Button
              variant={ButtonVariant.Secondary}
              icon={Icons.X}
              label={__('TOVAK-MOBILE_FRIEND-RECO_ACTIONSHEET_CTA_REMOVE')}
              testID={TestIdButtons.dismissFriendReco}
              style={styles.fill}
              onPress={dismiss}
            />
            <Button
              variant={ButtonVariant.Secondary}
              icon={Icons.QM}
              accessibilityLabel={__('TOVAK-MOBILE_PLAYER-ACTIONS_CTA_QUICK-MESSAGE_A11Y_LABEL')}
              testID={TestIdButtons.qm}
              onPress={() => {
                // Reported here because openChat passes no telemetry along.
                report(TelemetryOption.QuickMessage);
                openChat();
              }}
            />
          </HStack>
        )}
        {(isRecentlyMet || (reasons && !isStranger)) && (
          <Button
            variant={ButtonVariant.Secondary}
            icon={Icons.QM}
            label={__('TOVAK-MOBILE_CHAT_QUICK-MESSAGE')}
            testID={TestIdButtons.qm}
            onPress={openChat}
          />
        )}
        {reasons && <FriendRecoContent context={reasons} />}
        {isRecentlyMet && <RecentlyMetInBox tovakPlayerId={tovakPlayerId} />}
      </VStack>
    </>
  );
});

/**
 * The dismiss button fills the row, leaving the icon button its own width.
 */
const styles = StyleSheet.create({
  content: { marginTop: DimensionSpace.Large },
  fill: { flex: 1 },
});
