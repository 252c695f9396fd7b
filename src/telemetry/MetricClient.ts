import { WARN_INTERNAL } from '#/base/logging';
import { UploadQueue } from './UploadQueue';

export enum MetricTypeCount {
  JsBootFail = 'js_boot_fail',
  JsBootUnauthenticated = 'js_boot_unauthenticated',
  JsError = 'js_error',
  NativeError = 'native_error',
  StreamError = 'stream_error',
}

export enum MetricTypeSession {
  AppStarted = 'app_started',
  AppOpened = 'app_opened',
}

export enum MetricTypeTime {
  LoadFriends = 'friends_loaded',
  LoadPresence = 'presence_loaded',
  LoadInvites = 'invites_loaded',
}

export enum MetricTypeDuration {
  Query = 'query',
  QueryError = 'query_error',
  QueryResumed = 'query_resumed',
  QueryResumedError = 'query_resumed_error',
  QueryDebug = 'query_debug',
}

export type MetricType = MetricTypeCount | MetricTypeSession | MetricTypeTime | MetricTypeDuration;

/** What stands in front of every event. */
export interface MetricGeneralInformation {
  deviceId: string;
  accountId: number;
  appId: number;
  eventType: string;
  platform: string;
  env: string;
  bundle: string;
  game: string;
  locale: string;
  state: string;
  isFirstBoot?: boolean;
}

export interface MetricEvent {
  /** "tovak_mobile_…"; without it the event is a generic one that names its `metric`. */
  eventType?: `tovak_mobile_${string}`;
  metric?: MetricType;
  value?: string | number;
  /** Milliseconds. */
  duration?: number;
  message?: string | number;
  [field: string]: unknown;
}

/** Collects the app's small operational events and posts them in batches. It never fails towards its callers. */
export class MetricClient {
  private enabled = true;
  private generalInformation: MetricGeneralInformation & { bootEndCount: number };
  private readonly sessionMetrics = new Set<MetricType>();
  private readonly timerStarts = new Map<MetricType, number>();
  private readonly queue: UploadQueue;

  constructor(
    post: (payload: string) => Promise<number | undefined>,
    generalInformation: MetricGeneralInformation,
  ) {
    this.generalInformation = { ...generalInformation, bootEndCount: 0 };
    this.queue = new UploadQueue({
      createPayload: (events) => `[${events.join(',')}]`,
      post: (payload) =>
        post(payload).catch((error: unknown) => {
          WARN_INTERNAL('Metrics error', error);
          return undefined;
        }),
    });
  }

  updateGeneralInformation(information: Partial<MetricGeneralInformation>): void {
    this.generalInformation = { ...this.generalInformation, ...information };
  }

  /** How often the app has returned to the foreground. */
  get bootEndCount(): number {
    return this.generalInformation.bootEndCount;
  }

  increaseBootEndCount(): void {
    this.generalInformation.bootEndCount += 1;
  }

  addEvent(event: MetricEvent): void {
    if (!this.enabled) return;
    this.queue.add(JSON.stringify({ ...this.generalInformation, createdAt: Date.now(), ...event }));
  }

  addDurationEvent(metric: MetricTypeDuration, duration: number, value: string, message?: string): void {
    this.addEvent({ metric, value, duration, message });
  }

  addCountEvent(metric: MetricTypeCount, value: string | number = 1, message?: string): void {
    this.addEvent({ metric, value, message });
  }

  /** Reports a metric once, until `refreshSession`. */
  addSessionEvent(metric: MetricTypeSession | MetricTypeTime, value: string | number): void {
    if (this.sessionMetrics.has(metric)) {
      WARN_INTERNAL('Metrics', `Metric already found reported this session ${metric}`);
      return;
    }
    this.sessionMetrics.add(metric);
    this.addEvent({ metric, value });
  }

  refreshSession(): void {
    this.sessionMetrics.clear();
  }

  startTimer(metric: MetricTypeTime): boolean {
    if (this.timerStarts.has(metric)) {
      WARN_INTERNAL('Metrics', `Metric already found running ${metric}`);
      return false;
    }
    this.timerStarts.set(metric, Date.now());
    return true;
  }

  stopTimer(metric: MetricTypeTime): boolean {
    const start = this.timerStarts.get(metric);
    if (start === undefined) {
      WARN_INTERNAL('Metrics', `Metric not found running ${metric}`);
      return false;
    }
    this.timerStarts.delete(metric);
    this.addEvent({ metric, duration: Date.now() - start });
    return true;
  }

  setMetricsEnabled(enabled: boolean): void {
    this.enabled = enabled;
    if (!enabled) this.queue.clear();
  }

  flushQueue(): Promise<void> {
    return this.queue.flush();
  }
}
