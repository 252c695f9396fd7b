/*
 * Builds the bottom sheet with a chat's further options: a header, an entry that opens the
 * player's info sheet, and the grievance options for the same player. The one player id it is
 * given goes to both entries, while the telemetry for the info sheet is put together at the press.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { GrievanceMenuOptions } from '#/players/actions/GrievanceMenuOptions';
import { getShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { useTolva } from '#/state';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdButtons, TestIdSheets } from '#/ui/testIds';

/** What else can be done about the player of a chat. */
export const ChatMoreSheet = observer(function ChatMoreSheet({ tovakPlayerId }: { tovakPlayerId: string }) {
  const tolva = useTolva();
  // The current screen is looked up inside the handler, so the telemetry names the one that is
  // current at the press, not at the last render.
  const showCard = () =>
    getShowPlayerInfoSheet(tolva, {
      tovakPlayerId,
      telemetryInfo: { pg_id: getCurrentTelemetryScreen(tolva), destination_name: 'chat_more' },
    });
  return (
    <BaseBottomSheetView testID={TestIdSheets.chatMore}>
      <MenuHeader title={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_TITLE')} />
      <MenuOption
        divider
        title={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_CTA_DETAILS')}
        icon={Icons.Profile}
        testID={TestIdButtons.showPlayerDetails}
        onPress={showCard}
      />
      <GrievanceMenuOptions
        tovakPlayerId={tovakPlayerId}
        reportTitle={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_CTA_REPORT')}
      />
    </BaseBottomSheetView>
  );
});
