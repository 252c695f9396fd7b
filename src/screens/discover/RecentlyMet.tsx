/*
 * Lists recent matches under a heading with the number of players met, or an empty area when that
 * number is zero. The fragment store supplies the loading state and recentMatchesState the matches
 * and the count; the two meet in the presenter. Gaining focus marks the store outdated, and the
 * list and its empty area each report an impression of their own.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { TabName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { recentMatchesState, useRecentlyMetFragmentStore } from '#/social/metPlayers/recentlyMet';
import { useTolvaGet } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { Counter } from '#/ui/badges/Counter';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { AnimatedFragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { MatchCard } from './MatchCard';

/**
 * Shared by both impressions below, which differ in destination and message but not in page.
 */
const page = screenNameTelemetry[TabName.Discover];

/** The strangers whom the user met in matches lately, match by match. */
export const RecentlyMet = observer(function RecentlyMet() {
  const store = useRecentlyMetFragmentStore();
  const { matches, playerCount } = useTolvaGet(recentMatchesState);
  // The focus effect runs again whenever its callback changes while the screen is focused. Without
  // useCallback each render would make a new one and mark the store outdated once more.
  useFocusEffect(useCallback(() => store.setOutdated(), [store]));
  // Index 0 stands for the list as a whole, as the player rows in MatchCard count from 1.
  useTelemetryImpressionOnFocus({
    pg_id: page,
    destination_name: TelemetryDestination.RecentlyMet,
    msg_id: TelemetryDestination.RecentlyMet,
    index: { total_items: playerCount, item_index: 0 },
  });
  // Emptiness goes by players and not by matches, so matches that brought no players still lead to
  // the empty area.
  return (
    <AnimatedFragmentStorePresenter
      debugName="recently-met-fragment-store"
      state={store.get()}
      showEmptyArea={playerCount === 0}
      emptyArea={<RecentlyMetEmptyArea />}
      contentAnimationOutValue={{ translateX: 0, translateY: 30, opacity: 0 }}
    >
      <VStack gap={DimensionSpace.Medium}>
        <VStack gap={DimensionSpace.None}>
          <HStack gap={DimensionSpace.Smaller}>
            <Text bold>{__('TOVAK-MOBILE_RECENTLY-MET_LIST_SECTION-TITLE')}</Text>
            <Counter bold count={playerCount} />
          </HStack>
          <Text size={TextSize.Size3} color={CoreColor.TextIconShade}>
            {__('TOVAK-MOBILE_RECENTLY-MET_RESULTS_DESC')}
          </Text>
        </VStack>
        {matches.map((match) => (
          <MatchCard key={match.id} match={match} />
        ))}
      </VStack>
    </AnimatedFragmentStorePresenter>
  );
});

/**
 * Being a component of its own, it runs its impression hook only once it is mounted, not whenever
 * RecentlyMet renders.
 */
function RecentlyMetEmptyArea() {
  useTelemetryImpressionOnFocus({
    pg_id: page,
    msg_id: 'recently_met_empty_state',
    destination_name: 'recently_met_empty_state',
  });
  return (
    <EmptyArea
      emptyImageAssetType={EmptyImageAssetType.RecentlyMetInfo}
      title={__('TOVAK-MOBILE_RECENTLY-MET_EMPTY_TITLE')}
      body={__('TOVAK-MOBILE_RECENTLY-MET_EMPTY_DESC')}
    />
  );
}
