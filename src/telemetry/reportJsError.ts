import type { Tolva } from '#/state';
import { metricClientState } from './metricClientState';

const REPORTED_STACK_LINES = 4;

/** Reports a script error at once, so that it gets out before the app goes down. */
export function reportJsError(tolva: Tolva, error: Error): Promise<void> {
  const client = tolva.get(metricClientState);
  client.addEvent({ eventType: 'tovak_mobile_js_error', ...getJsErrorEvent(error, REPORTED_STACK_LINES) });
  return client.flushQueue();
}

export function getJsErrorEvent(error: Error & { methodName?: unknown }, stackLines: number) {
  const { name, message, methodName } = error;
  const stack = truncateStackLines(error.stack?.split('\n') ?? [], stackLines);
  return {
    name: typeof methodName === 'string' ? `${name} (${methodName})` : name,
    message,
    stack,
    hash: stringHashCode(stack),
  };
}

/** Keeps the first and the last lines, and says how many it left out. */
export function truncateStackLines(lines: readonly string[], limit = 100): string {
  const left = lines.length - limit;
  const kept =
    left > 0
      ? [
          ...lines.slice(0, Math.ceil(limit / 2)),
          `< ...truncated ${left} lines... >`,
          ...lines.slice(lines.length - Math.floor(limit / 2)),
        ]
      : lines;
  return kept.join('\n').trim();
}

/** A number that groups equal texts. */
export function stringHashCode(text: string): number {
  let hash = 0;
  for (let index = 0; index < text.length; index++) {
    hash = (Math.imul(31, hash) + text.charCodeAt(index)) | 0;
  }
  return hash;
}
