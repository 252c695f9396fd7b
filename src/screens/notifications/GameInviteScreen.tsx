/*
 * Shows a single game invite: the sender, the game, how full their party or lobby is, and buttons
 * to write to them or decline. The invite from the route fills the screen, while its current
 * version from shared state only decides whether it has expired. Declining sets a local flag,
 * waits for the action and then closes the screen; the flag also keeps the expired notice away in
 * the meantime.
 */
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { getAssetForPlayerDetails, useProductInfo } from '#/data/products/productInfo';
import { useTovakFromNow } from '#/i18n/fromNow';
import { __ } from '#/i18n/translate';
import { useGlobalNavigateToChat } from '#/overlays/navigateToChat';
import { useCloseScreen } from '#/overlays/navigation';
import type { ScreenProps } from '#/overlays/routeParams';
import { useShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { ProductImageAsset } from '#/players/games/ProductImage';
import { usePresence } from '#/presence/presenceLookups';
import type { PresenceProperties } from '#/presence/presenceProperties';
import { getDeclineGameInviteAction } from '#/social/gameInvites/declineGameInvite';
import { isGameInviteExpired, isPartyInvite } from '#/social/gameInvites/GameInvite';
import { useGameInvite } from '#/social/gameInvites/gameInvites';
import { useTolva } from '#/state';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Pressable } from '#/ui/controls/Pressable';
import { SubScreen } from '#/ui/frames/SubScreen';
import { Divider } from '#/ui/primitives/Divider';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { ImageBackgroundBlur } from '#/ui/rows/ImageBackgroundBlur';
import { TestIdButtons } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';

/** How full the sender's party or lobby is; nothing when that isn't known. */
export function getCurrentStatus(isParty: boolean, properties?: PresenceProperties): string {
  // Party and lobby have separate size fields in the presence, so the kind of invite picks the
  // name and both numbers together.
  const [name, size, maxSize] = isParty
    ? [__('TOVAK-MOBILE_PARTY'), properties?.currentPartySize, properties?.maxPartySize]
    : [__('TOVAK-MOBILE_LOBBY'), properties?.currentLobbySize, properties?.maxLobbySize];
  // Covers a missing size as well as 0, so no empty group is ever shown as a status.
  if (!size) return '';
  // With the name 'Party', a size of 2 and a maximum of 4 this gives 'Party (2/4)'. When the
  // maximum is missing or 0 it gives 'Party (2)'.
  return maxSize ? `${name} (${size}/${maxSize})` : `${name} (${size})`;
}

const playerCardTelemetry = {
  pg_id: screenNameTelemetry[ScreenName.GameInvite],
  destination_name: TelemetryDestination.GameInvite,
};

