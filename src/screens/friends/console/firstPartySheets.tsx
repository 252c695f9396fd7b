/*
 * Opens the bottom sheets that explain where platform friends are found. Each of the two exported
 * hooks returns a function to call from a press handler, and both go through useShowExplanations,
 * which builds the scrolling texts and the header with its close button. They differ in the sheet
 * id and the list of explanations; the first also sends telemetry and adds a footer that leads to
 * the Discover tab.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import { SheetId, TabName } from '#/base/routeNames';
import { __, type TextKey } from '#/i18n/translate';
import { showTab } from '#/overlays/navigation';
import { useSheet } from '#/overlays/sheetQueue';
import { useTolva } from '#/state';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { useVeskClient } from '#/telemetry/veskClientState';
import { TelemetryDestination } from '#/telemetry/vocabulary';
import { Button } from '#/ui/controls/Button';
import { VStack } from '#/ui/primitives/Stack';
import { TextBlock } from '#/ui/primitives/TextBlock';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { DimensionSpace } from '#/ui/theme/scales';

/**
 * The title key also serves as the React key of its block, so a title may occur only once within a
 * list.
 */
type Explanation = readonly [title: TextKey, text: TextKey];

const whereTheyAre: readonly Explanation[] = [
  ['TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_TITLE1', 'TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_BODY1'],
  ['TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_TITLE2', 'TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_BODY2'],
  ['TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_TITLE3', 'TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_BODY3'],
];
/**
 * The first title is the same as in whereTheyAre but goes with another body. That is no clash,
 * since a sheet shows just one of the lists.
 */
const howToFindThem: readonly Explanation[] = [
  ['TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_TITLE1', 'TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_BODY1B'],
  ['TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_TITLE4', 'TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_BODY4'],
];

/** Explains why the friends of the user's games aren't all here, and leads to where they are found. */
export function useShowFirstPartyFriendsSheet(): () => void {
  const tolva = useTolva();
  const veskClient = useVeskClient();
  const showExplanations = useShowExplanations();
  return () => {
    // Runs on the press and before the sheet is requested, so the screen reported is the one the
    // user pressed on.
    triggerTelemetryMessage(veskClient, {
      pg_id: getCurrentTelemetryScreen(tolva),
      destination_name: TelemetryDestination.MissingFriends,
      msg_id: TelemetryDestination.MissingFriends,
    });
    showExplanations(SheetId.FirstPartyFriends, whereTheyAre, <FindFriendsFooter />);
  };
}

/** The same for who looks at their platform friends already. */
export function useShowFirstPartyFriendsLearnMoreSheet(): () => void {
  const showExplanations = useShowExplanations();
  return () => showExplanations(SheetId.FirstPartyFriendsLearnMore, howToFindThem);
}

/**
 * The sheet is taken from a hook during render, while the returned function holds no hooks and can
 * run later in a handler.
 */
function useShowExplanations() {
  const sheet = useSheet();
  return (id: SheetId, explanations: readonly Explanation[], footer?: ReactElement) => {
    // The footer stands outside the scroll view, so its button stays in place while the texts
    // scroll. Without a footer nothing is drawn there.
    const content = () => (
      <>
        <BottomSheetScrollView bounces={false} style={styles.scroll}>
          <VStack gap={DimensionSpace.Medium} style={styles.blocks}>
            {explanations.map(([title, text]) => (
              <TextBlock key={title} title={__(title)} text={__(text)} />
            ))}
          </VStack>
        </BottomSheetScrollView>
        {footer}
      </>
    );
    // The height is fixed at 90% instead of following the content, which gives the scroll view
    // with its flex of 1 a definite space to fill. The result isn't awaited, as nothing here
    // depends on it.
    void sheet.showSheet(id, content, {
      sheetHandleExtraElement: (
        <MenuHeader
          title={__('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_HEADER')}
          buttonRight={{
            icon: Icons.X,
            accessibilityLabel: __('BUTTON_CLOSE'),
            onPress: () => sheet.closeAllSheets(),
          }}
        />
      ),
      modalOptions: { enableDynamicSizing: false, snapPoints: ['90%'] },
    });
  };
}

/**
 * A component of its own, so that it can use hooks although it is handed over as a finished
 * element.
 */
function FindFriendsFooter() {
  const sheet = useSheet();
  const { bottom } = useSafeAreaInsets();
  const findFriends = () => {
    // The sheets go first, so that none is left lying over the tab that opens.
    sheet.closeAllSheets();
    showTab(TabName.Discover);
  };
  return (
    <View style={[styles.footer, { paddingBottom: bottom + DimensionSpace.Medium }]}>
      <Button label={__('TOVAK-MOBILE_FRIENDS-LIST_1P-FRIENDS_CTA_FIND-FRIENDS')} onPress={findFriends} />
    </View>
  );
}

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  blocks: { marginHorizontal: DimensionSpace.Medium, marginVertical: DimensionSpace.Large },
  footer: { paddingHorizontal: DimensionSpace.Medium, paddingTop: DimensionSpace.Medium },
});
