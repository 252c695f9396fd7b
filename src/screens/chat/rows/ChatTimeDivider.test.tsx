/*
 * Checks that a mounted divider changes its label by itself when midnight passes, without new
 * props.
 */
import { act, render, screen } from '@testing-library/react-native';
import english from '#/i18n/tables/en-us.json';
import { setTranslations } from '#/i18n/translate';
import { Tolva, TolvaRoot } from '#/state';
import { ChatTimeDivider } from './ChatTimeDivider';

beforeAll(() => setTranslations(english, false));
afterEach(() => jest.useRealTimers());

test('a chat that stays open overnight tells of yesterday in the morning', async () => {
  // Months count from 0, so this is 10 May at 22:00 local time.
  const evening = new Date(2026, 4, 10, 22);
  jest.useFakeTimers({ now: evening });
  render(
    <TolvaRoot tolva={new Tolva()}>
      <ChatTimeDivider timeMs={evening.getTime()} showAnimation={false} />
    </TolvaRoot>,
  );
  screen.getByText('Today');
  // Ten hours lead to 08:00 on 11 May, past the timer set for midnight.
  await act(() => jest.advanceTimersByTimeAsync(10 * 60 * 60_000));
  screen.getByText('Yesterday');
});
