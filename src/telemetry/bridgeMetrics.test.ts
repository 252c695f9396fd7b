/*
 * Plays single bridge calls through the patched bindings, with a fake backend and fake timers, and
 * compares the metric events left behind. The spy sits on `addEvent`, so duration events have to
 * pass through it to be seen here.
 */
import { SimpleEvent } from '#/base/SimpleEvent';
import type { AsyncCall, TovakJsBindings } from '#/bridge/TovakJsBindings';
import { patchTovakMobileJsBindingsWithMetrics } from './bridgeMetrics';
import { MetricClient } from './MetricClient';

const LOGIN = 'TovakJsBindings.Identity.login';
const CANCELLED = 'onBrowserCancel(): Login canceled by user. [4001] (pelk::FoundationError)';

interface Played {
  method?: string;
  error?: string;
  resumed?: boolean;
  lastsMs?: number;
}

/** Plays one bridge call and gives the metrics it leaves. */
function play({ method = LOGIN, error, resumed, lastsMs = 5 }: Played) {
  const metricClient = new MetricClient(() => Promise.resolve(200), {} as never);
  const addEvent = jest.spyOn(metricClient, 'addEvent');
  const onResume = new SimpleEvent();
  // Checks two rules at once: nothing is recorded before the caller has its answer, and the second
  // that the caller spends here stays out of the duration. With the default of 5 ms, a success
  // must still report 5 and not 1005.
  const onDone = jest.fn(() => {
    expect(addEvent).not.toHaveBeenCalled();
    jest.advanceTimersByTime(1000);
  });
  const answer: AsyncCall = (_method, _args, done) => {
    // The return to the foreground has to fall between the start of the call and its answer, or it
    // would not count as a resume.
    if (resumed) onResume.trigger();
    jest.advanceTimersByTime(lastsMs);
    done('result', error === undefined ? undefined : new Error(error));
  };
  const bindings = { _asyncCallback: answer } as TovakJsBindings;
  patchTovakMobileJsBindingsWithMetrics(bindings, metricClient, onResume);
  bindings._asyncCallback(method, [], onDone);
  expect(onDone).toHaveBeenCalledWith('result', error === undefined ? undefined : new Error(error));
  return addEvent.mock.calls.map(([event]) => event);
}

// The fake clock moves only when a test advances it, which makes the durations exact.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// The expected objects are partial, so each row names only what matters to it. The two rows around
// a minute pin the limit as inclusive.
test.each<[string, Played, object[]]>([
  ['success', {}, [{ metric: 'query', value: LOGIN, duration: 5 }]],
  ['a cancelled login', { error: CANCELLED }, [{ metric: 'query', message: CANCELLED }]],
  ['any other error', { error: 'broken' }, [{ metric: 'query_error', message: 'broken' }]],
  ['success after a return', { resumed: true }, [{ metric: 'query_resumed' }]],
  ['an error after a return', { resumed: true, error: 'x' }, [{ metric: 'query_resumed_error' }]],
  ['a call of a minute', { lastsMs: 60_000 }, [{ metric: 'query' }, { metric: 'query_debug' }]],
  ['a call just under a minute', { lastsMs: 59_999 }, [{ metric: 'query' }]],
  ['a method that is not measured', { method: 'TovakJsBindings.Notifications.setBadgeCount' }, []],
  ['a method named like a built-in', { method: 'constructor' }, []],
])('%s', (_outcome, played, expected) => {
  const events = play(played);
  expect(events).toHaveLength(expected.length);
  expect(events).toMatchObject(expected);
});
