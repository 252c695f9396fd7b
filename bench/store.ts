/**
 * What everything above stands on: reads and writes through the store as multiples of the same on a bare MobX map,
 * readers that wake when one of 10,000 items changes, and how long a burst of 2,000 presences blocks the thread.
 * npx esbuild bench/store.ts --bundle --platform=node --jsx=automatic --define:process.env.NODE_ENV='"production"' | node -
 */
import { autorun, observable, runInAction, transaction } from 'mobx';
import { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import { ConnectToPresenceSessionResponse } from '#/proto/pelk/social/presence/v1/presence';
import { GoogleTimestampParser, PlayerIdParser } from '#/schema/fields';
import { t } from '#/schema/t';
import { Tolva, tolvaStateMap } from '#/state';

const ROUNDS = 41;
const ITEMS = 10_000;
const PRESENCES = 2000;

/**
 * Item 7 is 'ORVEL|7|ORVEL', the key that the single change further down uses.
 */
const ids = Array.from({ length: ITEMS }, (_, index) => `ORVEL|${index}|ORVEL`);

/**
 * Sorts the given array in place. An even count yields the upper of the two middle values, an
 * empty array 0.
 */
function median(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1] ?? 0;
}

function milliseconds(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

/** The median of interleaved rounds in one run. */
function ratio(ours: () => void, theirs: () => void): string {
  // One untimed run of each comes first, so that first-run costs stay out of the rounds.
  ours();
  theirs();
  // Divides times, not calls, so lower is better here: 3 ms against 2 ms give 1.50.
  return median(Array.from({ length: ROUNDS }, () => milliseconds(ours) / milliseconds(theirs))).toFixed(2);
}

/** One run of a reader that reads every item. */
function trackedRead(read: (id: string) => unknown): () => void {
  // autorun reads at once and returns its disposer, which the last parentheses call. A run thus
  // includes subscribing to all items and letting go of them again.
  return () => autorun(() => ids.forEach(read))();
}

interface Item {
  value: number;
}

const items = tolvaStateMap<Item | undefined>({ debugName: 'items', default: () => undefined });
const tolva = new Tolva();
/**
 * Keeps the items as plain objects; a deep map would spend time on making each one observable.
 */
const bare = observable.map<string, Item>([], { deep: false });

/**
 * Shared by both writers and raised before each pass, so that a write always brings a value that
 * differs from the stored one.
 */
let value = 0;
const writeOurs = () => {
  value += 1;
  transaction(() => ids.forEach((id) => tolva.setItem(items, id, { value })));
};
const writeBare = () => {
  value += 1;
  runInAction(() => ids.forEach((id) => bare.set(id, { value })));
};
// Fills both sides before the timing, so that the rounds replace entries instead of adding them.
writeOurs();
writeBare();

console.log(`write, of a bare map: ${ratio(writeOurs, writeBare)} (at most 1.5)`);
const readOurs = trackedRead((id) => tolva.getItem(items, id));
const readBare = trackedRead((id) => bare.get(id));
console.log(`tracked read, of a bare map: ${ratio(readOurs, readBare)} (at most 1.5)`);

let runs = 0;
const stops = ids.map((id) =>
  autorun(() => {
    tolva.getItem(items, id);
    runs += 1;
  }),
);
// Creating the readers ran each of them once, which left 10,000 here. From zero, only the wakes
// caused by the next write count.
runs = 0;
tolva.setItem(items, 'ORVEL|7|ORVEL', { value: -1 });
console.log(`readers woken by one change among ${ITEMS} items: ${runs} (exactly 1)`);
stops.forEach((stop) => stop());

const presenceSchema = t.object({
  presenceNotification: t.object({
    playerId: PlayerIdParser,
    sessionNotification: t.object(
      { presenceSessionId: t.string, online: t.boolean, updateTimestamp: t.nullable(GoogleTimestampParser) },
      {
        client: t.object(
          { playerNetworkId: PlayerIdParser, productId: PlayerIdParser },
          { locale: t.string },
        ),
        activityDescription: t.string,
        properties: t.object({}, { tovak_status: t.object({ stringValue: t.string }) }),
      },
    ),
  }),
});

/**
 * Encoded ahead of time, so that the measured burst holds decoding, checking and storing only.
 */
const burst = ids.slice(0, PRESENCES).map((id, index) =>
  ConnectToPresenceSessionResponse.encode(
    ConnectToPresenceSessionResponse.fromPartial({
      presenceNotification: {
        playerId: { id },
        playerOnline: true,
        sessionNotification: {
          presenceSessionId: `session-${index}`,
          online: true,
          updateTimestamp: { seconds: 1_750_000_000 + index },
          client: { playerNetworkId: { id: 'ORVEL' }, productId: { id: 'match' }, locale: 'en-us' },
          activityDescription: 'In a match',
          properties: { tovak_status: { stringValue: 'ONLINE' } },
        },
      },
    }),
  ).finish(),
);

const presences = new OptimizedObservableMap<string, unknown>();
// These readers stay subscribed, so the time of a burst includes waking them.
ids.slice(0, PRESENCES).forEach((id) => autorun(() => presences.get(id)));

function receiveBurst() {
  // Holds the readers back until the whole burst is stored; they then run before the transaction
  // returns, within the measured time.
  transaction(() => {
    for (const message of burst) {
      const presence = ConnectToPresenceSessionResponse.decode(message);
      // A message that fails the schema is left out, which would show as a smaller presences.size
      // in the last line printed.
      if (presenceSchema.validate(presence)) {
        presences.set(presence.presenceNotification.playerId.id, presence.presenceNotification);
      }
    }
  });
}

/**
 * About 16.7 ms, so a burst of 25 ms would print as 1.50.
 */
const FRAME_MS = 1000 / 60;
/**
 * Must come before the warm rounds: only this run meets an empty map and code that has not run
 * yet.
 */
const first = milliseconds(receiveBurst);
const warm = median(Array.from({ length: ROUNDS }, () => milliseconds(receiveBurst)));
console.log(
  `${presences.size} presences, in frames: ${(warm / FRAME_MS).toFixed(2)} (below 1), the first time ${(first / FRAME_MS).toFixed(2)}`,
);
