/*
 * Lists the players the user has blocked, or an explanation when there are none. The block list's
 * state goes to a presenter together with the rows and the empty area, while a growing list
 * decides how many rows are rendered so far.
 */
import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { PlayerRow } from '#/players/rows/PlayerRow';
import { blockedPlayersWithLoadedPlayerInfo } from '#/social/blocking/blockList';
import { useTolvaGet } from '#/state';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { VStack } from '#/ui/primitives/Stack';
import { useGrowingList } from '#/ui/rows/useGrowingList';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { FragmentStorePresenter } from '#/ui/states/FragmentPresenters';
import { MobileDynamicTestId } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';

/**
 * As an observer it renders again when MobX state that it reads changes, so the rows can follow
 * the block list.
 */
export const BlockedPlayersScreen = observer(function BlockedPlayersScreen() {
  const blockedPlayers = useTolvaGet(blockedPlayersWithLoadedPlayerInfo);
  // Data that hasn't arrived gives an empty list as well, so the length alone can't tell "not
  // loaded" from "nobody blocked". That is why the presenter gets the state besides the flag for
  // the empty area.
  const players = blockedPlayers.data ?? [];
  // Rows are built from the shown part, not from all players. The end element has to stay after
  // the last row, in the same stack.
  const { shown, end } = useGrowingList(players);
  return (
    <SubScreen
      name={ScreenName.BlockedPlayers}
      title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_BLOCKED-PLAYERS')}
    >
      <FragmentStorePresenter
        debugName="BlockedPlayersScreen"
        state={blockedPlayers}
        showEmptyArea={players.length === 0}
        emptyArea={
          <EmptyArea
            icon={Icons.Block}
            title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_BLOCKED-PLAYERS_EMPTY_TITLE')}
            body={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_BLOCKED-PLAYERS_EMPTY_DESC')}
          />
        }
      >
        <VStack gap={DimensionSpace.Large} style={styles.list}>
          {shown.map(({ tovakPlayerId, orvelPlayerId }) => (
            <PlayerRow
              key={tovakPlayerId}
              testID={MobileDynamicTestId.blockedPlayerRow(orvelPlayerId)}
              tovakPlayerId={tovakPlayerId}
              telemetryDestination={TelemetryDestination.SearchResults}
            />
          ))}
          {end}
        </VStack>
      </FragmentStorePresenter>
    </SubScreen>
  );
});

/**
 * Belongs to the stack of rows; the empty area is handed over separately and doesn't get this
 * padding.
 */
const styles = StyleSheet.create({ list: { paddingVertical: DimensionSpace.Medium } });