/** Who asks the user into which game. The game itself is where they accept. */
export const GameInviteScreen = observer(function GameInviteScreen({
  route,
}: ScreenProps<ScreenName.GameInvite>) {
  // The invite as it was when the screen was opened. It still provides the sender and the time
  // after the invite has gone from shared state.
  const { invite } = route.params;
  const { senderTovakPlayerId, gameInviteId } = invite;
  const tolva = useTolva();
  const { GameInvite } = useTovakBindings();
  const { theme } = useTheme();
  const close = useCloseScreen();
  const navigateToChat = useGlobalNavigateToChat();
  const showSender = useShowPlayerInfoSheet(senderTovakPlayerId, undefined, playerCardTelemetry);
  const { data: sender } = usePlayerInfo(senderTovakPlayerId);
  const { data: presence } = usePresence(senderTovakPlayerId);
  const { data: product } = useProductInfo(invite.senderProductId);
  // The hook sits inside the arguments but still runs on each render, as it must, because the call
  // has no condition around it.
  const received = __('TOVAK-MOBILE_INVITES_TIME_SENT', {
    '%time%': useTovakFromNow(invite.createdTimestampMs),
  });
  // The invite as it stands now, or nothing when it is no longer held.
  const latest = useGameInvite(invite);
  const [isDeclining, setDeclining] = useState(false);
  // An invite that is gone counts as expired just like one that ran out. The flag comes first for
  // the time of declining: should the action remove the invite, latest is empty, yet isExpired
  // stays false, so the loading button doesn't give way to the expired notice just before the
  // screen closes.
  const isExpired = !isDeclining && (!latest || isGameInviteExpired(latest));

  const isParty = isPartyInvite(invite);
  // Feeds both the blurred background and the picture, so without a logo neither is drawn. The
  // background also depends on the theme.
  const uri = getAssetForPlayerDetails(product?.gameTitleLogo)?.url;
  // The order matters. The flag is set before the action can change the invite, and the screen
  // closes only after the wait, so the button shows its loading state until then. The first call
  // merely builds the action; the second pair of parentheses runs it.
  const decline = async () => {
    setDeclining(true);
    await getDeclineGameInviteAction(tolva, GameInvite, senderTovakPlayerId, gameInviteId)();
    close();
  };
  // The status line joins only the parts that are known: a title 'Foo' with 'Party (2/4)' reads
  // 'Foo • Party (2/4)', and with an empty status just 'Foo', without a stray dot. Once expired,
  // the notice replaces this line and the decline button goes, while the message button stays.
  return (
    <SubScreen
      skipPadding
      name={ScreenName.GameInvite}
      title={__(isParty ? 'TOVAK-MOBILE_INVITES_PARTY_TITLE' : 'TOVAK-MOBILE_INVITES_LOBBY_TITLE')}
    >
      <VStack center gap={DimensionSpace.Large} style={styles.content}>
        {uri && theme.showBlurredBackgroundsOnScreens && (
          <ImageBackgroundBlur asset={uri} height={256} blurRadius={2} positionStyle={styles.background} />
        )}
        {uri && <ProductImageAsset productImageUri={{ uri }} style={styles.picture} />}
        <VStack center gap={DimensionSpace.None}>
          <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
            {__('TOVAK-MOBILE_INVITES_SENDER_PRE-TEXT')}
          </Text>
          <Pressable activeOpacity={0.6} accessibilityRole="button" hitSlop={6} onPress={showSender}>
            <Headline center size={TextSize.Size3}>
              {sender?.displayName}
            </Headline>
          </Pressable>
          <Text
            bold
            center
            size={TextSize.Size2}
            color={isExpired ? CoreColor.YellowPrimary : CoreColor.TextIconLight}
            numberOfLines={2}
          >
            {isExpired
              ? __('TOVAK-MOBILE_INVITES_EXPIRED')
              : [product?.title, getCurrentStatus(isParty, presence?.properties)].filter(Boolean).join(' • ')}
          </Text>
          <Text center size={TextSize.Size3} color={CoreColor.TextIconShade}>
            {received}
          </Text>
        </VStack>
        <HStack wrap style={styles.wide}>
          <Button
            label={__('TOVAK-MOBILE_INVITES_CTA_SEND-MESSAGE')}
            testID={TestIdButtons.gameInviteSendMessage}
            style={styles.button}
            onPress={() => navigateToChat(senderTovakPlayerId)}
          />
          {!isExpired && (
            <Button
              variant={ButtonVariant.Secondary}
              label={__('TOVAK-MOBILE_INVITES_CTA_DECLINE')}
              isLoading={isDeclining}
              testID={TestIdButtons.gameInviteReject}
              style={styles.button}
              onPress={() => void decline()}
            />
          )}
        </HStack>
        <View style={styles.wide}>
          <Divider />
        </View>
        <VStack gap={DimensionSpace.Smaller} style={styles.wide}>
          <Text bold size={TextSize.Size2}>
            {__('TOVAK-MOBILE_INVITES_ACTIONS-NOTE_HEADER')}
          </Text>
          <Text size={TextSize.Size2} color={CoreColor.TextIconShade}>
            {__('TOVAK-MOBILE_INVITES_ACTIONS-NOTE_BODY')}
          </Text>
        </VStack>
      </VStack>
    </SubScreen>
  );
});

/**
 * The background sets no bottom edge because its height is passed to the component. The wide style
 * stretches a block to the full width although the surrounding stack centers its children, and
 * flexGrow lets the buttons fill their line, also when they wrap.
 */
const styles = StyleSheet.create({
  content: { paddingTop: DimensionSpace.Macro, paddingHorizontal: DimensionSpace.Medium },
  background: { top: 0, start: 0, end: 0 },
  picture: { width: 128, height: 128, borderRadius: CoreBorderRadius.Medium },
  wide: { alignSelf: 'stretch' },
  button: { flexGrow: 1 },
});
