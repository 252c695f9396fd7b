/*
 * Opens and closes a foreground session, which lives in the client's uiFocusSession. The start
 * only builds its event and stores it there; the end queues that event and then triggers the
 * closing one under the same id. Without an account id no session begins, and without a session
 * the end does nothing.
 */
import { LOG_DEV, LogStyles } from '#/base/logging';
import type { UiSource, VeskClient } from './VeskClient';

/** A start that follows a push notification this closely belongs to it. */
const PUSH_OPENING_MS = 3000;

/** Begins a stretch of time in the foreground. */
export function triggerTelemetrySessionStart(source: UiSource, client: VeskClient): void {
  const accountId = client.info?.brannicId;
  if (!accountId) {
    LOG_DEV('Trying to track session start without a valid user session.', undefined, LogStyles.error);
    return;
  }
  const now = Date.now();
  const running = client.uiFocusSession;
  // After a push start at 10,000 ms, a start at 12,999 is dropped and one at 13,000 replaces the
  // session.
  if (running?.source === 'push_notification' && now - running.startedAt < PUSH_OPENING_MS) {
    LOG_DEV(
      'Trying to track normal session with recently opened from push notification',
      undefined,
      LogStyles.error,
    );
    return;
  }
  // The random part, 0 to 9999, makes a clash unlikely when two ids fall in the same millisecond.
  const id = `uslt-${accountId}-${now}-${Math.floor(Math.random() * 10_000)}`;
  const startEvent = client.createEventData('ui_focus_start', {
    uisid: id,
    status: 'success',
    ui_source: source,
  });
  client.uiFocusSession = { id, source, startedAt: now, startEvent };
}

export function triggerTelemetrySessionEnd(client: VeskClient): void {
  const ended = client.uiFocusSession;
  if (!ended) {
    LOG_DEV('trackSessionEnd called without a valid session ID.', undefined, LogStyles.warning);
    return;
  }
  // Cleared before anything is sent, so that a second call finds no session and can't report the
  // same one twice.
  client.uiFocusSession = undefined;
  client.addEventToQueue(ended.startEvent);
  // The duration is in whole seconds, rounded down: 2,999 ms gives 2.
  client.triggerUiFocusEnd({
    uisid: ended.id,
    end_reason: 'normal',
    sdur: Math.floor((Date.now() - ended.startedAt) / 1000),
  });
}
