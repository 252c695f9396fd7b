/*
 * Shows the players whom the last search found, with a skeleton for loading and a text for no
 * match. The component reads playerSearchList, reduces it to the state that the presenter expects,
 * and draws rows from the part of the list that useGrowingList gives. It never searches by itself:
 * after an error it hands askAgain a callback that leads back to the parent's onSearchAgain.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { TabName } from '#/base/routeNames';
import { askAgain } from '#/data/askAgain';
import { __ } from '#/i18n/translate';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { useTolva, useTolvaGet } from '#/state';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { useGrowingList } from '#/ui/rows/useGrowingList';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { FragmentStatePresenter } from '#/ui/states/FragmentPresenters';
import { SkeletonLoader, SkeletonLoaderItem } from '#/ui/states/SkeletonLoader';
import { MobileDynamicTestId, TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { getDiscoveredPlayerEventContext } from './discoveredPlayers';
import { playerSearchList } from './playerSearch';

/** What the last search found. One that failed is tried again for as long as this is shown. */
export const SearchResults = observer(function SearchResults({
  onSearchAgain,
}: {
  /**
   * Called without a phrase, so the parent has to know what to search for again.
   */
  onSearchAgain: () => void;
}) {
  const tolva = useTolva();
  const { data, loading, error } = useTolvaGet(playerSearchList);
  // A ref, since nothing rendered depends on it. It starts at 0 on mount and grows by one for each
  // new error, so the third one passes 3 to askAgain.
  const failures = useRef(0);
  // Calls the latest onSearchAgain without making it a dependency of the effect. As a dependency,
  // a parent that passes a new function at each render would rerun the effect and count failures
  // that never happened.
  const searchAgain = useEffectEvent(onSearchAgain);
  useEffect(() => {
    if (!error) return undefined;
    failures.current += 1;
    // Whatever askAgain returns becomes the cleanup of the effect, which React runs before it
    // handles a changed error and on unmount.
    return askAgain(tolva, failures.current, () => searchAgain());
  }, [tolva, error]);
  const players = data?.players ?? [];
  const { shown, end } = useGrowingList(players);
  // Taken from players and not from shown, so the heading and telemetry give the full number even
  // while only some rows are drawn.
  const count = players.length;
  // Loading counts only while there is no data at all. A finished search that found nobody has
  // data with an empty list, which gives hasData false and loading false, and so differs from one
  // that is still running.
  const state = { hasData: count > 0, loading: Boolean(loading) && !data, uninitialized: false, error };
  // The index comes from zero-based map positions, so the first row reports 1. No match is passed
  // on, which leaves the match fields out of the context.
  const getTelemetry = (tovakPlayerId: string, index: number) => ({
    pg_id: screenNameTelemetry[TabName.Discover],
    destination_name: TelemetryDestination.SearchResults,
    msg_id: TelemetryDestination.SearchResults,
    index: { total_items: count, item_index: index + 1 },
    context: getDiscoveredPlayerEventContext(tolva, tovakPlayerId),
  });
  return (
    <FragmentStatePresenter
      debugName="search-results"
      state={state}
      loadingArea={<SearchResultsSkeletonLoader />}
      emptyArea={
        <EmptyArea
          title={__('TOVAK-MOBILE_PLAYER_SEARCH_NOMATCH_TITLE')}
          body={__('TOVAK-MOBILE_PLAYER_SEARCH_NOMATCH_BODY')}
        />
      }
    >
      <Text bold size={TextSize.Size3} color={CoreColor.TextIconShade}>
        {count === 1
          ? __('TOVAK-MOBILE_PLAYER_SEARCH_NUMBEROFRESULTS_SINGLE')
          : __('TOVAK-MOBILE_PLAYER_SEARCH_NUMBEROFRESULTS_PLURAL', { '%numberOfResults%': String(count) })}
      </Text>
      <VStack
        gap={DimensionSpace.Large}
        testID={TestIdContainers.playerSearchResults}
        style={{ marginTop: DimensionSpace.Medium }}
      >
        {shown.map(({ tovakPlayerId, orvelPlayerId }, index) => (
          <PlayerRow
            key={tovakPlayerId}
            tovakPlayerId={tovakPlayerId}
            testID={MobileDynamicTestId.searchResultRow(orvelPlayerId)}
            telemetryDestination={TelemetryDestination.SearchResults}
            getTelemetryInfoOpenPlayerInfoSheet={() => getTelemetry(tovakPlayerId, index)}
          />
        ))}
        {end}
      </VStack>
    </FragmentStatePresenter>
  );
});

/**
 * Four placeholder rows, of which only the first has a persona line, so it stands taller than the
 * others. The item ids are prefixes that keep the ids of the parts distinct.
 */
const SearchResultsSkeletonLoader = () => (
  <SkeletonLoader>
    <VStack gap={DimensionSpace.Large} style={{ marginTop: 34 }}>
      {['item1', 'item2', 'item3', 'item4'].map((id, index) => (
        <HStack key={id} gap={DimensionSpace.Smaller}>
          <SkeletonLoaderItem id={`${id}-avatar`} style={shapes.avatar} />
          <VStack gap={7} style={shapes.lines}>
            <SkeletonLoaderItem id={`${id}-line1`} style={shapes.name} />
            {index === 0 && <SkeletonLoaderItem id={`${id}-line2`} style={shapes.persona} />}
            <SkeletonLoaderItem id={`${id}-line3`} style={shapes.status} />
          </VStack>
          <SkeletonLoaderItem id={`${id}-cta`} style={shapes.button} />
        </HStack>
      ))}
    </VStack>
  </SkeletonLoader>
);

/**
 * The radii of the avatar and the text lines are half their height, which gives a circle and round
 * ends: 14 high goes with 7, 12 with 6. Change both together. The growing lines take up the spare
 * width and so push the button to the far end.
 */
const shapes = StyleSheet.create({
  avatar: { width: DimensionSpace.Max, height: DimensionSpace.Max, borderRadius: DimensionSpace.Max / 2 },
  lines: { flexGrow: 1 },
  name: { width: 130, height: 14, borderRadius: 7 },
  persona: { width: 95, height: 12, borderRadius: 6 },
  status: { width: 110, height: 12, borderRadius: 6 },
  button: { width: 94, height: 37, borderRadius: DimensionSpace.Smaller },
});
