/*
 * Fetches experiment assignments in batches and keeps them in fragments, which callers get at once
 * and which fill later. `get` and `getMany` hand their fragments to `fetchMissing`, which starts
 * one request for those not yet fetched. The answer is validated, reduced to one result per id and
 * written back, unless the sign-in it was asked under has ended; a failure fills the same
 * fragments with control results. Fetching and tracking both go through `apiCall`, which adds the
 * common fields and reports each post to `trackEvent`.
 */
import { transaction } from 'mobx';
import { LOG_INTERNAL, WARN_INTERNAL } from '#/base/logging';
import { toError } from '#/base/toError';
import { signInState, type Tolva } from '#/state';
import type { ExperimentTelemetryInfo } from '#/telemetry/VeskClient';
import { FinalError, type Fragment } from '../fragments/Fragment';
import { FragmentStore } from '../fragments/FragmentStore';
import {
  controlResult,
  ExperimentStatus,
  experimentsResponse,
  selectResults,
  taggedKey,
  type ExperimentResult,
} from './experimentResults';

/** Who asks, and from where. */
export interface CommonExperimentsRequestProps {
  playerId: { type: 'brannic'; id: string };
  secondaryPlayerIds: { type: 'persona'; id: string }[];
  platform: string;
  attributes: { locale: string; productId: string; platform: string };
  isDebug: boolean;
}

export interface ExperimentsClientOptions {
  baseUrl: string;
  domainId: string;
  post: (url: string, body: string) => Promise<{ statusCode: number; text: string }>;
  trackEvent: (url: string, statusCode: number, message: string | undefined, durationMs: number) => void;
  /** Nothing until the user is known in full. */
  getCommonRequestProps: () => CommonExperimentsRequestProps | undefined;
  tolva: Tolva;
  /** Editions of an experiment that are asked for along with it. */
  experimentTags?: Readonly<Record<string, readonly string[]>>;
}

/** Assignments by experiment id. */
class ExperimentsFragmentStore extends FragmentStore<ExperimentResult> {
  get participatedExperiments(): ExperimentResult[] {
    // Control results carry the status `Error`, so users who got one for want of an answer don't
    // count as participants.
    return this.fragmentsList
      .get()
      .flatMap(({ data }) => (data?.experimentStatus === ExperimentStatus.OnGoing ? [data] : []));
  }
}

/**
 * The variants that the signed-in user is assigned to. Whoever waits for one always gets it: when the service doesn't
 * answer, the user is in the control group.
 */
export class ExperimentsClient {
  private readonly store: ExperimentsFragmentStore;

  constructor(private readonly options: ExperimentsClientOptions) {
    this.store = new ExperimentsFragmentStore(options.tolva, { debugName: 'Experiments' });
  }

  /** The assignment in an experiment, fetched when first asked for. */
  get(id: string): Fragment<ExperimentResult> {
    const fragment = this.store.get(id);
    this.fetchMissing([fragment]);
    return fragment;
  }

  getMany(ids: readonly string[]): Fragment<ExperimentResult>[] {
    const fragments = this.store.getByIds(ids);
    this.fetchMissing(fragments);
    return fragments;
  }

  clearExperiments(): void {
    this.store.reset();
  }

  /** The running assignments, as telemetry carries them. */
  toTelemetryInfo(): ExperimentTelemetryInfo[] {
    return this.store.participatedExperiments.map(({ experimentId, variantId, variantName }) => ({
      exp_id: String(experimentId),
      variant_id: String(variantId),
      variant_name: variantName,
      source: 'pelk_exp_plat',
    }));
  }

  toDebugInfo(): string[] {
    return this.store.participatedExperiments.map(
      ({ experimentKey, variantName }) => `${experimentKey}:${variantName}`,
    );
  }

  async trackExperiment(eventKey: string, metrics: unknown): Promise<void> {
    try {
      await this.apiCall('/experimentation/v1/track-experiment', { eventKey, metrics });
    } catch (error) {
      WARN_INTERNAL('Experiment track api error', error);
    }
  }

