/*
 * Renders small components under strict mode to check that the store hooks re-render, subscribe,
 * clean up and keep their handlers stable. Strict mode renders twice and mounts effects twice in
 * development, so a subscription that isn't undone would show up as a repeated change.
 */
import { act, render } from '@testing-library/react-native';
import { observer } from 'mobx-react-lite';
import { StrictMode, type ReactNode } from 'react';
import {
  Tolva,
  TolvaRoot,
  tolvaCache,
  tolvaState,
  tolvaStateMap,
  useTolvaCallback,
  useTolvaGet,
  useTolvaItemChangeCallback,
  useTolvaSet,
  useTolvaSetCache,
} from '.';

const count = tolvaState({ debugName: 'count', default: 0 });
const scores = tolvaStateMap({ debugName: 'scores', default: () => 0 });
const cache = tolvaCache({ debugName: 'cache', default: '' });

function renderIn(tolva: Tolva, part: ReactNode) {
  // The same wrapper serves the first render and `show`, so the root and the part stay mounted
  // when only props change.
  const wrap = (children: ReactNode) => (
    <StrictMode>
      <TolvaRoot tolva={tolva}>{children}</TolvaRoot>
    </StrictMode>
  );
  const view = render(wrap(part));
  return { ...view, show: (next: ReactNode) => view.rerender(wrap(next)) };
}

test('a part renders again when what it read changes, and keeps its setter', () => {
  const tolva = new Tolva();
  const seen: number[] = [];
  const setters = new Set<unknown>();
  const Part = observer(function Part() {
    setters.add(useTolvaSet(count));
    seen.push(useTolvaGet(count));
    return null;
  });
  renderIn(tolva, <Part />);
  // The doubled first render may produce more than one setter, so only later renders are counted.
  setters.clear();
  act(() => tolva.set(count, 1));
  act(() => tolva.set(count, 2));
  expect([...new Set(seen)]).toEqual([0, 1, 2]);
  expect(setters.size).toBe(1);
});

test('subscriptions survive double mounting, follow their item and end with the part', () => {
  const tolva = new Tolva();
  const changes: string[] = [];
  function Part({ id }: { id: string }) {
    useTolvaItemChangeCallback((value) => changes.push(`${id}${value}`), [id], scores, id);
    useTolvaSetCache(cache);
    return null;
  }
  const view = renderIn(tolva, <Part id="a" />);
  tolva.set(cache, 'kept');
  tolva.setItem(scores, 'a', 1);
  view.show(<Part id="b" />);
  tolva.setItem(scores, 'a', 2);
  tolva.setItem(scores, 'b', 3);
  expect(tolva.get(cache)).toBe('kept');
  view.unmount();
  tolva.setItem(scores, 'b', 4);
  // Once `b` is shown, the write of 2 to `a` goes unheard, and after unmounting so does the 4.
  expect(changes).toEqual(['a1', 'b3']);
  // Unmounting released the last hold, which resets the value at once.
  expect(tolva.get(cache)).toBe('');
});

test('a handler is one transaction, and only its inputs renew it', () => {
  const tolva = new Tolva();
  const changes = jest.fn();
  tolva.subscribeToUpdates(count, changes);
  let press: ((by: number) => number) | undefined;
  function Part({ step }: { step: number }) {
    press = useTolvaCallback(
      ({ get }) =>
        (by) => {
          tolva.set(count, 100);
          tolva.set(count, by * step);
          return get(count);
        },
      [],
    );
    return null;
  }
  const view = renderIn(tolva, <Part step={1} />);
  // `step` isn't among the inputs, so the handler keeps the first one: 3 times 1 gives 3, not 30.
  view.show(<Part step={10} />);
  expect(press?.(3)).toBe(3);
  // One call from 0 to 3: the 100 in between stayed inside the transaction.
  expect(changes.mock.calls).toEqual([[3, 0, expect.anything()]]);
});
