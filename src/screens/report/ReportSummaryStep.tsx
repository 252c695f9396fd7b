/*
 * Shows the chosen reason, place and account before a report is sent, and the button that sends
 * it. Both parts read the same report, so the rows follow its form and the button its sending
 * state.
 */
import { observer } from 'mobx-react-lite';
import { __ } from '#/i18n/translate';
import { Avatar, AvatarSize } from '#/players/identity/Avatar';
import { Button } from '#/ui/controls/Button';
import { ContentRows } from '#/ui/rows/ContentRow';
import { LocationType } from './PlayerReport';
import type { ReportStepProps } from './ReportStepProps';
import { getIdentityContentRowProps, locationMap, reasonMap } from './texts';

/** What is about to be sent. */
export const ReportSummaryStep = observer(function ReportSummaryStep({ report }: ReportStepProps) {
  const { reason, location, playerInfo } = report.form;
  const isAboutAvatar = location === LocationType.Avatar;
  // A value that is not chosen yet leaves undefined or false in the list instead of a row. For an
  // avatar the picture appears in the row of the place, and the row of the account is left out.
  const rows = [
    reason && {
      prescription: __('TOVAK-MOBILE_REPORT_PLAYER-SUMMARY-REASON_SECTION'),
      title: reasonMap(reason),
    },
    location && {
      prescription: __('TOVAK-MOBILE_REPORT_PLAYER-SUMMARY-WHERE_SECTION'),
      title: locationMap(location),
      children: isAboutAvatar && playerInfo && (
        <Avatar hideStatusIndicator tovakPlayerId={playerInfo.tovakPlayerId} size={AvatarSize.Regular} />
      ),
    },
    playerInfo &&
      !isAboutAvatar && {
        prescription: __('TOVAK-MOBILE_REPORT_PLAYER-SUMMARY-PROFILE_SECTION'),
        ...getIdentityContentRowProps(playerInfo),
      },
  ];
  // The filter by type drops those gaps and also narrows the list to real rows.
  return (
    <ContentRows
      title={__('TOVAK-MOBILE_REPORT_PLAYER-SUMMARY_TITLE')}
      options={rows.filter((row) => typeof row === 'object')}
    />
  );
});

/**
 * The channel id is missing until the conversation has loaded. A report about a chat is then not
 * sent and the step stays, while reports about a profile or an avatar do not need the id.
 */
export const SubmitButton = observer(function SubmitButton({ report, conversation }: ReportStepProps) {
  return (
    <Button
      label={__('TOVAK-MOBILE_REPORT_PLAYER-SUMMARY_CTA_SUBMIT')}
      isLoading={report.isSubmitting}
      onPress={() => void report.submitReport(conversation?.channelId)}
    />
  );
});
