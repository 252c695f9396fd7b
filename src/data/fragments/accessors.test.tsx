/*
 * Renders small observer components against real stores and checks what the hooks of `accessors`
 * report as data, time and props change. The components leave what they see in variables of the
 * test. The tests then move the fake clock or update a fragment inside `act`, so that React has
 * rendered before the expectations read those variables.
 */
import { act, render } from '@testing-library/react-native';
import { observer } from 'mobx-react-lite';
import { StrictMode } from 'react';
import { Tolva } from '#/state';
import { useFragmentProps, useFragmentsState, useSingletonFragmentProps } from './accessors';
import { FragmentStore } from './FragmentStore';
import { FragmentPatience } from './fragmentWaits';
import { OnDemandScheduler } from './schedulers';
import { SingletonFragmentStore } from './SingletonFragmentStore';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const settled = { loading: false, uninitialized: false };

test('a part is loading until first data or the end of its patience', async () => {
  const store = new SingletonFragmentStore<string>(new Tolva());
  const seen: string[] = [];
  const Part = observer(function Part({ patience }: { patience: FragmentPatience }) {
    const { loading, data = 'none' } = useSingletonFragmentProps(store, patience);
    const text = `${loading ? 'loading' : 'settled'} ${data}`;
    // Renders that show the same text again are dropped, so the list holds the changes and not the
    // number of renders.
    if (seen.at(-1) !== text) seen.push(text);
    return null;
  });
  const view = render(<Part patience={FragmentPatience.Row} />);
  // `Row` is 1000 ms, so the wait ends here without data. The async form also lets the promise
  // behind the wait resolve.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  act(() => store.get().update({ ...settled, data: 'late' }));
  expect(seen).toEqual(['loading none', 'settled none', 'settled late']);
  act(() => store.reset());
  view.rerender(<Part patience={FragmentPatience.None} />);
  expect(seen.at(-1)).toBe('settled none');
});

test('a list made anew in each render is one wait', async () => {
  const store = new FragmentStore<string>(new Tolva());
  let state: unknown;
  let renders = 0;
  const Part = observer(function Part() {
    renders += 1;
    const { loading, data } = useFragmentsState(['a', 'b'], store, FragmentPatience.Row);
    state = { loading, data };
    return null;
  });
  render(<Part />);
  act(() => store.get('a').update({ ...settled, data: 'A' }));
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(state).toEqual({ loading: false, data: ['A'] });
  // Fragment `b` never gets data. If each new array began a new wait, every ended wait would cause
  // a render and so the next wait, about sixty within this minute.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(renders).toBeLessThan(6);
});

test('asking for a fragment while rendering starts its fetch without complaint', async () => {
  const complaints = jest.spyOn(console, 'error').mockImplementation();
  const store = new FragmentStore<string>(new Tolva());
  const scheduler = new OnDemandScheduler(store.fragmentsList, (fragment) =>
    fragment.update({ loading: true, uninitialized: false }),
  );
  const seen: unknown[] = [];
  const Part = observer(function Part({ id }: { id: string }) {
    seen.push(useFragmentProps(id, store, FragmentPatience.None).loading);
    return null;
  });
  const show = (id: string) => (
    <StrictMode>
      <Part id={id} />
    </StrictMode>
  );
  const view = render(show('a'));
  view.rerender(show('b'));
  // The scheduler hands over fragments in a microtask, which gets its turn here.
  await act(() => Promise.resolve());
  expect(store.getByIds(['a', 'b']).map(({ loading }) => loading)).toEqual([true, true]);
  expect(seen.slice(-1)).toEqual([true]);
  expect(complaints).not.toHaveBeenCalled();
  scheduler.dispose();
});
