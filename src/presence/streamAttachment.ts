import { Disposable } from '#/base/Disposable';
import type { Disposer } from '#/base/Disposers';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { askAgain } from '#/data/askAgain';
import { reportStreamError } from '#/data/reportStreamError';
import { userState } from '#/data/user/userState';
import { isAppConnectedState } from '#/device/appStatus';
import { type Tolva, tolvaComputed } from '#/state';
import type { BaseStream } from '#/streams/BaseStream';
import { metricClientState } from '#/telemetry/metricClientState';
import { presenceSessionInitializedState } from './presenceSession';

/** A stream that holds for this long has recovered. */
const RECOVERY_MS = 15_000;

/** Whether server streams may run now. */
export const isReadyToAttachState = tolvaComputed({
  debugName: 'isReadyToAttach',
  get: ({ get }) =>
    get(userState).data !== undefined && get(presenceSessionInitializedState) && get(isAppConnectedState),
});

export interface StreamAttachmentOptions<Item> {
  /** In logs and metrics. */
  name: string;
  /** Answers a stream that is not started yet. */
  attach: () => BaseStream<Item>;
  /** Starts the stream and returns what releases it. `isReconnect`: it follows one that failed. */
  onStream: (stream: BaseStream<Item>, context: { isReconnect: boolean }) => Disposer;
  /** The stream is over. Another one will be attached. */
  onFailure?: (error: Error) => void;
}

/**
 * Keeps a server stream attached for as long as the gate is open. One that fails or ends is attached again, as whatever
 * fails is asked for again; each opening of the gate starts afresh.
 */
export function keepStreamAttached<Item>(tolva: Tolva, options: StreamAttachmentOptions<Item>): Disposer {
  return tolva.subscribeToUpdatesWithCleanup(
    isReadyToAttachState,
    (isReady) => {
      if (!isReady) return;
      const attachment = new StreamAttachment(tolva, options);
      attachment.attach();
      return () => attachment.dispose();
    },
    true,
  );
}

/** One opening of the gate: a stream and, after each failure, another one in its place. */
class StreamAttachment<Item> {
  private failures = 0;
  /** The current stream, or the wait for the next one. */
  private attempt = new Disposable();

  constructor(
    private readonly tolva: Tolva,
    private readonly options: StreamAttachmentOptions<Item>,
  ) {}

  attach(isReconnect = false): void {
    const current = this.startAttempt();
    const { name, attach, onStream } = this.options;
    const stream = attach();
    const timer = setTimeout(() => (this.failures = 0), RECOVERY_MS);
    current.addDisposer(() => clearTimeout(timer));
    current.addDisposer(
      stream.error.subscribe((error) => {
        reportStreamError(this.tolva.get(metricClientState), name, error);
        this.fail(`Stream '${name}' encountered an error, will try to reconnect`, error);
      }),
    );
    current.addDisposer(
      stream.end.subscribe(() => this.fail(`Stream '${name}' ended, will try to reconnect`)),
    );
    current.addDisposer(onStream(stream, { isReconnect }));
  }

  dispose(): void {
    this.attempt.dispose();
  }

  private startAttempt(): Disposable {
    this.attempt.dispose();
    return (this.attempt = new Disposable());
  }

  private fail(message: string, error?: Error) {
    LOG_ERROR_INTERNAL('ReconnectOnDisconnect', { message, error });
    this.options.onFailure?.(error ?? new Error(message));
    this.failures += 1;
    this.startAttempt().addDisposer(askAgain(this.tolva, this.failures, () => this.attach(true)));
  }
}
