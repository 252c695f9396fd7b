import { DebugFeature, isAppDebugEnabled, isDebugEnabled } from '#/base/buildFlags';
import { logBindings } from '#/base/logging';
import type { Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import type { ClientFactory, ConnectParams } from './ClientFactory';
import type { ItemClient, OutgoingRtmData, RtmData } from './codec';
import { getMessageRequestId } from './requests';

/** Whoever has one can log in as the user: none gets into a log, wherever in a message it stands. */
const secrets = ['token', 'sessionKey', 'forceDisconnectSessionKey'];
/** What the title tells or nobody needs. */
const wrapping = ['isRtm', 'isSocial', 'requestId', 'header'];
const omitted: ReadonlySet<string> = new Set([...secrets, ...wrapping]);

const toLogText = (item: object) =>
  JSON.stringify(item, (key, value: unknown) => (omitted.has(key) ? undefined : value));

/** Writes every item in either direction to the logs for which a developer has asked. */
export function messageLoggingFactory(
  factory: ClientFactory<ConnectParams<RtmData>, ItemClient>,
  tolva: Tolva,
  logsToConsole = isDebugEnabled(DebugFeature.RTM),
  logsToApp = isAppDebugEnabled(DebugFeature.RTM),
): ClientFactory<ConnectParams<RtmData>, ItemClient> {
  if (!__INTERNAL__ || !(logsToConsole || logsToApp)) return factory;

  const logMessage = (direction: 'recv' | 'send', item: RtmData | OutgoingRtmData) => {
    const requestId = getMessageRequestId(item) ?? '';
    const text = toLogText(item);
    if (logsToConsole) logBindings(`RTM ${direction}(${requestId})`, JSON.parse(text), false);
    if (logsToApp) {
      const message = `RTM ${direction} (${requestId}) ${text}`;
      tolva.get(devLogState).addLog({ type: DevLogType.Chat, message });
    }
  };

  return async (params) => {
    const { sendData } = await factory({
      ...params,
      receiveData: (item) => {
        logMessage('recv', item);
        params.receiveData(item);
      },
    });
    return {
      sendData: (item) => {
        logMessage('send', item);
        return sendData(item);
      },
    };
  };
}
