import { type Infer, t } from '#/schema/t';

export enum Experiments {
  /** The order of the welcome screens. */
  m_ftue = 'm_ftue',
}

/** The variants that the app acts on; it takes any other for "control". */
export const ExperimentVariations = {
  [Experiments.m_ftue]: {
    AlternativeOrder: 'AlternativeOrder',
    AlternativeShortOrder: 'AlternativeShortOrder',
  },
} as const;

export enum ExperimentStatus {
  OnGoing = 'EXPERIMENT_ONGOING',
  NotFound = 'EXPERIMENT_NOT_FOUND',
  Inactive = 'EXPERIMENT_NOT_ACTIVE',
  Unqualified = 'EXPERIMENT_UNQUALIFIED',
  Error = 'EXPERIMENT_ERROR',
}

const experimentResult = t.object({
  experimentKey: t.string,
  experimentId: t.number,
  variantId: t.number,
  variantName: t.string,
  experimentStatus: t.enum(ExperimentStatus),
  testParameters: t.anyObject,
});

export const experimentsResponse = t.object({ experiments: t.array(experimentResult) });

/** A user's assignment in an experiment. */
export type ExperimentResult = Infer<typeof experimentResult>;

/** What holds when the service gives no assignment. */
export const controlResult = (experimentKey: string): ExperimentResult => ({
  experimentKey,
  experimentId: 0,
  variantId: 0,
  variantName: 'control',
  experimentStatus: ExperimentStatus.Error,
  testParameters: {},
});

/** Stands between an experiment's id and the tag of one of its editions. */
const EXPERIMENT_TAG_CHAR = '#';

export const taggedKey = (id: string, tag: string): string => `${id}${EXPERIMENT_TAG_CHAR}${tag}`;

export function normalizeExperimentKey(key: string, ids: readonly string[]): string {
  return ids.find((id) => key.startsWith(id + EXPERIMENT_TAG_CHAR)) ?? key;
}

/** One assignment for each id: a running one goes before others, then a tagged one before the plain id. */
export function selectResults(
  results: readonly ExperimentResult[],
  ids: readonly string[],
): Map<string, ExperimentResult> {
  const rank = ({ experimentStatus, experimentKey }: ExperimentResult) =>
    (experimentStatus === ExperimentStatus.OnGoing ? 2 : 0) +
    (experimentKey.indexOf(EXPERIMENT_TAG_CHAR) > 0 ? 1 : 0);
  return new Map(
    [...results]
      .sort((a, b) => rank(a) - rank(b))
      .map((result) => [normalizeExperimentKey(result.experimentKey, ids), result]),
  );
}
