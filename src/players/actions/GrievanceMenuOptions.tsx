/*
 * Draws two menu rows for a player: one that reports them, one that blocks or unblocks them.
 * Neither row carries out its action here; a press runs a hook's control, which closes the open
 * sheets and goes to the screen for it. The label and test id of the second row follow the block
 * list live.
 */
import { observer } from 'mobx-react-lite';
import { Icons } from '#/base/icons';
import { __ } from '#/i18n/translate';
import { useIsBlocked } from '#/social/blocking/blockList';
import { MenuOption } from '#/ui/rows/MenuOption';
import { TestIdButtons } from '#/ui/testIds';
import { useBlockToggleControls } from './useBlockToggleControls';
import { useReportControl } from './useReportControl';

interface GrievanceMenuOptionsProps {
  tovakPlayerId: string;
  reportTitle: string;
  /** Other options follow. */
  divider?: boolean;
}

/** Reports a player, and blocks or unblocks them. */
export const GrievanceMenuOptions = observer(function GrievanceMenuOptions({
  tovakPlayerId,
  reportTitle,
  divider,
}: GrievanceMenuOptionsProps) {
  // Decides the label and test id alone. The control below reads the block list again when
  // pressed, so it doesn't depend on this value.
  const isBlocked = useIsBlocked(tovakPlayerId);
  const toggleBlock = useBlockToggleControls(tovakPlayerId);
  const report = useReportControl(tovakPlayerId);
  // The report row has its divider in every case, as the block row comes after it.
  return (
    <>
      <MenuOption
        divider
        title={reportTitle}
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
        divider={divider}
        onPress={toggleBlock}
      />
    </>
  );
});