  private fetchMissing(fragments: readonly Fragment<ExperimentResult>[]): void {
    const missing = fragments.filter(({ uninitialized }) => uninitialized);
    if (missing.length === 0) return;
    // Must come before the request, with no `await` between: a second `get` in the meantime then
    // finds `uninitialized` false and waits on the same fragment instead of fetching again.
    this.store.updateFragments(missing, { loading: true, uninitialized: false });
    void this.fetchExperiments(missing);
  }

  private async fetchExperiments(fragments: readonly Fragment<ExperimentResult>[]): Promise<void> {
    // Taken before the first `await`, so that it stands for the sign-in that asked, not for the
    // one in place when the answer comes.
    const isCurrent = this.options.tolva.get(signInState).hold();
    const ids = fragments.map(({ id }) => id);
    let results: ReadonlyMap<string, ExperimentResult> = new Map();
    let error: Error | undefined;
    try {
      results = await this.requestResults(ids);
      LOG_INTERNAL('Experiment fetched');
    } catch (reason) {
      WARN_INTERNAL('Experiment api error', reason);
      // Nobody changes groups while they use the app.
      error = new FinalError(toError(reason).message);
    }
    // The store was reset when that sign-in ended, and the fragments may already be loading for
    // the next user, so the late result is dropped.
    if (!isCurrent()) return;
    transaction(() => {
      for (const fragment of fragments) {
        // `update` replaces the props whole, hence both flags. The control result goes in beside
        // the error, and as the store doesn't retry a `FinalError`, the fragment keeps it until a
        // reset.
        fragment.update({
          loading: false,
          uninitialized: false,
          data: results.get(fragment.id) ?? controlResult(fragment.id),
          error,
        });
      }
    });
  }

  private async requestResults(ids: readonly string[]): Promise<Map<string, ExperimentResult>> {
    const { experimentTags = {} } = this.options;
    // With the tag `v2` for `m_ftue`, the ids `m_ftue` and `b` become the keys `m_ftue`,
    // `m_ftue#v2` and `b`.
    const keys = ids.flatMap((id) => [id, ...(experimentTags[id] ?? []).map((tag) => taggedKey(id, tag))]);
    const answer = await this.apiCall('/experimentation/v1/fetch-experiment-grouping', {
      experimentKeys: [...new Set(keys)],
    });
    if (!experimentsResponse.validate(answer)) {
      throw new Error(`Invalid experiments data: ${experimentsResponse.getLastErrors().join('\n')}`);
    }
    return selectResults(answer.experiments, ids);
  }

  private async apiCall(path: string, fields: Readonly<Record<string, unknown>>): Promise<unknown> {
    const { baseUrl, domainId, post, trackEvent, getCommonRequestProps } = this.options;
    const commonProps = getCommonRequestProps();
    // Thrown before the `try`, so nothing is tracked. In `fetchExperiments` it leads to the
    // control group: asking before the user is known doesn't wait.
    if (!commonProps) throw new Error('Can not request experiments without common props');

    const url = baseUrl + path;
    const start = Date.now();
    let statusCode: number;
    let answer: { message?: string } | undefined;
    try {
      const response = await post(
        url,
        JSON.stringify({
          ...fields,
          ...commonProps,
          domain: domainId,
          titleId: 'tovak',
          titleIdType: 'service',
        }),
      );
      statusCode = response.statusCode;
      // An empty body gives `undefined`; `JSON.parse` would throw on it, and the status code would
      // be lost to the caller.
      answer = response.text ? (JSON.parse(response.text) as { message?: string }) : undefined;
    } catch (error) {
      trackEvent(url, 0, toError(error).message, Date.now() - start);
      throw error;
    }
    trackEvent(url, statusCode, answer?.message, Date.now() - start);
    // Stands outside the `try`, so a reply with another status is tracked once, with its own code,
    // rather than again as 0.
    if (statusCode !== 200) throw new Error(answer?.message ?? String(statusCode));
    return answer;
  }
}
