/*
 * Reports to telemetry what the user does with friend requests. A press is reported when it
 * happens, the outcome once the server has answered, and some outcomes are also counted as
 * metrics. Press and outcome take the same RequestOrigin, so both can be traced to the same place
 * on the screen.
 */
import type { Tolva } from '#/state';
import {
  getFriendTelemetryContext,
  getFriendTelemetrySource,
  triggerTelemetryMessageWithContext,
  type TelemetryMessage,
} from '#/telemetry/messages';
import { metricClientState } from '#/telemetry/metricClientState';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { getVeskClient } from '#/telemetry/veskClientState';

/** Where on the screen the user acts, for telemetry. */
export interface RequestOrigin {
  destinationName: string;
  context?: TelemetryMessage['context'];
  messageId?: string;
  index?: TelemetryMessage['index'];
}

/** How telemetry names a request: who asked, then who was asked. */
export const getFriendRequestId = (senderId: string, targetId: string): string => `${senderId}-${targetId}`;

/**
 * Without a messageId the destination name serves as one, here and in reportOutcome, so both
 * reports agree on it.
 */
export function reportPress(
  tolva: Tolva,
  tovakPlayerId: string,
  option: string,
  { destinationName, context, messageId = destinationName, index }: RequestOrigin,
): void {
  triggerTelemetryMessageWithContext(tolva, tovakPlayerId, undefined, {
    pg_id: getCurrentTelemetryScreen(tolva),
    destination_name: destinationName,
    msg_id: messageId,
    option,
    ...(index && { index }),
    ...(context && { context }),
  });
}

export function reportOutcome(
  tolva: Tolva,
  outcome: { action: string; friend: string; requestId: string; error?: Error },
  { destinationName, context, messageId = destinationName }: RequestOrigin,
): void {
  // A success has no error, so its status_code is undefined; a failure carries the message of the
  // error.
  getVeskClient(tolva).triggerFriends({
    action: outcome.action,
    friend: outcome.friend,
    friend_invite_id: outcome.requestId,
    source: getFriendTelemetrySource(tolva, messageId),
    status_code: outcome.error?.message,
    context: getFriendTelemetryContext(tolva, context),
  });
}

export function countOutcome(tolva: Tolva, action: string, error?: Error): void {
  // The error flag is set for successes too, as false, so the share of failures can be worked out
  // from these events alone.
  tolva.get(metricClientState).addEvent({
    eventType: 'tovak_mobile_friends',
    action,
    error: Boolean(error),
    error_code: error?.message,
  });
}
