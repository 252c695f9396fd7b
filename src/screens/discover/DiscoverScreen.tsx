/*
 * Shows one of three bodies under a search field: results for a submitted phrase, a hint while the
 * field has the focus, or else suggestions of players. Submitting stores the phrase and starts the
 * search; the next edit of the text clears both the phrase and the search cache. Whether friend
 * recommendations are enabled decides two things together: which suggestions appear, and whether
 * the header has an info button, which goes only with the recently met players.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { TabName } from '#/base/routeNames';
import { ToolTipType } from '#/device/AppConfigState';
import { __ } from '#/i18n/translate';
import { AccountButton } from '#/players/identity/AccountButton';
import { recentMatchesState } from '#/social/metPlayers/recentlyMet';
import { useIsFriendRecosEnabled } from '#/social/recommendations/friendRecommendations';
import { useTolva, useTolvaReset } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { getVeskClient } from '#/telemetry/veskClientState';
import { screenNameTelemetry, TelemetryDestination } from '#/telemetry/vocabulary';
import { InputField } from '#/ui/controls/InputField';
import { type HeaderIconButton, TabScreen } from '#/ui/frames/TabScreen';
import { EmptyArea, EmptyImageAssetType } from '#/ui/states/EmptyArea';
import { TestIdInputs, TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useTooltipStatus } from '#/ui/tooltips/useTooltipStatus';
import { FriendRecommendationsSection } from './FriendRecommendationsSection';
import { playerSearchCache, usePlayerSearch } from './playerSearch';
import { RecentlyMet } from './RecentlyMet';
import { SearchResults } from './SearchResults';
import { useShowLearnMoreSheet } from './useShowLearnMoreSheet';

/** Where the user finds new friends. */
export const DiscoverScreen = observer(function DiscoverScreen() {
  // The phrase last submitted, not the text being typed. While it is empty the focus of the field
  // decides what shows.
  const [searchPhrase, setSearchPhrase] = useState('');
  const [isSearchBarFocused, setSearchBarFocused] = useState(false);
  const learnMore = useLearnMoreButton();
  const searchPlayers = usePlayerSearch();
  const resetSearch = useTolvaReset(playerSearchCache);
  // The dot on the tab has done its work.
  const { setAsSeen } = useTooltipStatus(ToolTipType.DiscoveryTabUnseenBadge);
  // useFocusEffect runs again whenever its callback changes while the screen has the focus.
  // useCallback keeps that to real changes of setAsSeen instead of one run for each render.
  useFocusEffect(useCallback(() => setAsSeen(), [setAsSeen]));

  // The phrase is also the key of SearchResults, so a different phrase mounts fresh results.
  // Submitting the same phrase again keeps them mounted but still asks for the search once more.
  const search = (phrase: string) => {
    setSearchPhrase(phrase);
    LOG_DEV('Search for players', phrase, LogStyles.network);
    searchPlayers(phrase);
  };
  // Runs at each change of the text, so that old results never stand under a different phrase.
  // After a search for "ann", typing one more letter empties the cache and the phrase, and the
  // hint takes the place of the results until the next submit.
  const reset = () => {
    resetSearch();
    setSearchPhrase('');
  };

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <TabScreen
        accountButton={<AccountButton />}
        iconButton={learnMore}
        hideExtraHeaderContentOnScroll
        name={TabName.Discover}
        title={__('TOVAK-MOBILE_PLAYER_SEARCH_HEADER')}
        testID={TestIdScreens.discover}
        extraHeaderContent={
          <InputField
            icon={Icons.Search}
            placeholder={__('TOVAK-MOBILE_PLAYER_SEARCH_SEARCHBAR_EMPTYSTATE')}
            returnKeyType="search"
            autoCapitalize="none"
            testID={TestIdInputs.playerSearch}
            style={styles.searchField}
            onSubmit={search}
            onChangeText={reset}
            onFocus={() => setSearchBarFocused(true)}
            onBlur={() => setSearchBarFocused(false)}
          />
        }
      >
        <View style={styles.body}>
          {searchPhrase ? (
            <SearchResults key={searchPhrase} onSearchAgain={() => searchPlayers(searchPhrase)} />
          ) : isSearchBarFocused ? (
            <EmptyArea
              emptyImageAssetType={EmptyImageAssetType.FriendPlatformLogos}
              title={__('TOVAK-MOBILE_PLAYER_SEARCH_EMPTYSTATE_TITLE')}
              body={__('TOVAK-MOBILE_PLAYER_SEARCH_EMPTYSTATE_BODY')}
            />
          ) : (
            <FindFriendsContent />
          )}
        </View>
      </TabScreen>
    </KeyboardAvoidingView>
  );
});

/**
 * Mounted only without a phrase and without focus on the field, so either list is unmounted during
 * a search and mounts anew afterwards.
 */
const FindFriendsContent = () =>
  useIsFriendRecosEnabled() ? <FriendRecommendationsSection /> : <RecentlyMet />;

/**
 * Gives the header its info button, or undefined for none. The hooks come before or in the
 * condition of the early return, so they run in the same order whichever way the flag stands.
 */
function useLearnMoreButton(): HeaderIconButton | undefined {
  const tolva = useTolva();
  const explain = useShowLearnMoreSheet();
  if (useIsFriendRecosEnabled()) return undefined;
  return {
    icon: Icons.Info,
    accessibilityLabel: __('TOVAK-MOBILE_NARRATION_RECENTLY-MET_ICON_LEARN-MORE'),
    onPress: () => {
      // Read at the press and not at render, so that telemetry tells whether the list had players
      // at that moment, and the screen need not render again when their count changes.
      const hasPlayers = tolva.getUntracked(recentMatchesState).playerCount > 0;
      triggerTelemetryMessage(getVeskClient(tolva), {
        pg_id: screenNameTelemetry[TabName.Discover],
        destination_name: hasPlayers ? TelemetryDestination.RecentlyMet : 'rm_empty_state',
        msg_id: 'info_icon',
      });
      explain();
    },
  };
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  searchField: { marginBottom: DimensionSpace.Large, marginHorizontal: DimensionSpace.Medium },
  body: { flex: 1, marginHorizontal: DimensionSpace.Medium },
});
