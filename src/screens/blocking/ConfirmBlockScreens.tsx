/*
 * Asks the user to confirm blocking or unblocking a player. Both routes lead to one shared screen,
 * which takes its texts, icons and names from a table by action. The player's info unlocks the
 * question and the buttons together, and a yes runs the action and then closes the screen.
 */
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { usePlayerInfo } from '#/data/players/playerInfoAccessors';
import { __ } from '#/i18n/translate';
import { useCloseScreen } from '#/overlays/navigation';
import type { ScreenProps } from '#/overlays/routeParams';
import { useBlockOrUnblockUser } from '#/players/actions/useBlockOrUnblockUser';
import { TelemetryAction } from '#/telemetry/vocabulary';
import { ConfirmOrCancel } from '#/ui/controls/ConfirmOrCancel';
import { SubScreen } from '#/ui/frames/SubScreen';
import { VStack } from '#/ui/primitives/Stack';
import { ContentRows } from '#/ui/rows/ContentRow';
import { LoadingArea } from '#/ui/states/LoadingArea';
import { TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';

/**
 * Both entries have the same fields, with undefined where one has no value, so the shared screen
 * can destructure either without a check. The const assertion keeps the translation keys as
 * literal types and each consequence as a pair of icon and key. The order of the consequences is
 * the order on the screen.
 */
const screens = {
  [TelemetryAction.Block]: {
    name: ScreenName.Block,
    testID: undefined,
    title: 'TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_BLOCK',
    question: 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK-PLAYER_TITLE',
    description: undefined,
    consequences: [
      [Icons.RemoveFriend, 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK_PLAYER_CRITERIA-A'],
      [Icons.Block, 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK_PLAYER_CRITERIA-B'],
      [Icons.Notified, 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK_PLAYER_CRITERIA-C'],
      [Icons.Settings, 'TOVAK-MOBILE_REPORT_PLAYER-BLOCK_PLAYER_CRITERIA-D'],
    ],
  },
  [TelemetryAction.Unblock]: {
    name: ScreenName.Unblock,
    testID: TestIdScreens.unblock,
    title: 'TOVAK-MOBILE_PLAYER_ACTION_BLOCKED_UNBLOCK',
    question: 'TOVAK-MOBILE_UNBLOCK_PLAYER-CONFIRM_PAGE_TITLE',
    description: 'TOVAK-MOBILE_UNBLOCK_PLAYER-CONFIRM_PAGE_DESC',
    consequences: [
      [Icons.AddFriends, 'TOVAK-MOBILE_UNBLOCK_PLAYER-CONFIRM_PAGE_CRITERIA-A'],
      [Icons.Controller, 'TOVAK-MOBILE_UNBLOCK_PLAYER-CONFIRM_PAGE_CRITERIA-B'],
      [Icons.Chat, 'TOVAK-MOBILE_UNBLOCK_PLAYER-CONFIRM_PAGE_CRITERIA-C'],
    ],
  },
} as const;

/**
 * The action is fixed by the route and not by a param, so a caller hands over nothing but the
 * player's id.
 */
export const BlockScreen = ({ route }: ScreenProps<ScreenName.Block>) => (
  <ConfirmScreen action={TelemetryAction.Block} tovakPlayerId={route.params.tovakPlayerId} />
);

export const UnblockScreen = ({ route }: ScreenProps<ScreenName.Unblock>) => (
  <ConfirmScreen action={TelemetryAction.Unblock} tovakPlayerId={route.params.tovakPlayerId} />
);

interface ConfirmScreenProps {
  /**
   * Derived from the table, so an action without an entry there doesn't compile.
   */
  action: keyof typeof screens;
  tovakPlayerId: string;
}

/** Says what will change and asks for a yes. It can be left also while the player isn't known. */
const ConfirmScreen = observer(function ConfirmScreen({ action, tovakPlayerId }: ConfirmScreenProps) {
  const { name, testID, title, question, description, consequences } = screens[action];
  const close = useCloseScreen();
  const [isLoading, setLoading] = useState(false);
  // Undefined until the info has arrived. Until then a loading area stands in for the question and
  // there is no footer, so nobody can confirm before seeing whom it concerns.
  const { data: player } = usePlayerInfo(tovakPlayerId);
  // Bound to the same action that picked the texts, so what is asked and what is done can't
  // differ.
  const blockOrUnblock = useBlockOrUnblockUser(tovakPlayerId, action);
  // The loading state is set before the request starts, so the buttons show it at once. The screen
  // closes after the await, which keeps it in place while the request is under way.
  const confirm = async () => {
    setLoading(true);
    await blockOrUnblock();
    close();
  };
  // The usual way back is hidden and an X takes its place, which closes just as the cancel button
  // does. The last consequence is marked by its index: 3 of the four for blocking, 2 of the three
  // for unblocking.
  return (
    <SubScreen
      hideGoBack
      name={name}
      testID={testID}
      title={__(title)}
      subtitle={player?.displayName}
      iconButton={{
        icon: Icons.X,
        accessibilityLabel: __('TOVAK-MOBILE_NARRATION_NAVIGATION_BACK'),
        onPress: close,
      }}
      staticFooterContent={
        player && (
          <VStack style={styles.footer}>
            <ConfirmOrCancel isLoading={isLoading} onConfirm={() => void confirm()} onCancel={close} />
          </VStack>
        )
      }
    >
      {player ? (
        <VStack style={styles.content}>
          <ContentRows
            title={__(question, { '%playerID%': player.displayName })}
            description={description && __(description)}
            options={consequences.map(([titleIcon, text], index) => ({
              titleIcon,
              title: __(text),
              isLastItem: index === consequences.length - 1,
            }))}
          />
        </VStack>
      ) : (
        <LoadingArea />
      )}
    </SubScreen>
  );
});

const styles = StyleSheet.create({
  footer: { paddingVertical: DimensionSpace.Medium },
  content: { paddingTop: DimensionSpace.Large },
});
