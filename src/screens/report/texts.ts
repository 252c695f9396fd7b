import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { __ } from '#/i18n/translate';
import { iconPlayerNetworkIdLookup } from '#/players/identity/PlayerIdentity';
import { LocationType } from './PlayerReport';
import { ReportCategory } from './sendReport';

export const reasonMap = (reason: ReportCategory): string =>
  reason === ReportCategory.Harassment
    ? __('TOVAK-MOBILE_REPORT_PLAYER-REASON_HARASSMENT')
    : __('TOVAK-MOBILE_REPORT_PLAYER-REASON_INAPPROPRIATE');

const locationKeys = {
  [LocationType.Chat]: 'TOVAK-MOBILE_REPORT_PLAYER-EXPERIENCE_CHAT',
  [LocationType.Profile]: 'TOVAK-MOBILE_REPORT_PLAYER-EXPERIENCE_PROFILE',
  [LocationType.Avatar]: 'TOVAK-MOBILE_REPORT_PLAYER-EXPERIENCE_PROFILE-IMAGE',
} as const;

export const locationMap = (location: LocationType): string => __(locationKeys[location]);

/** An account as a row shows it. */
export const getIdentityContentRowProps = ({ playerNetworkId, displayName }: PlayerInfo) => ({
  titleIcon: iconPlayerNetworkIdLookup[playerNetworkId],
  title: displayName,
});
