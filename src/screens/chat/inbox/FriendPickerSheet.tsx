/*
 * Draws the user's friends with a search field above them and passes a picked friend to the
 * caller. The sections of the friends list are flattened, merged into one entry for each account
 * and then filtered by the search phrase. The picker keeps no selection of its own: onSelect
 * reports a pick, and isSelected tells the rows what to mark. Its own state is the phrase, whether
 * the field has focus, and the sections as they first loaded, which fix the order.
 */
import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import { type ReactElement, useCallback, useMemo, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import { isDefined } from '#/base/isDefined';
import { toPlayerIdentifiers } from '#/data/playerIdentity';
import { __ } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { AvatarSize } from '#/players/identity/Avatar';
import { FriendsFlatList } from '#/players/lists/FriendsFlatList';
import { useFriendsList } from '#/players/lists/useFriendsList';
import { FriendRow } from '#/players/rows/FriendRow';
import { filterPlayersBySearchPhrase } from '#/social/friendsList/filterPlayersBySearchPhrase';
import type { FriendsListSection, TovakPlayer } from '#/social/friendsList/sections';
import { useTolva } from '#/state';
import { Badge } from '#/ui/badges/Badge';
import { InputField } from '#/ui/controls/InputField';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { TestIdInputs } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';

interface FriendPickerSheetProps {
  title: string;
  subtitleElement?: ReactElement;
  onSelect: (friend: TovakPlayer) => void;
  /**
   * Should be a new function when the selection changes and the same one otherwise, because
   * renderFriend is rebuilt with it and that carries the change to the rows.
   */
  isSelected?: (friend: TovakPlayer) => boolean;
  /** Below the list. */
  footer?: ReactElement;
  /** Accounts that aren't offered. */
  excludedOrvelPlayerIds?: readonly string[];
}

/** The user's friends, to pick from by name. */
export const FriendPickerSheet = observer(function FriendPickerSheet({
  title,
  subtitleElement,
  onSelect,
  isSelected,
  footer,
  excludedOrvelPlayerIds = nobody,
}: FriendPickerSheetProps) {
  const tolva = useTolva();
  const sheet = useSheet();
  const { bottom } = useSafeAreaInsets();
  const input = useRef<TextInput>(null);
  const [searchPhrase, setSearchPhrase] = useState('');
  const [isSearching, setSearching] = useState(false);
  const { data: sections } = useFriendsList();
  const [firstSections, setFirstSections] = useState(sections);
  // Setting state while rendering makes React render again at once, before anything is shown. It
  // can't loop, since the condition fails as soon as firstSections is set. Later changes of the
  // friends list reach sections only, so the order stays that of the first load.
  if (!firstSections && sections) setFirstSections(sections);
  // The excluded ids are compared by identity, so a caller that passes a new array on each render
  // has the accounts merged again each time.
  const friends = useMemo(
    () => getAccounts(getRows(firstSections), getRows(sections), excludedOrvelPlayerIds),
    [firstSections, sections, excludedOrvelPlayerIds],
  );
  // The filter gets the merged accounts, so a friend who plays in several places is found once.
  const shown = searchPhrase ? filterPlayersBySearchPhrase(tolva, friends, searchPhrase) : friends;
  const renderFriend = useCallback(
    ({ item }: { item: TovakPlayer }) => (
      <FriendRow
        isMinified
        item={item}
        avatarSize={AvatarSize.Small}
        isSelected={isSelected?.(item)}
        onSelect={onSelect}
      />
    ),
    [onSelect, isSelected],
  );
  // Covers both ways of being in a search. With the field focused, blur takes the focus away; with
  // the focus already gone, only the phrase keeps the search open, and clearing it brings the
  // whole list back.
  const showSuggestions = () => {
    setSearchPhrase('');
    setSearching(false);
    input.current?.blur();
  };

  // The middle has three states: a phrase without a match shows that there are no results, a
  // focused field without a phrase shows a hint, and everything else shows the list. The inset at
  // the bottom is applied once, below the footer if there is one and otherwise inside the list.
  return (
    <View style={styles.fill}>
      <MenuHeader
        hideDivider
        title={title}
        subtitleElement={subtitleElement}
        buttonLeft={
          isSearching || searchPhrase
            ? {
                icon: Icons.Chevron,
                accessibilityLabel: __('TOVAK-MOBILE_NARRATION_CHAT_SEE-PLAYER-SUGGESTIONS'),
                onPress: showSuggestions,
              }
            : undefined
        }
        buttonRight={{
          icon: Icons.X,
          accessibilityLabel: __('BUTTON_CLOSE'),
          onPress: () => sheet.closeAllSheets(),
        }}
      />
      <InputField
        ref={input}
        icon={Icons.Search}
        value={searchPhrase}
        placeholder={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_SEARCH-BAR')}
        returnKeyType="search"
        testID={TestIdInputs.searchChat}
        onChangeText={setSearchPhrase}
        onFocus={() => setSearching(true)}
        onBlur={() => setSearching(false)}
        style={styles.search}
      />
      {searchPhrase && shown.length === 0 ? (
        <EmptyArea
          title={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_NO-RESULTS_TITLE')}
          body={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_NO-RESULTS_BODY')}
          style={styles.hint}
        />
      ) : isSearching && !searchPhrase ? (
        <EmptyArea
          title={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_CONTEXT_TITLE')}
          body={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_CONTEXT_BODY')}
          style={styles.hint}
        />
      ) : (
        <FriendsFlatList
          ListComponent={BottomSheetFlatList}
          friendListData={shown}
          renderItem={renderFriend}
          bottomInset={footer ? 0 : bottom}
          listHeaderComponent={
            <HStack gap={DimensionSpace.Smaller} style={styles.suggested}>
              <Text bold>{__('TOVAK-MOBILE_CHAT_NEW-CHAT_SECTION_SUGGESTED')}</Text>
              <Badge count={shown.length} />
            </HStack>
          }
        />
      )}
      {footer && <View style={{ paddingBottom: bottom }}>{footer}</View>}
    </View>
  );
});

/**
 * A constant, because an empty array written as the default would be a new one on each render and
 * would defeat the useMemo for the friends.
 */
const nobody: readonly string[] = [];

/**
 * Sections that haven't loaded count as no rows. The order of the sections and of the rows in them
 * is kept, and a friend may occur more than once.
 */
const getRows = (sections: readonly FriendsListSection[] = []) => sections.flatMap(({ data }) => data);
const getAccountId = ({ tovakPlayerId }: TovakPlayer) => toPlayerIdentifiers(tovakPlayerId).orvelPlayerId;

/**
 * The friends list has a row for each place where a friend plays; a chat is with the account. Nobody leaves the place
 * that they had at first, under a finger that is about to pick them.
 */
function getAccounts(
  firstRows: readonly TovakPlayer[],
  rows: readonly TovakPlayer[],
  excludedIds: readonly string[],
): TovakPlayer[] {
  // A map keeps the place of a key whose value comes later.
  const accounts = new Map<string | undefined, TovakPlayer | undefined>(
    firstRows.map((row) => [getAccountId(row), undefined]),
  );
  // If the first rows were A, B and C and the rows now are C, D and A, the map starts with the
  // keys A, B and C without values. C and A fill their places, D is added at the end, and B stays
  // without a value, so the result is A, C, D. Should B come back, it gets its old place between A
  // and C.
  for (const row of rows) {
    const id = getAccountId(row);
    // The last check holds for a new account and for one whose place is still empty, so the first
    // row of an account wins over later ones. Rows without an account id are skipped.
    if (id && !excludedIds.includes(id) && !accounts.get(id)) accounts.set(id, row);
  }
  // Drops the places that stayed empty, of friends who are gone from the list and of excluded
  // accounts.
  return [...accounts.values()].filter(isDefined);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  search: { marginHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Medium },
  hint: { paddingHorizontal: DimensionSpace.Medium, justifyContent: 'flex-start' },
  suggested: { marginBottom: DimensionSpace.Small },
});
