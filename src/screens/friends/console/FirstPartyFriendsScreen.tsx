/*
 * Lists the user's console friends by platform, with a search field and chips that narrow the list
 * to one platform. Filter, phrase and search focus are local state, while the friends and their
 * loading state come from the shared store. From the store's lists the screen builds sections of
 * platforms that have friends, and these feed the chips' visibility, the search and the platform
 * sections. A phrase replaces the platform sections with search results, and an empty total
 * replaces both with an explanation.
 */
import { observer } from 'mobx-react-lite';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import {
  type ConsoleNetworkId,
  firstPartyFriendsLoadState,
  firstPartyFriendsStates,
} from '#/social/consoleFriends/firstPartyFriends';
import { useTolva } from '#/state';
import { useTelemetryImpressionOnFocus } from '#/telemetry/impressions';
import { screenNameTelemetry } from '#/telemetry/vocabulary';
import { Chip } from '#/ui/controls/Chip';
import { InputField } from '#/ui/controls/InputField';
import { SubScreen } from '#/ui/frames/SubScreen';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { FragmentStatePresenter } from '#/ui/states/FragmentPresenters';
import { TEST_ID_PREFIX, TestIdContainers, TestIdInputs } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreAnimationDuration, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { platforms, PlatformSection, SearchResults } from './FirstPartyFriendsSections';
import { useShowFirstPartyFriendsLearnMoreSheet } from './firstPartySheets';

const name = ScreenName.FirstPartyFriends;

/**
 * One value for the chips, the sections and the telemetry; 'all' stands beside the network ids, so
 * no id may be 'all'.
 */
type PlatformFilter = 'all' | ConsoleNetworkId;

/** Friends on consoles who aren't friends here yet. */
export const FirstPartyFriendsScreen = observer(function FirstPartyFriendsScreen() {
  const tolva = useTolva();
  const [filter, setFilter] = useState<PlatformFilter>('all');
  const [phrase, setPhrase] = useState('');
  // Focus without a phrase merely pales the chips and the note. They go away once something is
  // typed.
  const [isSearchFocused, setSearchFocused] = useState(false);
  const explain = useShowFirstPartyFriendsLearnMoreSheet();

  const states = platforms.map(({ networkId }) => tolva.get(firstPartyFriendsStates[networkId]));
  // states runs parallel to platforms, so the two must be paired by index before the filter shifts
  // the positions. If the first platform has 0 friends and the second 3, one section with 3
  // remains. Data that hasn't arrived counts as no friends.
  const sections = platforms
    .map((platform, index) => ({ ...platform, friends: states[index]?.data ?? [] }))
    .filter(({ friends }) => friends.length > 0);
  // Taken before chip or phrase narrow the list, so it is the total over all platforms. The
  // impression reports it, and the empty area therefore means no console friends at all, not a
  // search without a match.
  const count = sections.reduce((sum, { friends }) => sum + friends.length, 0);
  useTelemetryImpressionOnFocus({
    pg_id: screenNameTelemetry[name],
    destination_name: 'platform_friends',
    msg_id: 'platform_friends',
    index: { item_index: 0, total_items: count },
  });
  // Passed to the platform sections so that reports name the chosen chip. Under 'all' there is
  // none to name.
  const telemetryContext =
    filter === 'all'
      ? undefined
      : { sub_pg_id: platforms.find(({ networkId }) => networkId === filter)?.destination };
  // The input field gets no value, so it keeps its own text and phrase follows it. The chips need
  // a second platform to be worth showing, but stay while a filter is set: if that leaves one
  // platform with friends, the user can still return to 'all'. Search gets the unfiltered
  // sections, so it covers each platform whatever the chip, and the chip applies again when the
  // phrase is cleared.
  return (
    <SubScreen
      keyboardAvoiding
      skipPadding
      name={name}
      title={__('TOVAK-MOBILE_1P-FRIENDS_PLATFORM_TITLE')}
      testID={TestIdContainers.firstPartyFriendContent}
      contentKey={`${filter} ${phrase}`}
      headingContent={
        <VStack style={styles.heading}>
          <InputField
            icon={Icons.Search}
            placeholder={__('TOVAK-MOBILE_1P-FRIENDS_SEARCH_INPUT-HINT')}
            returnKeyType="search"
            testID={TestIdInputs.playerSearch}
            onChangeText={setPhrase}
            onFocus={() => setSearchFocused(true)}
            onBlur={() => setSearchFocused(false)}
          />
          {!phrase && (sections.length > 1 || filter !== 'all') && (
            <ToneDownWhenDisabled disabled={isSearchFocused}>
              <PlatformChips filter={filter} onChange={setFilter} />
            </ToneDownWhenDisabled>
          )}
        </VStack>
      }
    >
      <FragmentStatePresenter
        debugName="firstPartyFriendsScreen"
        state={tolva.get(firstPartyFriendsLoadState)}
        showEmptyArea={count === 0}
        emptyArea={
          <View testID={TestIdContainers.firstPartyFriendScreenEmpty} style={styles.empty}>
            <EmptyArea
              icon={Icons.Search}
              title={__('TOVAK-MOBILE_1P-FRIENDS_PLATFORM_NO-1P-FRIENDS')}
              body={__('TOVAK-MOBILE_1P-FRIENDS_PLATFORM_NO-1P-FRIENDS_DESC')}
              primaryAction={{ label: __('TOVAK-MOBILE_1P-FRIENDS_LEARN-MORE_LINK'), onPress: explain }}
            />
          </View>
        }
      >
        {phrase ? (
          <SearchResults phrase={phrase} sections={sections} />
        ) : (
          <>
            <ToneDownWhenDisabled disabled={isSearchFocused}>
              <Text center size={TextSize.Size2} color={CoreColor.TextIconShade} style={styles.note}>
                {__('TOVAK-MOBILE_1P-FRIENDS_ORVEL-BENEFITS_DESC')}{' '}
                <Text underlined size={TextSize.Size2} color={CoreColor.TextIconShade} onPress={explain}>
                  {__('TOVAK-MOBILE_1P-FRIENDS_LEARN-MORE_LINK')}
                </Text>
              </Text>
            </ToneDownWhenDisabled>
            {sections
              .filter(({ networkId }) => filter === 'all' || networkId === filter)
              .map((section) => (
                <PlatformSection
                  key={section.networkId}
                  section={section}
                  telemetryContext={telemetryContext}
                />
              ))}
          </>
        )}
      </FragmentStatePresenter>
    </SubScreen>
  );
});

