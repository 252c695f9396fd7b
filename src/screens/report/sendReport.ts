import { LOG_DEV, LOG_ERROR_DEV, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { isProductionBuild, isUsingDevservice } from '#/device/environment';
import { getAuthorization } from '#/net/accessToken';
import { fetchText } from '#/net/fetchText';
import { developmentServerUrl } from '#/platform/developmentServer';
import { operatingSystem } from '#/platform/operatingSystem';
import type { Tolva } from '#/state';
import { metricClientState } from '#/telemetry/metricClientState';

const SAL_ENDPOINT_PRODUCTION = setting('playerReports.prod', `${developmentServerUrl}/graphql`);
const SAL_ENDPOINT = setting('playerReports.test', `${developmentServerUrl}/graphql`);

/** Why a player is reported. */
export enum ReportCategory {
  Harassment = 'HARASSMENT',
  Inappropriate = 'INAPPROPRIATE',
}

/** What of a player is reported. */
export enum ReportGroup {
  Profile = 'profile',
  Chat = 'chat',
  Avatar = 'avatar',
}

/** The support service's names of the networks. */
export const contentSourceLookup: Readonly<Record<PlayerNetworkId, string>> = {
  [PlayerNetworkId.Orvel]: 'PELK_CI',
  [PlayerNetworkId.Steam]: 'STEAM',
  [PlayerNetworkId.Psn]: 'SONY',
  [PlayerNetworkId.Nintendo]: 'NINTENDO',
  [PlayerNetworkId.Epic]: 'EPIC',
  [PlayerNetworkId.Xbox]: 'MICROSOFT',
  [PlayerNetworkId.AppleGameCenter]: 'PELK_CI',
  [PlayerNetworkId.GooglePlay]: 'PELK_CI',
  [PlayerNetworkId.Discord]: 'DISCORD',
};

/** What the service is told; `pd` is the reported player's account. */
interface ReportInputs {
  [ReportGroup.Profile]: { pd: string; category: ReportCategory; locale: string; contentSource: string };
  [ReportGroup.Chat]: { pd: string; chatId: string; category: ReportCategory; locale: string };
  [ReportGroup.Avatar]: { pd: string; category: ReportCategory; locale: string };
}

const mutations: Readonly<Record<ReportGroup, { name: string; inputType: string; answerField: string }>> = {
  [ReportGroup.Profile]: {
    name: 'ReportPlayerDisplayName',
    inputType: 'PlayerDisplayNameReportCreateInput',
    answerField: 'playerDisplayNameReportCreate',
  },
  [ReportGroup.Chat]: {
    name: 'ReportChat',
    inputType: 'ChatReportCreateInput',
    answerField: 'chatReportCreate',
  },
  [ReportGroup.Avatar]: {
    name: 'ReportAvatar',
    inputType: 'PlayerAvatarReportCreateInput',
    answerField: 'playerAvatarReportCreate',
  },
};

interface SalAnswer {
  errors?: unknown;
  data: Readonly<Record<string, { success: boolean }>>;
}

/** Settles when the service has taken the report, and rejects in every other case. */
export async function sendReport<Group extends ReportGroup>(
  tolva: Tolva,
  group: Group,
  input: ReportInputs[Group],
): Promise<void> {
  const { name, inputType, answerField } = mutations[group];
  const query = `
  mutation ${name}($input: ${inputType}!) {
    ${answerField}(input: $input) {
      success
    }
  }
`;
  try {
    const data = await sendReportToVarnelUsingSAL(tolva, group, { query, variables: { input } });
    const success = data[answerField]?.success;
    if (success === undefined) throw new Error(`The answer has no ${answerField}`);
    tolva
      .getUntracked(metricClientState)
      .addEvent({ eventType: 'tovak_mobile_report_varnel', value: group, success });
    if (!success) throw new Error('No success reported');
  } catch (error) {
    LOG_DEV('Failed to report user', error, LogStyles.error);
    throw error;
  }
}

async function sendReportToVarnelUsingSAL(
  tolva: Tolva,
  group: ReportGroup,
  body: object,
): Promise<SalAnswer['data']> {
  if (isUsingDevservice(tolva)) throw new Error("Can't report a player using Devservice...");
  const authorization = await getAuthorization(tolva.getUntracked(tovakBindingsState));
  const endpoint = isProductionBuild(tolva) ? SAL_ENDPOINT_PRODUCTION : SAL_ENDPOINT;
  LOG_DEV('Reporting user', { endpoint, body }, LogStyles.network);
  const { ok, status, text } = await fetchText(endpoint, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Accept: 'application/json',
      'Accept-Encoding': 'gzip, deflate, br',
      'User-Agent': `Tovak App/${operatingSystem}`,
      ...authorization,
    },
    body: JSON.stringify(body),
  });
  // This one tells of the request, the other one of the report.
  tolva
    .getUntracked(metricClientState)
    .addEvent({ eventType: 'tovak_mobile_report_sal', value: group, success: ok });
  if (!ok) {
    LOG_ERROR_DEV('Failed to report user', { status, text });
    throw new Error(`Request failed with status ${status}: ${text}`);
  }
  const { errors, data } = JSON.parse(text) as SalAnswer;
  // An empty list is a failure, too.
  if (errors !== undefined && errors !== null) {
    LOG_ERROR_DEV('GraphQL errors', errors);
    throw new Error(`GraphQL errors: ${JSON.stringify(errors)}`);
  }
  LOG_DEV('Reported user', data, LogStyles.network);
  return data;
}
