/*
 * Runs the stream classes on hand-made sources under fake timers and checks what readers receive,
 * in which order, and how often the source is released. `source` emits its items synchronously
 * while it opens, and `record` logs items, error messages and the end in one list, so a single
 * comparison covers order and content. A recorder has to be attached before `start`, or it misses
 * those items.
 */
import { autorun } from 'mobx';
import { t } from '#/schema/t';
import { BaseStream } from './BaseStream';
import { BatchedStream } from './BatchedStream';
import { getBoundedStreamData } from './getBoundedStreamData';
import { ObservableSortedItems } from './ObservableSortedItems';
import { TransformedStream } from './TransformedStream';
import { ValidatedStream } from './ValidatedStream';

function record<T>(stream: BaseStream<T>): unknown[] {
  const events: unknown[] = [];
  stream.data.subscribe((item) => events.push(item));
  stream.error.subscribe((error) => events.push(error.message));
  stream.end.subscribe(() => events.push('end'));
  return events;
}

function source<T>(...items: T[]): { stream: BaseStream<T>; release: jest.Mock } {
  const stream = new BaseStream<T>();
  const release = jest.fn();
  stream.onStart(() => {
    // These pass because `start` sets the phase to open before it calls this function; the release
    // is handed over only after the last item.
    items.forEach((item) => stream.data.trigger(item));
    return release;
  });
  return { stream, release };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a stream delivers only between its start and its one end', () => {
  const { stream, release } = source(1);
  const events = record(stream);
  stream.data.trigger(0);
  stream.start();
  stream.start();
  // The stream's own subscriber closes it first, which releases the source, yet 'end' is still
  // recorded because the open check came before the subscribers were called. The three triggers
  // below find the phase closed and are dropped.
  stream.end.trigger();
  stream.data.trigger(2);
  stream.error.trigger(new Error('late'));
  stream.end.trigger();
  expect(events).toEqual([1, 'end']);
  expect(release).toHaveBeenCalledTimes(1);
});

test('a source that opens after the stream was closed is released at once', async () => {
  const stream = new BaseStream<number>();
  const release = jest.fn();
  stream.onStart(() => Promise.resolve(release));
  stream.start();
  stream.close();
  // The release arrives in a microtask, after `close` had nothing to release yet; `keepRelease`
  // sees the closed phase and closes once more.
  await Promise.resolve();
  expect(release).toHaveBeenCalledTimes(1);
});

test('a source that cannot open gives its error and the end through every layer', async () => {
  const stream = new BaseStream<number>();
  stream.onStart(() => Promise.reject(new Error('offline')));
  const outer = new ValidatedStream(new TransformedStream(stream, () => {}), t.number);
  const events = record(outer);
  outer.start();
  // The rejection reaches `fail` in a microtask; from there the error and the end pass through
  // both outer layers synchronously.
  await Promise.resolve();
  await Promise.resolve();
  expect(events).toEqual(['offline', 'end']);
});

test('closing the outermost stream releases the source', () => {
  const { stream, release } = source(1);
  const outer = new BatchedStream(new ValidatedStream(stream, t.number), String, { batchDuration: 10 });
  const events = record(outer);
  outer.start();
  // Item 1 already sits in the batch with its 10 ms timer running. Closing clears that timer, so
  // the item is discarded instead of delivered late.
  outer.close();
  jest.runAllTimers();
  expect(events).toEqual([]);
  expect(release).toHaveBeenCalledTimes(1);
});

test('a malformed item is dropped with a warning', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const events = record(
    new ValidatedStream(source<unknown>(1, 'x', 2).stream, t.number, (value) => value * 10),
  );
  // Building the layers doesn't start the source, so nothing has been emitted so far.
  expect(events).toEqual([]);
  const stream = new ValidatedStream(source<unknown>(1, 'x', 2).stream, t.number, (value) => value * 10);
  const received = record(stream);
  stream.start();
  expect(received).toEqual([10, 20]);
  expect(warn).toHaveBeenCalledTimes(1);
});

test('items arrive in batches, the open one before the end', () => {
  const { stream } = source(1, 2);
  const batched = new BatchedStream(stream, (item) => item, { batchDuration: 10, initialBatchDuration: 50 });
  const events = record(batched);
  batched.start();
  // The first batch is counted from item 1 and lasts 50 ms: nothing at 49, [1, 2] at 50. Item 3
  // then opens a batch of 10 ms, and item 4 is still waiting when the end pushes it out.
  jest.advanceTimersByTime(49);
  expect(events).toEqual([]);
  jest.advanceTimersByTime(1);
  stream.data.trigger(3);
  jest.advanceTimersByTime(10);
  stream.data.trigger(4);
  stream.end.trigger();
  expect(events).toEqual([[1, 2], [3], [4], 'end']);
});

test('a finite stream is read whole, or fails', async () => {
  const whole = source(1, 2).stream;
  const broken = source(1).stream;
  // The promise body runs at once, so both streams are started and have gathered their items
  // before the triggers below.
  const results = [whole, broken].map((stream) => getBoundedStreamData(stream, (items) => items));
  whole.end.trigger();
  broken.fail(new Error('broken'));
  await expect(results[0]).resolves.toEqual([1, 2]);
  await expect(results[1]).rejects.toThrow('broken');
});

test('a finite stream that falls silent before its end has failed', async () => {
  const { stream, release } = source<number>();
  const result = getBoundedStreamData(stream, (items) => items);
  jest.advanceTimersByTime(29_000);
  stream.data.trigger(1);
  // Item 1 restarted the silence timer, so 58 seconds after the start the stream is still open;
  // the next second makes 30 since the item and fails it.
  jest.advanceTimersByTime(29_000);
  expect(release).not.toHaveBeenCalled();
  jest.advanceTimersByTime(1000);
  expect(release).toHaveBeenCalledTimes(1);
  await expect(result).rejects.toThrow('silent');
});

test('a sorted collection keeps its order, and tells what a new list changes', () => {
  const items = new ObservableSortedItems<string, { at: number }>(
    [
      ['a', { at: 5 }],
      ['b', { at: 9 }],
    ],
    (first, second) => second.at - first.at,
  );
  const orders: number[][] = [];
  autorun(() => orders.push(items.getSortedList().map(({ at }) => at)));
  const changes: string[] = [];
  items.observe(({ type, key }) => changes.push(type + key));
  items.replace([
    ['b', { at: 1 }],
    ['c', { at: 7 }],
  ]);
  expect(changes).toEqual(['deletea', 'updateb', 'addc']);
  // The comparison puts the larger `at` first. The whole replacement causes one new order, with no
  // half-changed list in between.
  expect(orders).toEqual([
    [9, 5],
    [7, 1],
  ]);
});