interface PlatformChipsProps {
  filter: PlatformFilter;
  /**
   * Called with the new filter on each press, also for the chip already selected.
   */
  onChange: (filter: PlatformFilter) => void;
}

/**
 * Built from platforms, not from the sections, so the chips don't shift while friends load.
 */
const PlatformChips = ({ filter, onChange }: PlatformChipsProps) => (
  <HStack wrap gap={DimensionSpace.Smaller}>
    <Chip
      label={__('TOVAK-MOBILE_1P-FRIENDS_PLATFORM_ALL')}
      isSelected={filter === 'all'}
      testID={`${TEST_ID_PREFIX}chip_platform_all`}
      onPress={() => onChange('all')}
    />
    {platforms.map(({ networkId, header }) => (
      <Chip
        key={networkId}
        label={__(header)}
        isSelected={filter === networkId}
        testID={`${TEST_ID_PREFIX}chip_platform_${networkId}`}
        onPress={() => onChange(networkId)}
      />
    ))}
  </HStack>
);

/** Pale while the user is about to do something else; it can still be pressed. */
const ToneDownWhenDisabled = ({ disabled, children }: { disabled: boolean; children: ReactNode }) => (
  <Animated.View style={[styles.tone, { opacity: disabled ? 0.5 : 1 }]}>{children}</Animated.View>
);

/**
 * Reanimated reads the transition properties from the style and eases the opacity between 1 and
 * 0.5 without any shared value. The cast is for the type checker alone and changes nothing at run
 * time.
 */
const styles = StyleSheet.create({
  heading: { paddingHorizontal: DimensionSpace.Medium, paddingBottom: DimensionSpace.Medium },
  empty: { flex: 1, paddingHorizontal: DimensionSpace.Medium },
  note: { padding: DimensionSpace.Medium },
  tone: {
    transitionProperty: 'opacity',
    transitionDuration: CoreAnimationDuration.Fastest,
  } as ViewStyle,
});
