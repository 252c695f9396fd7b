/*
 * Mounts the hook under `StrictMode`, which in development runs effects, undoes them and runs them
 * again, and checks that the stream survives this.
 */
import { act, render } from '@testing-library/react-native';
import { StrictMode } from 'react';
import { t } from '#/schema/t';
import { BaseStream } from './BaseStream';
import { useValidatedStream } from './useValidatedStream';

test('a part mounted twice in development hears its stream once, until it goes away', async () => {
  const stream = new BaseStream<number>();
  const release = jest.fn();
  stream.onStart(() => release);
  const received: number[] = [];
  // Kept outside the part because the hook's effect depends on it: a new function on each render
  // would close the stream, which can't be started again.
  const onData = (item: number) => received.push(item);
  function Part() {
    useValidatedStream(stream, t.number, onData);
    return null;
  }
  const view = render(
    <StrictMode>
      <Part />
    </StrictMode>,
  );
  // Lets the postponed `start` run; before it, item 1 would be dropped.
  await act(() => Promise.resolve());
  stream.data.trigger(1);
  view.unmount();
  stream.data.trigger(2);
  expect(received).toEqual([1]);
  expect(release).toHaveBeenCalledTimes(1);
});
