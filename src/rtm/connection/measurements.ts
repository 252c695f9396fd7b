/*
 * Times the stages of connecting and some of the requests, and hands each result to a callback,
 * which measureEventToMetric turns into telemetry. The wrappers from one createFactoryTimer call
 * share a record for each attempt, found through its lifetime, so that nested stages can subtract
 * each other's time. Requests are timed on their own, from the call to the reply or failure.
 */
import type { Disposable } from '#/base/Disposable';
import { toError } from '#/base/toError';
import { type MetricClient, MetricTypeDuration } from '#/telemetry/MetricClient';
import type { ClientFactory, ConnectParams } from './ClientFactory';
import type { RtmData } from './codec';
import type { RequestClient } from './requests';

export interface Measurement {
  name: string;
  elapsedMs: number;
  error?: unknown;
}
type Measure = (measurement: Measurement) => void;

export function measureEventToMetric(metricClient: MetricClient): Measure {
  return ({ name, elapsedMs, error }) => {
    const metric = error === undefined ? MetricTypeDuration.Query : MetricTypeDuration.QueryError;
    metricClient.addDurationEvent(
      metric,
      elapsedMs,
      name,
      error === undefined ? undefined : toError(error).message,
    );
  };
}

/**
 * Gives a wrapper that measures a stage of the connection without the stages within it. A failure is reported by the
 * innermost stage that it passes.
 */
export function createFactoryTimer(measure: Measure) {
  // The lifetime serves as the key because layers pass on copies of the params but the same
  // lifetime. The weak map lets a record go together with its attempt.
  const attempts = new WeakMap<Disposable, { measuredMs: number; failure?: unknown }>();

  return <Params extends Pick<ConnectParams<never>, 'lifetime'>, Client>(
      name: string,
      factory: ClientFactory<Params, Client>,
    ): ClientFactory<Params, Client> =>
    async (params) => {
      const attempt = attempts.get(params.lifetime) ?? { measuredMs: 0 };
      attempts.set(params.lifetime, attempt);
      const { measuredMs } = attempt;
      const start = performance.now();
      // Subtracts what inner stages have measured since this one began. If an outer stage takes
      // 100 ms and the inner one 70, the inner adds 70 to the record, and the outer reports 100 -
      // 70 = 30 and brings the record to 100. Each call adds to the record, so a stage may call
      // this only once.
      const getOwnTime = () => {
        const elapsedMs = performance.now() - start - (attempt.measuredMs - measuredMs);
        attempt.measuredMs += elapsedMs;
        return elapsedMs;
      };
      try {
        const client = await factory(params);
        measure({ name, elapsedMs: getOwnTime() });
        return client;
      } catch (error) {
        const elapsedMs = getOwnTime();
        // An outer stage that catches the same error object stays silent, while a layer that
        // throws a different error reports that one. Once the lifetime has ended, a failure only
        // means that the attempt was given up.
        if (error !== attempt.failure && !params.lifetime.disposed) measure({ name, elapsedMs, error });
        attempt.failure = error;
        throw error;
      }
    };
}

export async function withRequestTimer<T>(
  name: string,
  request: () => Promise<T>,
  measure: Measure,
): Promise<T> {
  const start = performance.now();
  try {
    const reply = await request();
    measure({ name, elapsedMs: performance.now() - start });
    return reply;
  } catch (error) {
    measure({ name, elapsedMs: performance.now() - start, error });
    throw error;
  }
}

/** Measures the requests whose answers a user waits for. */
export function addRequestMetrics(
  measure: Measure,
  factory: ClientFactory<ConnectParams<RtmData>, RequestClient>,
): ClientFactory<ConnectParams<RtmData>, RequestClient> {
  return async (params) => {
    const client = await factory(params);
    return {
      ...client,
      // Only the body decides whether a request is timed; others pass through unchanged.
      rtmRequest: (body, timeout) => {
        const request = () => client.rtmRequest(body, timeout);
        return body.chatInitiate ? withRequestTimer('RTM.ChatInitiate', request, measure) : request();
      },
      socialRequest: (type, body, timeout) => {
        const request = () => client.socialRequest(type, body, timeout);
        return body.publishTextRequest ? withRequestTimer('RTM.PublishText', request, measure) : request();
      },
    };
  };
}
