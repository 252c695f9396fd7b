import { observer } from 'mobx-react-lite';
import { __ } from '#/i18n/translate';
import { isDefaultAvatar } from '#/players/identity/defaultAvatar';
import { useOtherPlayerInfoAccounts } from '#/players/identity/PlayerIdentity';
import { ContentRows } from '#/ui/rows/ContentRow';
import { isReportableFreeFormMessage } from '../chat/messages/TovakMessage';
import { LocationType } from './PlayerReport';
import type { ReportStepProps } from './ReportStepProps';
import { ReportCategory } from './sendReport';
import { getIdentityContentRowProps, locationMap, reasonMap } from './texts';

/** Only who has written something can have offended by it. */
const hasFreeFormMessageHistory = ({ conversation }: ReportStepProps): boolean =>
  conversation?.messages.some(isReportableFreeFormMessage) ?? false;

export function ReportReasonStep(step: ReportStepProps) {
  const toRow = (reason: ReportCategory, description: string) => ({
    title: reasonMap(reason),
    description,
    onPress: () => step.report.setReason(reason),
  });
  return (
    <ContentRows
      title={__('TOVAK-MOBILE_REPORT_PLAYER-SELECT_REASON_TITLE')}
      options={[
        toRow(ReportCategory.Inappropriate, __('TOVAK-MOBILE_REPORT_PLAYER-REASON_INAPPROPRIATE_DESC')),
        ...(hasFreeFormMessageHistory(step)
          ? [toRow(ReportCategory.Harassment, __('TOVAK-MOBILE_REPORT_PLAYER-REASON_HARASSMENT_DESC'))]
          : []),
      ]}
    />
  );
}

export const ReportSourceStep = observer(function ReportSourceStep(step: ReportStepProps) {
  const { report } = step;
  const otherAccounts = useOtherPlayerInfoAccounts(report.player.tovakPlayerId).data;
  const locations = [
    hasFreeFormMessageHistory(step) && LocationType.Chat,
    LocationType.Profile,
    !isDefaultAvatar(report.player.avatarUrls?.small) && LocationType.Avatar,
  ].filter((location) => location !== false);
  return (
    <ContentRows
      title={__('TOVAK-MOBILE_REPORT_PLAYER-EXPERIENCE_TITLE', {
        '%selectedReason%': reasonMap(ReportCategory.Inappropriate),
      })}
      options={locations.map((location) => ({
        title: locationMap(location),
        onPress: () => report.setLocation(location, otherAccounts.length > 0),
      }))}
    />
  );
});

export const ReportPlayerIdStep = observer(function ReportPlayerIdStep({ report }: ReportStepProps) {
  const otherAccounts = useOtherPlayerInfoAccounts(report.player.tovakPlayerId).data;
  return (
    <ContentRows
      title={__('TOVAK-MOBILE_REPORT_PLAYER-INAPPROPRIATE_PROFILE')}
      options={[report.player, ...otherAccounts].map((account) => ({
        ...getIdentityContentRowProps(account),
        onPress: () => report.setPlayerInfo(account),
      }))}
    />
  );
});
