/*
 * Feeds sequences of platform states to an AppStateObserver and checks which events come out, and
 * in what order.
 */
import { onAppStateChange } from '#/platform/appLifecycle';
import { AppStateObserver } from './AppStateObserver';

jest.mock('#/platform/appLifecycle', () => ({ onAppStateChange: jest.fn() }));

// In the second row "inactive" already counts as leaving, so "background" adds nothing. In the
// third, "unknown" and the repeated "active" are ignored.
test.each([
  [['active'], []],
  [
    ['inactive', 'background', 'active'],
    ['background', 'resume'],
  ],
  [
    ['background', 'unknown', 'active', 'active', 'inactive'],
    ['background', 'resume', 'background'],
  ],
])('%p gives %p', (states, expected) => {
  // Replaced once the observer's constructor subscribes, so the mock must be in place before that.
  let report: (state: string) => void = () => {};
  jest.mocked(onAppStateChange).mockImplementation((listener) => {
    report = listener;
    return () => {};
  });
  const observer = new AppStateObserver();
  const seen: string[] = [];
  observer.onBackground.subscribe(() => seen.push('background'));
  observer.onResume.subscribe(() => seen.push('resume'));
  states.forEach((state) => report(state));
  expect(seen).toEqual(expected);
});
