/*
 * Reads the relation to a player from playerState and draws the buttons that fit it: unblock, add,
 * cancel, or accept and decline. The hooks run first, then an early return for relations that are
 * unknown or not allowed, then a switch picks the buttons. CtaButton and PlayerRowCtaFrame both
 * follow isMinimal, so the branches mostly describe the full look and leave the compact one to
 * them. The handlers are built during render and run on a press; nothing here changes the relation
 * directly, it is read again through the store.
 */
import { observer } from 'mobx-react-lite';
import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { __ } from '#/i18n/translate';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { getOrvelAddFriendControl } from '#/social/requests/addFriend';
import { friendRequestHasInviteContext } from '#/social/requests/FriendRequest';
import { type FriendRequestMethod, getFriendRequestAction } from '#/social/requests/friendRequestAction';
import { useReceivedFriendRequestFragmentStore } from '#/social/requests/friendRequests';
import { useTolva, useTolvaGetItem } from '#/state';
import type { TelemetryMessage } from '#/telemetry/messages';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ToolTip } from '#/ui/tooltips/ToolTip';
import { useBlockToggleControls } from '../actions/useBlockToggleControls';
import { useReportControl } from '../actions/useReportControl';

interface PlayerRowCtaProps {
  tovakPlayerId: string;
  /** Buttons alone, to fit a row; otherwise a titled frame holds them. */
  isMinimal?: boolean;
  /** Shows nothing for other relations than these. */
  overrideAllowedActions?: readonly PlayerStateActionType[];
  /** What a new friend request tells of where it comes from. */
  inviteTags?: Record<string, string>;
  /**
   * The destination, message id and context go with adding, cancelling, accepting and declining.
   * Unblocking and reporting take none of them.
   */
  telemetryDestination?: string;
  telemetryMsgId?: string;
  telemetryContext?: TelemetryMessage['context'];
  /**
   * Reaches the add and cancel actions alone; accepting and declining are sent without a position.
   */
  telemetryIndex?: TelemetryMessage['index'];
  /** Whether a blocked player can also be reported from here. */
  secondaryAction?: boolean;
}

/** The one thing that the user can do about a player who isn't a friend. */
export const PlayerRowCta = observer(function PlayerRowCta({
  tovakPlayerId,
  isMinimal = false,
  overrideAllowedActions,
  inviteTags,
  telemetryDestination = '',
  telemetryMsgId,
  telemetryContext,
  telemetryIndex,
  secondaryAction = false,
}: PlayerRowCtaProps) {
  const tolva = useTolva();
  const { Invites } = useTovakBindings();
  const relation = useTolvaGetItem(playerState, tovakPlayerId);
  const toggleBlock = useBlockToggleControls(tovakPlayerId);
  const report = useReportControl(tovakPlayerId);
  // Used for received requests alone, but a hook can't be called from inside the switch, so it
  // runs for each relation.
  const receivedSubtitle = useReceivedRequestSubtitle(tovakPlayerId);
  // The comparison with false matters: without a list, includes isn't called and the result is
  // undefined, which lets each relation through. A negation would hide the buttons in that case.
  // An empty list does the opposite and hides them for each relation.
  if (relation === undefined || overrideAllowedActions?.includes(relation) === false) return null;

  // Shared by all friend request actions below; originInList is the same with the position added.
  const origin = {
    destinationName: telemetryDestination,
    messageId: telemetryMsgId,
    context: telemetryContext,
  };
  const originInList = { ...origin, index: telemetryIndex };
  // Returns the handler for a press rather than sending an answer, so calling it during render is
  // right. Accept and decline differ in the method name alone.
  const answerRequest = (method: FriendRequestMethod) =>
    getFriendRequestAction(tolva, Invites, method, tovakPlayerId, origin);

  switch (relation) {
    // The buttons grow in the full look: unblocking alone fills the line, and with reporting
    // beside it the two share the spare width. In a row they get no such style and keep their own
    // width. The red title is part of the frame, so the compact look doesn't have it.
    case PlayerStateActionType.Blocked:
      return (
        <PlayerRowCtaFrame
          isMinimal={isMinimal}
          title={__('TOVAK-MOBILE_PLAYER_SEARCH_BLOCKED')}
          titleColor={CoreColor.RedPrimary}
        >
          <HStack wrap>
            <CtaButton
              isMinimal={isMinimal}
              variant={ButtonVariant.Secondary}
              icon={Icons.Block}
              label={__('TOVAK-MOBILE_PLAYER_ACTION_BLOCKED_UNBLOCK')}
              testID={TestIdButtons.unblockCTA}
              style={!isMinimal && styles.half}
              onPress={toggleBlock}
            />
            {secondaryAction && (
              <CtaButton
                isMinimal={isMinimal}
                variant={ButtonVariant.Secondary}
                icon={Icons.ReportPlayer}
                label={__('TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_REPORT')}
                testID={TestIdButtons.reportCTA}
                style={!isMinimal && styles.half}
                onPress={report}
              />
            )}
          </HStack>
        </PlayerRowCtaFrame>
      );
    // Has no frame in either look, so there is no title to go with the button. This is also the
    // one branch that uses inviteTags, since no other starts a request.
    case PlayerStateActionType.NotFriend:
      return (
        <CtaButton
          isMinimal={isMinimal}
          icon={Icons.AddFriends}
          label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ADD-FRIEND')}
          testID={TestIdButtons.addFriendCTA}
          onPress={getOrvelAddFriendControl(tolva, Invites, tovakPlayerId, originInList, inviteTags)}
        />
      );
    // The compact look takes a shorter label, because CtaButton gives it one line instead of two
    // and drops the icon.
    case PlayerStateActionType.FriendRequestSent:
      return (
        <PlayerRowCtaFrame isMinimal={isMinimal} title={__('TOVAK-MOBILE_PLAYER_SEARCH_PENDINGSENT')}>
          <CtaButton
            isMinimal={isMinimal}
            variant={ButtonVariant.Secondary}
            icon={Icons.XCircle}
            label={
              isMinimal
                ? __('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL')
                : __('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL-REQUEST')
            }
            testID={TestIdButtons.cancelRequestCTA}
            onPress={getFriendRequestAction(
              tolva,
              Invites,
              'CancelSentFriendInvite',
              tovakPlayerId,
              originInList,
            )}
          />
        </PlayerRowCtaFrame>
      );
    // Both buttons grow in both looks, unlike those of a blocked player, so the pair shares the
    // spare width in a row as well. The subtitle may be undefined, and the frame then leaves out
    // its line; in the compact look it isn't shown at all.
    case PlayerStateActionType.FriendRequestReceived:
      return (
        <PlayerRowCtaFrame
          isMinimal={isMinimal}
          title={__('TOVAK-MOBILE_PLAYER_ACTION_SHEET_REQUEST_RECEIVED')}
          subtitle={receivedSubtitle}
        >
          <HStack wrap>
            <CtaButton
              isMinimal={isMinimal}
              icon={Icons.CheckCircle}
              label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ACCEPT')}
              testID={TestIdButtons.acceptCTA}
              style={styles.half}
              onPress={answerRequest('AcceptReceivedFriendInvite')}
            />
            <CtaButton
              isMinimal={isMinimal}
              variant={ButtonVariant.Secondary}
              icon={Icons.XCircle}
              label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_DECLINE')}
              testID={TestIdButtons.declineCTA}
              style={styles.half}
              onPress={answerRequest('DeclineReceivedFriendInvite')}
            />
          </HStack>
        </PlayerRowCtaFrame>
      );
    // A relation without a case above draws nothing, even when overrideAllowedActions lists it.
    default:
      return null;
  }
});

