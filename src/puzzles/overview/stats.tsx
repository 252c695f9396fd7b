/*
 * Two text blocks drawn from the player's stats, which the caller passes in; nothing is loaded
 * here. They treat absence differently: the global block says that there are no stats, while the
 * streak block draws nothing and so leaves no empty heading.
 */
import { Icons } from '#/base/icons';
import { __skip } from '#/i18n/translate';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace } from '#/ui/theme/scales';
import type { BitePuzzle } from '../state/BitePuzzle';
import type { PlayerStats } from '../state/records';

/** What the player has gathered over all puzzles. */
export function BiteGlobalStatsArea({ stats }: { stats?: PlayerStats }) {
  // The overview screen shows this area without stats only when nothing is loading, so the notice
  // doesn't stand in for a spinner.
  if (!stats) return <Text>{__skip('No stats loaded')}</Text>;
  return (
    <VStack gap={DimensionSpace.Smaller}>
      <Text bold>{__skip('Global Stats')}</Text>
      <Text>{__skip(`Total XP: ${stats.totalXp}`)}</Text>
      <Text>{__skip(`Total completed: ${stats.totalPuzzlesCompleted}`)}</Text>
    </VStack>
  );
}

/** On how many days in a row the player has solved puzzles of this type. */
export function BiteStreakStatsArea({ stats, puzzle }: { stats?: PlayerStats; puzzle?: BitePuzzle }) {
  // Undefined if the puzzle or the stats are missing, or if there is no streak for this type; all
  // these cases end in the null below.
  const streak = puzzle && stats?.puzzleStreaks[puzzle.type];
  if (!streak) return null;
  return (
    <VStack gap={DimensionSpace.Smaller}>
      <HStack>
        <Icon name={Icons.Info} size={IconSize.Large} />
        <Text bold>{__skip('Streak Info')}</Text>
      </HStack>
      <HStack wrap gap={DimensionSpace.Medium}>
        <Text>{__skip(`Current: ${streak.current}`)}</Text>
        <Text>{__skip(`Longest: ${streak.longest}`)}</Text>
      </HStack>
      <HStack wrap gap={DimensionSpace.Medium}>
        <Text>{__skip(`Saves (max 2): ${streak.freezesAvailable}`)}</Text>
        <Text>{__skip(`Days to next save: ${streak.daysUntilNextFreeze}`)}</Text>
      </HStack>
    </VStack>
  );
}
