import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { useBlockToggleControls } from '#/players/actions/useBlockToggleControls';
import { useReportControl } from '#/players/actions/useReportControl';
import { getShowPlayerInfoSheet } from '#/players/card/showPlayerInfoSheet';
import { getIsBlocked } from '#/social/blocking/blockList';
import { useTolva } from '#/state';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { MenuOption } from '#/ui/rows/MenuOption';
import { BaseBottomSheetView } from '#/ui/sheets/BaseBottomSheetView';
import { TestIdButtons, TestIdSheets } from '#/ui/testIds';

interface ChatMoreSheetProps {
  tovakPlayerId: string;
  orvelPlayerId: string;
}

/** What else can be done about the player of a chat. */
export const ChatMoreSheet = observer(function ChatMoreSheet({
  tovakPlayerId,
  orvelPlayerId,
}: ChatMoreSheetProps) {
  const tolva = useTolva();
  const isBlocked = getIsBlocked(tolva, orvelPlayerId);
  const toggleBlock = useBlockToggleControls(tovakPlayerId);
  const report = useReportControl(tovakPlayerId);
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
      <MenuOption
        divider
        title={__('TOVAK-MOBILE_CHAT_MORE-OPTIONS_CTA_REPORT')}
        icon={Icons.ReportPlayer}
        testID={TestIdButtons.reportCTA}
        onPress={report}
      />
      <MenuOption
        title={
          isBlocked
            ? __('TOVAK-MOBILE_PLAYER_ACTION_BLOCKED_UNBLOCK')
            : __('TOVAK-MOBILE_FRIEND-REQUESTS_ACTIONSHEET_CTA_BLOCK')
        }
        icon={Icons.Block}
        testID={isBlocked ? TestIdButtons.unblockCTA : TestIdButtons.blockCTA}
        onPress={toggleBlock}
      />
    </BaseBottomSheetView>
  );
});
