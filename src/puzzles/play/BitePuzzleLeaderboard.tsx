/*
 * Lists the results that the puzzle looks up in the state. It fetches nothing itself: the caller
 * has to see to the sync, and as an observer the list redraws when a later one brings new entries.
 * Entries keep the order in which they come, since nothing here sorts them, and the player's own
 * row is set off by a background.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { toAccountPlayerId } from '#/data/playerIdentity';
import { useUserId } from '#/data/user/userState';
import { __skip } from '#/i18n/translate';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import type { BitePuzzle } from '../state/BitePuzzle';
import { formatPlayTime } from '../state/formatPlayTime';

/** How the player's friends did. */
export const BitePuzzleLeaderboard = observer(function BitePuzzleLeaderboard({
  puzzle,
}: {
  puzzle: BitePuzzle;
}) {
  const { leaderboard } = puzzle;
  const userId = useUserId().data;
  const { coreColors } = useTheme().theme;
  // Added to a row when its id equals the user's. While the user id is undefined, no row is
  // marked.
  const own = [styles.own, { backgroundColor: coreColors[CoreColor.TransparentLight100] }];
  // Covers a missing leaderboard and an empty one alike. The entries are counted before the filter
  // below takes out those whose value is zero or absent.
  if (!leaderboard?.entries.length) return <Text>{__skip('No leaderboard found/synced')}</Text>;
  return (
    <VStack>
      <HStack>
        <Icon name={Icons.Friends} size={IconSize.Large} />
        <Text bold>{__skip('Friends Leaderboard')}</Text>
      </HStack>
      <Text color={CoreColor.TextIconShade}>
        {__skip(`Your global position: ${leaderboard.globalPercentile}%`)}
      </Text>
      {leaderboard.entries
        .filter(({ value }) => value)
        .map(({ playerId, rank, value }) => (
          <HStack key={playerId} style={[styles.entry, playerId === userId && own]}>
            <Headline center size={TextSize.Size4} style={styles.rank}>
              {rank}
            </Headline>
            <PlayerRow
              tovakPlayerId={toAccountPlayerId(playerId)}
              telemetryDestination={TelemetryDestination.EmptyState}
              extraInformation={<Text bold>{__skip(`${formatPlayTime(value)}s`)}</Text>}
              style={styles.player}
            />
          </HStack>
        ))}
    </VStack>
  );
});

/**
 * The fixed width of the rank lines up the players whether it has one digit or two, and flex gives
 * them the rest of the row.
 */
const styles = StyleSheet.create({
  entry: { paddingEnd: DimensionSpace.Smaller },
  own: { paddingVertical: DimensionSpace.Smaller, borderRadius: CoreBorderRadius.Medium },
  rank: { width: 50 },
  player: { flex: 1 },
});
