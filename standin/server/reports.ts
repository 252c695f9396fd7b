/*
 * Checks the batches of events the app sends and keeps the newest ones in memory, and answers
 * which variant of an experiment a player gets. Telemetry and metrics take the same path: the
 * unknown input is narrowed by `record`, `list` and `requireTexts`, which all complain through
 * `check`, and only a batch that passed as a whole reaches `keep`. One bad event therefore leaves
 * the stored lists as they were. Complaints name the failing field by its place in the batch, and
 * only the first one is reported. Experiment requests are checked in the same way but leave
 * nothing behind.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { Refusal } from './world/refusal';

/**
 * The values stay unknown, so a field has to be tested before it can be used as a text or a
 * number.
 */
type Fields = Readonly<Record<string, unknown>>;
/**
 * The limit holds for telemetry and metrics separately, as `keep` trims one list at a time.
 */
const KEPT_EVENTS = 2000;

const TELEMETRY_EVENTS = new Set(
  'boot_end boot_start friends group login message page_view player_grievance search settings ui_focus_end ui_focus_start'.split(
    ' ',
  ),
);
/**
 * The keys are typed unknown because experiment keys come straight from the request and are looked
 * up without a check of their own.
 */
const VARIANTS: ReadonlyMap<unknown, string> = new Map([['m_ftue', 'control']]);

/** Takes in what the app reports about itself. What is malformed is refused, so that nobody overlooks it. */
export class Reports {
  readonly telemetry: Fields[] = [];
  readonly metrics: Fields[] = [];

  takeTelemetry(batch: unknown): void {
    // What is left after taking out `events` is the head that the whole batch shares; it is
    // checked before any event is looked at.
    const { events, ...head } = record(batch, 'the batch');
    requireTexts(
      head,
      ['sid', 'taxv', 'tidt', 'tid', 'rel', 'v', 'plat', 'et', 'ts_post', 'loc'],
      'the batch',
    );
    record(head.custom, 'custom');
    const received = list(events, 'events').map((item, index) => {
      const event = record(item, `events[${index}]`);
      const core = record(event.core, `events[${index}].core`);
      requireTexts(core, ['pidt', 'pid', 'en', 'ts_event'], `events[${index}].core`);
      record(core.pidm, `events[${index}].core.pidm`);
      record(core.custom, `events[${index}].core.custom`);
      list(core.exp_info, `events[${index}].core.exp_info`);
      // `Number.isInteger` is false for texts, so "1" is refused along with 0, negative numbers
      // and fractions.
      check(Number.isInteger(core.s) && Number(core.s) >= 1, `events[${index}].core.s is no sequence number`);
      check(
        TELEMETRY_EVENTS.has(String(core.en)),
        `events[${index}] has the unknown name ${String(core.en)}`,
      );
      return event;
    });
    // An empty telemetry batch is refused, whereas `takeMetrics` accepts an empty list and stores
    // nothing.
    check(received.length > 0, 'events is empty');
    keep(this.telemetry, received);
  }

  takeMetrics(batch: unknown): void {
    const received = list(batch, 'the batch').map((item, index) => {
      const event = record(item, `event ${index}`);
      requireTexts(event, ['deviceId', 'eventType', 'platform', 'env', 'locale', 'state'], `event ${index}`);
      check(
        String(event.eventType).startsWith('tovak_mobile_'),
        `event ${index} has the type ${String(event.eventType)}`,
      );
      check(typeof event.createdAt === 'number', `createdAt of event ${index} is no number`);
      return event;
    });
    keep(this.metrics, received);
  }

  assignExperiments(request: unknown): Fields {
    const fields = record(request, 'the request');
    requireTexts(fields, ['platform', 'domain', 'titleId', 'titleIdType'], 'the request');
    requireTexts(record(fields.playerId, 'playerId'), ['type', 'id'], 'playerId');
    // The answer has one entry per key, in the order asked. For ['x', 'm_ftue'], 'x' gets id 1 and
    // EXPERIMENT_NOT_FOUND, while 'm_ftue' gets id 2, the variant 'control' and
    // EXPERIMENT_ONGOING.
    return {
      experiments: list(fields.experimentKeys, 'experimentKeys').map((key, index) => ({
        experimentKey: key,
        experimentId: index + 1,
        variantId: 1,
        variantName: VARIANTS.get(key) ?? '',
        experimentStatus: VARIANTS.has(key) ? 'EXPERIMENT_ONGOING' : 'EXPERIMENT_NOT_FOUND',
        testParameters: {},
      })),
    };
  }
}

function keep(events: Fields[], received: Fields[]): void {
  events.push(...received);
  // Drops the oldest events from the front: 1990 kept and 30 received make 2020, so 20 go. Below
  // the limit the count is negative, which `splice` treats as 0.
  events.splice(0, events.length - KEPT_EVENTS);
}

function check(isGood: boolean, complaint: string): void {
  if (!isGood) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, complaint);
}

/**
 * Arrays and null are also of type 'object', so both are ruled out by hand. The value is returned
 * as it came, not copied.
 */
function record(value: unknown, name: string): Fields {
  check(typeof value === 'object' && value !== null && !Array.isArray(value), `${name} is no object`);
  return value as Fields;
}

function list(value: unknown, name: string): readonly unknown[] {
  check(Array.isArray(value), `${name} is no list`);
  return value as unknown[];
}

/**
 * A missing field, a value of another type and an empty text all fail alike, with the first bad
 * name in the complaint.
 */
function requireTexts(fields: Fields, names: readonly string[], where: string): void {
  for (const name of names)
    check(typeof fields[name] === 'string' && fields[name] !== '', `${name} of ${where} is no text`);
}
