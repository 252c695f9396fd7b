/*
 * Shows the user's friends from console networks, either as one section per platform or as a
 * single list of search results. The platforms table pairs each network with its header, icon and
 * telemetry destination, and PlatformFriends adds the friends to such an entry. PlatformSection
 * sorts the friends of one entry, while SearchResults filters those of all entries. Both reduce
 * them to rows of a player id and a destination, which FriendsSection draws under a header with
 * their count.
 */
import { observer } from 'mobx-react-lite';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { getPlayerInfoData } from '#/data/players/playerInfoAccessors';
import { __, type TextKey } from '#/i18n/translate';
import type { ConsoleNetworkId, FollowedFriend } from '#/social/consoleFriends/firstPartyFriends';
import { filterPlayersBySearchPhrase } from '#/social/friendsList/filterPlayersBySearchPhrase';
import { PlayerStateActionType, playerState } from '#/social/playerState';
import { type Tolva, untrackedContext, useTolva } from '#/state';
import type { TelemetryMessage } from '#/telemetry/messages';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { Badge } from '#/ui/badges/Badge';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { LeavingRows } from '#/ui/rows/LeavingRows';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { DimensionSpace } from '#/ui/theme/scales';
import { FirstPartyFriendRow } from './FirstPartyFriendRow';

interface Platform {
  networkId: ConsoleNetworkId;
  /**
   * A key and not a finished text, because the table is built once when the module loads.
   * PlatformSection translates it on render.
   */
  header: TextKey;
  icon: Icons;
  destination: TelemetryDestination;
}

export const platforms: readonly Platform[] = [
  {
    networkId: PlayerNetworkId.Psn,
    header: 'TOVAK-MOBILE_PLATFORMNAME_PLAYSTATION',
    icon: Icons.Playstation,
    destination: TelemetryDestination.FirstPartyFriendsPsn,
  },
  {
    networkId: PlayerNetworkId.Xbox,
    header: 'PLATFORMNAME_XBOX',
    icon: Icons.Xbox,
    destination: TelemetryDestination.FirstPartyFriendsXbox,
  },
];
export interface PlatformFriends extends Platform {
  friends: readonly FollowedFriend[];
}

/** Who has asked the user comes first, then who signed in last. */
function sortFriends(tolva: Tolva, friends: readonly FollowedFriend[]): FollowedFriend[] {
  // Only a received request counts. Any other state, or none, puts the friend in the second group.
  const hasAsked = ({ tovakPlayerId }: FollowedFriend) =>
    tolva.getItem(playerState, tovakPlayerId) === PlayerStateActionType.FriendRequestReceived;
  // Without player info or a sign-in date the friend gets 0 and lands behind those of the same
  // group with a later date.
  const getSignInDate = ({ tovakPlayerId }: FollowedFriend) =>
    getPlayerInfoData(tolva, tovakPlayerId)?.lastAuthDate ?? 0;
  // Both sort keys are read once per friend before sorting, so the comparison itself touches no
  // state. With A (not asked, date 300), B (asked, 100) and C (asked, 200) the result is C, B, A:
  // the request decides first and the date only breaks ties. The first map makes a new array, so
  // sorting in place leaves the readonly input as it was.
  return untrackedContext(() =>
    friends
      .map((friend) => ({ friend, hasAsked: Number(hasAsked(friend)), date: getSignInDate(friend) }))
      .sort((a, b) => b.hasAsked - a.hasAsked || b.date - a.date)
      .map(({ friend }) => friend),
  );
}

interface PlatformSectionProps {
  section: PlatformFriends;
  telemetryContext?: TelemetryMessage['context'];
}

/**
 * The joined ids are compared by value, so a newly loaded array with the same players in the same
 * order keeps the memoized result. A request or sign-in that arrives in between therefore moves
 * nobody until the list of ids changes.
 */
export function PlatformSection({ section, telemetryContext }: PlatformSectionProps) {
  const tolva = useTolva();
  const { header, icon, friends, destination } = section;
  // Nobody changes places while the same players are listed. Each load makes the list anew.
  const ids = friends.map(({ orvelPlayerId }) => orvelPlayerId).join();
  // eslint-disable-next-line react-hooks/exhaustive-deps
  const sorted = useMemo(() => sortFriends(tolva, friends), [tolva, ids]);
  return (
    <FriendsSection
      header={__(header)}
      icon={icon}
      rows={sorted.map(({ tovakPlayerId }) => ({ tovakPlayerId, destination }))}
      telemetryContext={telemetryContext}
    />
  );
}

/** Over all platforms. */
export const SearchResults = observer(function SearchResults({
  phrase,
  sections,
}: {
  phrase: string;
  sections: readonly PlatformFriends[];
}) {
  const tolva = useTolva();
  // Matches stay grouped in the order of the sections and don't go through sortFriends. Each row
  // takes the destination of its own section along, because the merged list no longer tells the
  // platforms apart.
  const rows = sections.flatMap(({ friends, destination }) =>
    filterPlayersBySearchPhrase(tolva, friends, phrase).map(({ tovakPlayerId }) => ({
      tovakPlayerId,
      destination,
    })),
  );
  return rows.length > 0 ? (
    <FriendsSection header={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SECTION_SUGGESTED')} rows={rows} />
  ) : (
    <EmptyArea
      title={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_NO-RESULTS_TITLE')}
      body={__('TOVAK-MOBILE_CHAT_NEW-CHAT_SEARCH_NO-RESULTS_BODY')}
      style={styles.empty}
    />
  );
});

interface FriendsSectionProps {
  /**
   * Left out for search results, which can mix platforms.
   */
  icon?: Icons;
  header: string;
  rows: readonly { tovakPlayerId: string; destination: Platform['destination'] }[];
  telemetryContext?: TelemetryMessage['context'];
}

/**
 * Rows are keyed by player and not by position, so a row keeps its identity when the order changes
 * or others leave.
 */
const FriendsSection = ({ icon, header, rows, telemetryContext }: FriendsSectionProps) => (
  <View style={styles.section}>
    <HStack gap={DimensionSpace.Smaller} style={styles.header}>
      {icon && <Icon name={icon} size={IconSize.Medium} />}
      <Text bold>{header}</Text>
      <Badge count={rows.length} />
    </HStack>
    <LeavingRows
      items={rows}
      keyOf={({ tovakPlayerId }) => tovakPlayerId}
      renderItem={({ tovakPlayerId, destination }) => (
        <FirstPartyFriendRow
          tovakPlayerId={tovakPlayerId}
          telemetryDestination={destination}
          telemetryContext={telemetryContext}
        />
      )}
    />
  </View>
);

const styles = StyleSheet.create({
  empty: { flex: 1, paddingHorizontal: DimensionSpace.Medium },
  section: { marginTop: DimensionSpace.Smaller, marginBottom: DimensionSpace.Medium },
  header: { paddingHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Smaller },
});
