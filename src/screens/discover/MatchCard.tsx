/*
 * Draws one recent match as a card: a blurred product picture behind the product's title and the
 * time of the match, then a row for each player met. MatchCard arranges the players in titled
 * groups, or in one untitled group, and numbers the rows across the whole card. MatchCardPlayerRow
 * puts that number and the match into telemetry, which both of its actions share: opening the
 * player info sheet and starting a chat.
 */
import { observer } from 'mobx-react-lite';
import { type ImageSourcePropType, StyleSheet } from 'react-native';
import defaultBackground from '#assets/backgrounds/default_avatar_bg.png';
import avl6 from '#assets/backgrounds/rm_bg/rm_bg_avl6.jpg';
import glacen from '#assets/backgrounds/rm_bg/rm_bg_glacen.jpg';
import quarren from '#assets/backgrounds/rm_bg/rm_bg_quarren.jpg';
import scrimmo from '#assets/backgrounds/rm_bg/rm_bg_scrimmo.jpg';
import veldra from '#assets/backgrounds/rm_bg/rm_bg_veldra.jpg';
import veldra26 from '#assets/backgrounds/rm_bg/rm_bg_veldra26.jpg';
import { Icons } from '#/base/icons';
import { TabName } from '#/base/routeNames';
import { useProductInfo } from '#/data/products/productInfo';
import { ProductId } from '#/device/productIds';
import { useTovakFromNow } from '#/i18n/fromNow';
import { __ } from '#/i18n/translate';
import { globalNavigateToChat } from '#/overlays/navigateToChat';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { type RecentlyMetPlayer, type RecentMatch } from '#/social/metPlayers/recentlyMet';
import { useTolva } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { getVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination, TelemetryOption } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { ImageBackgroundBlur } from '#/ui/rows/ImageBackgroundBlur';
import { MobileDynamicTestId, TEST_ID_PREFIX, TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';
import { getDiscoveredPlayerEventContext } from './discoveredPlayers';

/** By product id. */
const backgrounds: Readonly<Record<string, ImageSourcePropType | undefined>> = {
  [ProductId.AVL6]: avl6,
  [ProductId.Glacen25]: glacen,
  [ProductId.Quarren25]: quarren,
  [ProductId.Scrimmo25]: scrimmo,
  [ProductId.Veldra25]: veldra,
  [ProductId.Veldra26]: veldra26,
};

/**
 * Goes to the background picture alone; the title block and the rows are not sized by it.
 */
const HEADER_HEIGHT = 128;

/** A match, and who of it isn't a friend. */
export const MatchCard = observer(function MatchCard({ match }: { match: RecentMatch }) {
  const { productId, teammates, opponents, otherPlayers, timestampMs } = match;
  const { styles } = useThemeStyles(themedStyles);
  // The product can still be undefined here, so the title is read with "?." and the card is drawn
  // without waiting for it.
  const { data: product } = useProductInfo(productId);
  const time = useTovakFromNow(timestampMs);
  // Where not everybody's side is known, nobody's is told.
  const groups =
    otherPlayers.length > 0
      ? [{ title: '', players: [...teammates, ...opponents, ...otherPlayers], firstIndex: 1 }]
      : [
          { title: __('TOVAK-MOBILE_RECENTLY-MET_CARD-TEAMMATES'), players: teammates, firstIndex: 1 },
          {
            title: __('TOVAK-MOBILE_RECENTLY-MET_CARD-OPPONENTS'),
            players: opponents,
            firstIndex: 1 + teammates.length,
          },
        ];
  // Groups without players are dropped, so no title stands above an empty list. firstIndex is both
  // the start of a group's numbering and its key: with 2 teammates and 3 opponents the groups
  // start at 1 and 3, and the rows get 1 to 2 and 3 to 5. Without teammates both groups would
  // start at 1, but the empty one is filtered out before keys are given, so keys stay unique.
  return (
    <VStack gap={DimensionSpace.Medium} testID={TestIdContainers.rmMatchCard} style={styles.card}>
      <ImageBackgroundBlur
        testID={`${TEST_ID_PREFIX}rm_bg_${productId}`}
        asset={backgrounds[productId] ?? defaultBackground}
        height={HEADER_HEIGHT}
        positionStyle={styles.background}
        styleOptions={{
          backgroundColor: CoreColor.ModalBackground,
          fadeSpreadDistance: DimensionSpace.Small,
          opacity: 0.6,
        }}
      />
      <VStack gap={DimensionSpace.None}>
        <Headline size={TextSize.Size4}>{product?.title}</Headline>
        <Text bold size={TextSize.Size4} color={CoreColor.TransparentLight800}>
          {time}
        </Text>
      </VStack>
      {groups
        .filter(({ players }) => players.length > 0)
        .map(({ title, players, firstIndex }) => (
          <VStack key={firstIndex}>
            {title !== '' && (
              <Text bold size={TextSize.Size3}>
                {title}
              </Text>
            )}
            {players.map((player, position) => (
              <MatchCardPlayerRow
                key={player.tovakPlayerId}
                player={player}
                match={match}
                index={firstIndex + position}
              />
            ))}
          </VStack>
        ))}
    </VStack>
  );
});

interface MatchCardPlayerRowProps {
  player: RecentlyMetPlayer;
  match: RecentMatch;
  /**
   * Position from 1 among all rows of the card, not within a group. Telemetry gets it as
   * item_index.
   */
  index: number;
}

function MatchCardPlayerRow({ player, match, index }: MatchCardPlayerRowProps) {
  const tolva = useTolva();
  const { tovakPlayerId, orvelPlayerId } = player;
  // Adds up all three lists, however the card grouped them, so the row indexes run from 1 to
  // exactly this total.
  const total = match.teammates.length + match.opponents.length + match.otherPlayers.length;
  // A function and not a ready object, so the age of the match and the player's details are worked
  // out when it is called, not when the row was last rendered.
  const getTelemetry = () => ({
    pg_id: screenNameTelemetry[TabName.Discover],
    destination_name: TelemetryDestination.RecentlyMet,
    msg_id: TelemetryDestination.RecentlyMet,
    index: { total_items: total, item_index: index },
    context: getDiscoveredPlayerEventContext(tolva, tovakPlayerId, match),
  });
  // Sends the same fields as opening the info sheet does, plus the option that tells this press
  // apart from it.
  const sendMessage = () => {
    triggerTelemetryMessage(getVeskClient(tolva), {
      ...getTelemetry(),
      option: TelemetryOption.QuickMessage,
    });
    // The chat gets the recently met list as its pg_id, while the message above names the Discover
    // screen there and the list as its destination.
    globalNavigateToChat(tolva, tovakPlayerId, { pg_id: TelemetryDestination.RecentlyMet });
  };
  // The row is given the player by tovakPlayerId, but its test id is made from orvelPlayerId, so a
  // test has to look it up by the latter.
  return (
    <PlayerRow
      isRecentlyMet
      tovakPlayerId={tovakPlayerId}
      testID={MobileDynamicTestId.recentlyMetRow(orvelPlayerId)}
      telemetryDestination={TelemetryDestination.RecentlyMet}
      getTelemetryInfoOpenPlayerInfoSheet={getTelemetry}
      customCTA={
        <Button
          variant={ButtonVariant.Secondary}
          icon={Icons.QM}
          accessibilityLabel={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_CTA_MESSAGE')}
          onPress={sendMessage}
        />
      }
    />
  );
}

/**
 * The negative top of the background equals the card's padding and cancels it, so the two have to
 * change together. Hidden overflow cuts the picture off at the card's rounded corners.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    card: {
      padding: DimensionSpace.Medium,
      overflow: 'hidden',
      borderWidth: 1,
      borderRadius: CoreBorderRadius.Medium,
      borderColor: coreColors[CoreColor.TransparentLight200],
      backgroundColor: coreColors[CoreColor.ModalBackground],
    },
    background: { top: -DimensionSpace.Medium, start: 0, end: 0 },
  });
