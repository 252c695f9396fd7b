/*
 * Sends one JSON batch through `postReport`, with the account in the path and the key in a header,
 * and passes the status code back to the caller.
 */
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_INTERNAL, LogStyles, WARN_INTERNAL } from '#/base/logging';
import { setting } from '#/base/settings';
import { developmentServerUrl } from '#/platform/developmentServer';
import { operatingSystem } from '#/platform/operatingSystem';
import { postReport } from './postReport';

/** Posts a batch of metrics and gives the status code, or nothing when the build has no key for them. */
export async function postMetrics(
  key: string,
  accountId: number,
  payload: string,
): Promise<number | undefined> {
  if (!key || key === 'dev') {
    if (!__TEST__) {
      WARN_INTERNAL('New Relic', 'No key supplied to New Relic, not using it for posting metrics.');
    }
    // No request was made, so there is no status code to give.
    return undefined;
  }
  const collectorUrl = setting('metrics.url', developmentServerUrl);
  const statusCode = await postReport(`${collectorUrl}/v1/accounts/${accountId}/events`, payload, {
    'Content-Type': 'application/json',
    Accept: 'application/json',
    'Accept-Encoding': 'gzip, deflate, br',
    'User-Agent': `Tovak App/${operatingSystem}`,
    'Api-Key': key,
  });
  // Runs only after the request has settled, so a `postReport` that throws leaves neither line.
  // The payload is logged, but not the key.
  if (isDebugEnabled(DebugFeature.Metrics)) {
    LOG_INTERNAL('New Relic (events)', payload, LogStyles.network);
    LOG_INTERNAL('New Relic (statusCode)', statusCode, LogStyles.network);
  }
  return statusCode;
}
