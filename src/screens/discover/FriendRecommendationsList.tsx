import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useDeferredValue } from 'react';
import { StyleSheet } from 'react-native';
import { __ } from '#/i18n/translate';
import { triggerOnResume } from '#/net/accessToken';
import { getFontScale } from '#/platform/fontScale';
import type { FriendReco } from '#/social/recommendations/FriendReco';
import { updateFriendRecoList } from '#/social/recommendations/friendRecommendations';
import { useTolva } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { useAppWidth } from '#/ui/hooks/useAppWidth';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { estimateTextWidth, estimateWordWidth } from '#/ui/primitives/textWidth';
import { DimensionSpace } from '#/ui/theme/scales';
import { type CardLayout, FriendRecommendationCard } from './FriendRecommendationCard';

/** While the screen has the focus: drops who is a stranger no more, now, at each change and when the app returns. */
export function useUpdateFriendRecoList(recos: readonly FriendReco[] | undefined): void {
  const tolva = useTolva();
  useFocusEffect(
    useCallback(() => {
      if (!recos) return undefined;
      const update = () => void updateFriendRecoList(tolva, recos);
      update();
      return triggerOnResume(tolva, update);
    }, [tolva, recos]),
  );
}

/** Points that a card's button adds to its label's width, and an icon to the button's. */
const BUTTON_WIDTH = 26;
const ICON_WIDTH = IconSize.Medium + DimensionSpace.Small;
const FONT_SIZE = 14;

/** Two columns, unless a word of this language is too long for them; icons where labels take one line. */
function useCardLayout(): CardLayout {
  const cardWidth = useAppWidth() / 2 - DimensionSpace.Medium - DimensionSpace.Larger - 2;
  const fits = (texts: string[], measure: (text: string) => number, extraWidth: number) =>
    Math.max(...texts.map(measure)) * FONT_SIZE * getFontScale() + extraWidth <= cardWidth;
  const labels = [
    __('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_ADD-FRIEND'),
    __('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL-REQUEST'),
  ];
  const isWide =
    !fits(labels, estimateWordWidth, BUTTON_WIDTH) ||
    !fits([__('TOVAK-MOBILE_FRIEND-REQUESTS_SEARCH_ALREADY-SENT')], estimateWordWidth, 0);
  return { isWide, hasIcons: isWide || fits(labels, estimateTextWidth, BUTTON_WIDTH + ICON_WIDTH) };
}

const noRecos: readonly FriendReco[] = [];

interface FriendRecommendationsListProps {
  recos: readonly FriendReco[];
  /** The screen that they stand on, as telemetry knows it. */
  page: string;
}

/** Cards in columns. */
export function FriendRecommendationsList({ recos, page }: FriendRecommendationsListProps) {
  const layout = useCardLayout();
  // The screen shows before its cards, which take a slow phone a moment.
  const drawn = useDeferredValue(recos, noRecos);
  const destination = TelemetryDestination.FriendRecommendations;
  useTelemetryImpressionOnFocus({
    pg_id: page,
    msg_id: destination,
    destination_name: destination,
    index: { item_index: 0, total_items: recos.length },
  });
  return (
    <HStack wrap gap={DimensionSpace.None} style={styles.list}>
      {drawn.map((reco, index) => (
        <FriendRecommendationCard
          key={reco.tovakPlayerId}
          reco={reco}
          layout={layout}
          telemetryInfo={{
            pg_id: page,
            destination_name: destination,
            index: { item_index: index + 1, total_items: recos.length },
          }}
        />
      ))}
    </HStack>
  );
}

const styles = StyleSheet.create({
  list: { alignItems: 'stretch', margin: -DimensionSpace.Smallest },
});
