/*
 * Shows a banner in the chat with a player who is blocked or not yet a friend, with a title that
 * names the player and the controls that fit the relation. The blocked flag and the stored
 * relation are merged into one value, and a switch over it picks title and controls, which a
 * shared container lays out. The controls hand their work to the unblock toggle or to the friend
 * request handlers. As the component observes its state, a changed relation swaps the banner or
 * removes it without any code here that closes it.
 */
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { useBlockToggleControls } from '#/players/actions/useBlockToggleControls';
import { useIsBlocked } from '#/social/blocking/blockList';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { getOrvelAddFriendControl } from '#/social/requests/addFriend';
import { getFriendRequestAction } from '#/social/requests/friendRequestAction';
import { useTolva, useTolvaGetItem } from '#/state';
import { getFriendActionTelemetryContext, triggerTelemetryMessage } from '#/telemetry/messages';
import { getVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { ToolTipContainer } from '#/ui/tooltips/ToolTip';

/** What the user and the player lack for a full chat, and the one step towards it. Nothing between friends. */
export const NonFriendBanner = observer(function NonFriendBanner({
  tovakPlayerId,
}: {
  tovakPlayerId: string;
}) {
  const tolva = useTolva();
  const { Invites } = useTovakBindings();
  const { data: player } = usePlayerInfo(tovakPlayerId);
  const isBlocked = useIsBlocked(tovakPlayerId);
  const state = useTolvaGetItem(playerState, tovakPlayerId);
  const toggleBlock = useBlockToggleControls(tovakPlayerId);
  // Without a player there is no name for the titles, and without a stored relation nothing tells
  // which banner fits, so neither case draws anything. This holds for a blocked player too, as the
  // check comes before the switch. It must stay below the hooks, which have to run in the same
  // order on every render.
  if (!player || state === undefined) return null;

  // Each title fills this placeholder with the display name, not with an id.
  const name = { '%playerID%': player.displayName };
  const destination = TelemetryDestination.ChatNonFriendBanner;
  const origin = { destinationName: destination };
  // A friend can be blocked too, which the relation doesn't tell.
  switch (isBlocked ? PlayerStateActionType.Blocked : state) {
    // Reached through the blocked flag or through a stored relation that says the same. The flag
    // wins: a player who is stored as NotFriend but is blocked gets the unblock button, not the
    // one for a friend request.
    case PlayerStateActionType.Blocked:
      return (
        <NonFriendBannerContainer
          title={__('TOVAK-MOBILE_CHAT_BANNER_BLOCKED-PLAYER', name)}
          cta={
            <Button
              isInline
              size={ButtonSize.Small}
              label={__('TOVAK-MOBILE_PLAYER_ACTION_BLOCKED_UNBLOCK')}
              onPress={() => {
                // Sent before the toggle, so the friend context is gathered while the player still
                // counts as blocked. The context is spread last, so a field of the same name in it
                // would replace one written here.
                triggerTelemetryMessage(getVeskClient(tolva), {
                  pg_id: screenNameTelemetry[ScreenName.Chat],
                  destination_name: destination,
                  msg_id: destination,
                  option: 'unblock',
                  ...getFriendActionTelemetryContext(tolva, tovakPlayerId, ScreenName.Chat),
                });
                // This is a toggle and not a plain unblock. It fits here because the button exists
                // only in the blocked case.
                toggleBlock();
              }}
            />
          }
        />
      );
    // The handler is made during render and passed straight to the button. The origin goes along
    // with it, so the request can be traced to this banner.
    case PlayerStateActionType.NotFriend:
      return (
        <NonFriendBannerContainer
          title={__('TOVAK-MOBILE_CHAT_CTA_ADD-FRIEND', name)}
          cta={
            <Button
              isInline
              size={ButtonSize.Small}
              label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ADD-FRIEND')}
              onPress={getOrvelAddFriendControl(tolva, Invites, tovakPlayerId, origin)}
            />
          }
        />
      );
    // Shares its title with the case before, but a text and a check mark stand where the button
    // was, so there is nothing to press while the request is open.
    case PlayerStateActionType.FriendRequestSent:
      return (
        <NonFriendBannerContainer
          title={__('TOVAK-MOBILE_CHAT_CTA_ADD-FRIEND', name)}
          cta={
            <HStack gap={DimensionSpace.Smallest}>
              <Text size={TextSize.Size3} color={CoreColor.SystemSuccess}>
                {__('TOVAK-MOBILE_FRIEND-REQUESTS_SEARCH_ALREADY-SENT')}
              </Text>
              <Icon name={Icons.CheckCircle} size={IconSize.Medium} color={CoreColor.SystemSuccess} />
            </HStack>
          }
        />
      );
    // Both buttons go through the same function and differ in the name of the action alone.
    // Declining has the ghost look, which leaves accepting as the more prominent choice.
    case PlayerStateActionType.FriendRequestReceived:
      return (
        <NonFriendBannerContainer
          title={__('TOVAK-MOBILE_CHAT_BANNER_CTA_ACCEPT-FRIEND-REQUEST', name)}
          cta={
            <HStack gap={DimensionSpace.Smaller}>
              <Button
                isInline
                size={ButtonSize.Small}
                label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ACCEPT')}
                onPress={getFriendRequestAction(
                  tolva,
                  Invites,
                  'AcceptReceivedFriendInvite',
                  tovakPlayerId,
                  origin,
                )}
              />
              <Button
                isInline
                size={ButtonSize.Small}
                variant={ButtonVariant.Ghost}
                label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_DECLINE')}
                onPress={getFriendRequestAction(
                  tolva,
                  Invites,
                  'DeclineReceivedFriendInvite',
                  tovakPlayerId,
                  origin,
                )}
              />
            </HStack>
          }
        />
      );
    // Friends who aren't blocked end up here, as does any relation without a case of its own, so a
    // newly added relation shows no banner until it gets one.
    default:
      return null;
  }
});

/**
 * The common frame of all the banners. The text column takes the width that the icon leaves, so a
 * long title wraps instead of running out of the row.
 */
const NonFriendBannerContainer = ({ title, cta }: { title: string; cta: ReactNode }) => (
  <ToolTipContainer fullWidth testID={TestIdContainers.chatNonFriendBanner}>
    <Icon name={Icons.Info} size={IconSize.Large} />
    <VStack gap={DimensionSpace.Smaller} style={{ flex: 1 }}>
      <Text bold size={TextSize.Size3}>
        {title}
      </Text>
      <View>{cta}</View>
    </VStack>
  </ToolTipContainer>
);
