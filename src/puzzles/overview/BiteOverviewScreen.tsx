/*
 * Draws the tab from the puzzle state, which it asks to load whenever the screen gains focus and
 * again when the app becomes active while the screen has it. The components are MobX observers, so
 * they redraw once the loaded values arrive. A tap on a tile picks the screen by the puzzle's type
 * and passes on only the puzzle's id, from which that screen finds the puzzle again.
 */
import { useFocusEffect } from '@react-navigation/native';
import { observer } from 'mobx-react-lite';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName, TabName } from '#/base/routeNames';
import { appStateStatus } from '#/device/appStatus';
import { __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { AccountButton } from '#/players/identity/AccountButton';
import { useTolva } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { TabScreen } from '#/ui/frames/TabScreen';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Divider } from '#/ui/primitives/Divider';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { TestIdScreens } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { BiteFeed } from '../feed/BiteFeed';
import type { BitePuzzle } from '../state/BitePuzzle';
import { useBiteState } from '../state/BiteState';
import { getPuzzlePlay } from '../state/PuzzlePlay';
import { getPuzzleInfo, PROVIDER_PREFIX, PuzzleType } from '../state/puzzleTypes';
import { BiteGlobalStatsArea } from './stats';

/** The Rudo tab: the day's puzzles, the player's stats and what friends have solved. */
export const BiteOverviewScreen = observer(function BiteOverviewScreen() {
  const tolva = useTolva();
  const state = useBiteState();
  // The effect runs on each focus and its returned function on blur, so the subscription lives
  // only while the tab is in front. The useCallback is needed: with a new function on each render
  // the effect would run again, and a load that causes a render would lead to the next load.
  useFocusEffect(
    useCallback(() => {
      void state.load();
      // Coming back from the background is no focus event for the navigator, so it needs a load of
      // its own.
      return tolva.subscribeToUpdates(appStateStatus, (status) => {
        if (status === 'active') void state.load();
      });
    }, [tolva, state]),
  );
  return (
    <TabScreen
      accountButton={<AccountButton />}
      name={TabName.Rudo}
      title={__skip('Rudo')}
      testID={TestIdScreens.bite}
    >
      <VStack style={styles.content}>
        <Text>{__skip('Your daily Rudo 🍪 of')}</Text>
        {state.isLoading && state.dailyPuzzles.length === 0 && <LoadingArea />}
        <View style={styles.tiles}>
          {state.dailyPuzzles.map((puzzle) => (
            <PuzzleTile key={puzzle.id} puzzle={puzzle} />
          ))}
        </View>
        <Divider style={styles.divider} />
        {(state.stats || !state.isLoading) && <BiteGlobalStatsArea stats={state.stats} />}
        <Divider style={styles.divider} />
        <BiteFeed />
      </VStack>
    </TabScreen>
  );
});

/**
 * Looks up the play inside its own observer, so that a change of isSolved redraws this tile and
 * not the whole screen.
 */
const PuzzleTile = observer(function PuzzleTile({ puzzle }: { puzzle: BitePuzzle }) {
  const { coreColors } = useTheme().theme;
  const { isSolved } = getPuzzlePlay(useTolva(), puzzle);
  return (
    <Pressable
      accessibilityRole="button"
      activeOpacity={0.7}
      onPress={() => globalNavigate(getPuzzleScreen(puzzle.type), { puzzleId: puzzle.id })}
      style={[styles.tile, { backgroundColor: coreColors[CoreColor.ModalBackground] }]}
    >
      <Text bold center>
        {getPuzzleInfo(puzzle.type).name}
      </Text>
      <Icon
        name={isSolved ? Icons.CheckCircle : Icons.Controller}
        color={isSolved ? CoreColor.SystemSuccess : CoreColor.TextIconShade}
        size={IconSize.Larger}
      />
    </Pressable>
  );
});

/**
 * The exact type is compared first, so ColorMixJam gets its own screen whatever its value begins
 * with. After that the prefix decides, and a type without it goes to the dev screen.
 */
function getPuzzleScreen(type: PuzzleType) {
  if (type === PuzzleType.ColorMixJam) return ScreenName.BitePuzzle;
  return type.startsWith(PROVIDER_PREFIX) ? ScreenName.BitePrototypePuzzle : ScreenName.BitePuzzleDev;
}

/**
 * Two tiles of 48% take up 96% of a row, and space-between puts the other 4% between them; a third
 * tile wraps onto the next row.
 */
const styles = StyleSheet.create({
  content: { marginHorizontal: DimensionSpace.Medium, marginBottom: DimensionSpace.Large },
  tiles: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: DimensionSpace.Small,
  },
  tile: {
    width: '48%',
    minHeight: 150,
    alignItems: 'center',
    justifyContent: 'center',
    gap: DimensionSpace.Small,
    padding: DimensionSpace.Medium,
    borderRadius: CoreBorderRadius.Small,
  },
  divider: { marginVertical: DimensionSpace.Medium },
});
