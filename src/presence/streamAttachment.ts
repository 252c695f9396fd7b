import { Disposers, type Disposer } from '#/base/Disposers';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { throttle } from '#/base/throttle';
import { TimeoutHandler } from '#/base/TimeoutHandler';
import { reportStreamError } from '#/data/reportStreamError';
import { runQuery } from '#/data/runQuery';
import { userState } from '#/data/user/userState';
import { appInternetState, appStateStatus } from '#/device/appStatus';
import { t } from '#/schema/t';
import { type Tolva, tolvaComputed } from '#/state';
import { BaseStream } from '#/streams/BaseStream';
import { metricClientState } from '#/telemetry/metricClientState';
import { presenceSessionInitializedState } from './presenceSession';

/** Failures within this time are one. */
const RECONNECT_THROTTLE_WAIT = 1000;
/** Before every attempt but the first. */
const RECONNECT_DELAY = 5000;
const MAX_ATTEMPTS = 3;
/** A stream that holds for this long has recovered. */
const SUCCESS_CHECK_DELAY = 15_000;

/** Whether server streams may run now. */
export const isReadyToAttachState = tolvaComputed({
  debugName: 'isReadyToAttach',
  get: ({ get }) =>
    get(userState).data !== undefined &&
    get(presenceSessionInitializedState) &&
    get(appStateStatus) === 'active' &&
    get(appInternetState),
});

export interface StreamAttachmentOptions<Item> {
  /** In logs and metrics. */
  name: string;
  /** Answers a stream that is not started yet. */
  attach: () => BaseStream<Item> | Promise<BaseStream<Item>>;
  /** Starts the stream and returns what releases it. `isReconnect`: it follows one that failed. */
  onStream: (stream: BaseStream<Item>, context: { isReconnect: boolean }) => Disposer;
}

/**
 * Keeps a server stream attached for as long as the gate is open. Each opening starts afresh, so a returning network
 * or a return to the foreground heals what had been given up.
 */
export function keepStreamAttached<Item>(tolva: Tolva, options: StreamAttachmentOptions<Item>): Disposer {
  return tolva.subscribeToUpdatesWithCleanup(
    isReadyToAttachState,
    (isReady) => {
      if (!isReady) return;
      const attachment = new StreamAttachment(tolva, options);
      void attachment.attach();
      return () => attachment.dispose();
    },
    true,
  );
}

/** One opening of the gate: a stream and, after failures, a few more in its place. */
class StreamAttachment<Item> {
  private readonly timers = new TimeoutHandler();
  private readonly reconnectSoon = throttle(() => this.reconnect(), { wait: RECONNECT_THROTTLE_WAIT });
  private attempts = 0;
  private stream = new Disposers();

  constructor(
    private readonly tolva: Tolva,
    private readonly options: StreamAttachmentOptions<Item>,
  ) {}

  async attach(isReconnect = false): Promise<void> {
    this.stream.disposeAll();
    const current = (this.stream = new Disposers());
    const { name, attach, onStream } = this.options;
    const { data: stream, error } = await runQuery(attach, streamSchema<Item>(), { debugName: name });
    if (current.isDisposed) {
      stream?.close();
    } else if (stream) {
      current.add(
        stream.error.subscribe((streamError) => {
          reportStreamError(this.tolva.get(metricClientState), name, streamError);
          this.fail(`Stream '${name}' encountered an error, will try to reconnect`, streamError);
        }),
      );
      current.add(stream.end.subscribe(() => this.fail(`Stream '${name}' ended, will try to reconnect`)));
      current.add(onStream(stream, { isReconnect }));
    } else {
      this.fail(`Failed to attach to ${name}`, error);
    }
  }

  dispose(): void {
    this.reconnectSoon.cancel();
    this.timers.destroy();
    this.stream.disposeAll();
  }

  private fail(message: string, error?: Error) {
    LOG_ERROR_INTERNAL('ReconnectOnDisconnect', { message, error });
    this.reconnectSoon();
  }

  private reconnect() {
    this.attempts += 1;
    this.timers.disposeTimeout('successCheck');
    if (this.attempts > MAX_ATTEMPTS) return;
    this.timers.timeout(
      'reconnect',
      () => {
        this.timers.timeout('successCheck', () => (this.attempts = 0), SUCCESS_CHECK_DELAY);
        void this.attach(true);
      },
      this.attempts === 1 ? 0 : RECONNECT_DELAY,
    );
  }
}

const streamSchema = <Item>() => t.custom<BaseStream<Item>>((value) => value instanceof BaseStream);
