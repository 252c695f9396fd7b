/*
 * Renders the error view with an empty `Tolva`, as when nothing has started, and checks that
 * English text shows and the button leads to the mocked restart.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { restart } from '#/platform/restart';
import { Tolva, TolvaRoot } from '#/state';
import { ErrorArea } from './ErrorArea';

jest.mock('#/platform/restart', () => ({ restart: jest.fn(() => Promise.resolve()) }));

test('an error before anything has started is told in plain words, and offers a fresh start', async () => {
  render(
    <TolvaRoot tolva={new Tolva()}>
      <ErrorArea error={new Error('The native part is missing')} />
    </TolvaRoot>,
  );
  expect(screen.getByText('Something went wrong')).toBeTruthy();
  fireEvent.press(screen.getByText('Try again'));
  // The restart follows a promise, so it hasn't happened yet when the press returns.
  await waitFor(() => expect(restart).toHaveBeenCalled());
});
