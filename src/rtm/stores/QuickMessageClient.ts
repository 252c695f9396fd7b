/*
 * Builds the chat client by wrapping one factory in the next: socket, decoded items, requests,
 * session, conversations and, outermost, token sign-in. ReconnectingClient receives the finished
 * factory and drives it; the subclass adds an error metric for each connection and the pause
 * between failed attempts.
 */
import { FeatureId, isFeatureEnabled } from '#/device/featureToggles';
import { MobileProductId } from '#/device/productIds';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { signInState, type Tolva } from '#/state';
import { MetricTypeCount } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import { type OutgoingRtmData, rtmProtobufFactory, type RtmData } from '../connection/codec';
import { addRequestMetrics, createFactoryTimer, measureEventToMetric } from '../connection/measurements';
import { messageLoggingFactory } from '../connection/messageLogging';
import { ReconnectingClient } from '../connection/ReconnectingClient';
import { rtmConnectionFactory } from '../connection/requests';
import { getRtmUrl } from '../connection/rtmUrl';
import { rtmSessionFactory } from '../connection/session';
import { readTokenInfo, tokenAuthFactory } from '../connection/tokenAuthentication';
import { configuredWebSocketFactory } from '../connection/webSocket';
import type { GroupChatOptions } from '../groups/GroupChatManager';
import { GroupServiceClient } from '../groups/GroupServiceClient';
import { ChatMemory } from '../conversations/ChatMemory';
import { quickMessageFactory, type RtmSession } from '../conversations/quickMessageFactory';

/** The layers of one connection, from the socket up. */
function createClientFactory(tolva: Tolva, getUrl: () => string) {
  // Runs once for each client, from the constructor, so what is created here is shared by the
  // connections that the client makes later.
  const measure = measureEventToMetric(tolva.get(metricClientState));
  const withTimer = createFactoryTimer(measure);

  const socket = configuredWebSocketFactory(getUrl, tolva);
  const items = rtmProtobufFactory(withTimer('RTM.WebsocketConnect', socket));
  const requests = rtmConnectionFactory(messageLoggingFactory(items, tolva));
  const session = rtmSessionFactory(addRequestMetrics(measure, requests), tolva.get(signInState));
  // The ChatMemory and the group options are created along with the factory, not with a session,
  // so they outlast a reconnect. The message hook in between resolves to the messages unchanged.
  const conversations = quickMessageFactory(
    withTimer('RTM.LoginSession', session),
    tolva,
    (messages) => Promise.resolve(messages),
    groupChatFor(tolva),
    new ChatMemory(tolva.get(signInState)),
  );
  return tokenAuthFactory(
    MobileProductId,
    () => readTokenInfo(tolva),
    withTimer('RTM.LoadQmConversation', conversations),
  );
}

/** Whether there is group chat is settled here, for as long as the client lives. */
function groupChatFor(tolva: Tolva): GroupChatOptions {
  const isEnabled = isFeatureEnabled(tolva, FeatureId.GroupChat);
  return { isEnabled, groupServiceClient: new GroupServiceClient(tolva.get(tovakGrpcApiState)) };
}

/** The app's one chat client. */
export class QuickMessageClient extends ReconnectingClient<RtmData, OutgoingRtmData, RtmSession> {
  constructor(tolva: Tolva, getUrl = () => getRtmUrl(tolva)) {
    super(createClientFactory(tolva, getUrl));
    const metricClient = tolva.get(metricClientState);
    // Subscribes anew for each connection, so that the duration counts from that connection's
    // start. Errors before the first connection are not counted here.
    this.onConnected(() => {
      const connectedAt = performance.now();
      // The returned disposer ends the subscription when the connection is left. Without it each
      // reconnect would add a listener, and one error would be counted several times.
      return this.onError(({ message }) =>
        metricClient.addEvent({
          metric: MetricTypeCount.StreamError,
          value: 'QM.Connection',
          duration: performance.now() - connectedAt,
          message,
        }),
      );
    });
  }

  /** Many phones that lost the same service come back to it slowly. */
  override failureBackoffMs(connectAttempts: number): number {
    // Three seconds for each attempt, plus a minute beyond 10 attempts and another beyond 20:
    // attempt 10 waits 30 s, attempt 11 waits 33 + 60 = 93 s, attempt 21 waits 63 + 120 = 183 s.
    const pauses = Number(connectAttempts > 10) + Number(connectAttempts > 20);
    return connectAttempts * 3000 + pauses * 60_000;
  }
}