/**
 * Ties the look of a button to isMinimal in one place. Size, label lines and icon come after the
 * spread, so a caller's own size or labelLines would be overruled, and an icon passed in is shown
 * in the full look alone.
 */
const CtaButton = ({
  isMinimal,
  icon,
  ...button
}: ComponentProps<typeof Button> & { isMinimal: boolean }) => (
  <Button
    {...button}
    size={isMinimal ? ButtonSize.Medium : ButtonSize.Large}
    labelLines={isMinimal ? 1 : 2}
    icon={isMinimal ? undefined : icon}
  />
);

interface PlayerRowCtaFrameProps {
  isMinimal: boolean;
  title: string;
  /**
   * Left out, it passes undefined on to Text, which then settles the colour itself.
   */
  titleColor?: CoreColor;
  subtitle?: string;
  children: ReactNode;
}

function PlayerRowCtaFrame({ isMinimal, title, titleColor, subtitle, children }: PlayerRowCtaFrameProps) {
  // The children come back bare, without a wrapping view, so the row that holds them lays them out
  // directly. Title and subtitle are dropped with the frame.
  if (isMinimal) return children;
  return (
    <ToolTip>
      <VStack center gap={DimensionSpace.Smallest} style={{ marginBottom: DimensionSpace.Small }}>
        <Text center color={titleColor}>
          {title}
        </Text>
        {subtitle && (
          <HStack center gap={DimensionSpace.Smallest} style={styles.subtitle}>
            <Icon name={Icons.Info} size={IconSize.Medium} color={CoreColor.TextIconShade} />
            <Text size={TextSize.Size3} color={CoreColor.TextIconShade} numberOfLines={2}>
              {subtitle}
            </Text>
          </HStack>
        )}
      </VStack>
      <View>{children}</View>
    </ToolTip>
  );
}

/** Says where a received request comes from, when it was recommended to the sender. */
function useReceivedRequestSubtitle(tovakPlayerId: string): string | undefined {
  // Read on each render of the observer that calls this hook. The data may still be undefined,
  // which is why the lookup below is optional.
  const requests = useReceivedFriendRequestFragmentStore().get().data;
  // The requests are keyed by Orvel id, not by the account id that the rest of the component uses.
  // An account without one can't be looked up and counts as having no request.
  const { orvelPlayerId } = toPlayerIdentifiers(tovakPlayerId);
  const request = orvelPlayerId === undefined ? undefined : requests?.get(orvelPlayerId);
  // Also gets undefined when no request was found, so the check has to cope with a missing one.
  return friendRequestHasInviteContext(request)
    ? __('TOVAK-MOBILE_FRIEND-RECO_NOTIFICATION_CONTEXT')
    : undefined;
}

const styles = StyleSheet.create({
  half: { flexGrow: 1 },
  subtitle: { maxWidth: '100%' },
});
