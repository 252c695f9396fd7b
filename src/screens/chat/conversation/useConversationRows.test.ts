/*
 * Feeds showView one view after another, as the hook does across renders, and checks the typing
 * row: where it stands, when it goes, and that it keeps its identity.
 */
import { aMessage } from '../testing/aMessage';
import { showView } from './useConversationRows';

const ANN = 'ORVEL|ann|ORVEL';
const view = (count: number, someoneIsTyping: boolean) => ({
  channelId: 'channel',
  someoneIsTyping,
  messages: Array.from({ length: count }, (_, index) => aMessage(index + 1)),
});
/**
 * The first row belongs to no message, so its key is left out.
 */
const keys = (shown: ReturnType<typeof showView>) => shown.rows.map(({ key }) => key).slice(1);

// Soon after the newest message.
beforeEach(() => jest.useFakeTimers({ now: aMessage(3).messageCreatedMs }));
afterEach(() => jest.useRealTimers());

test('who types has a row of their own after the newest message, which goes as their message comes', () => {
  const typing = showView({ rows: [] }, view(2, true), ANN);
  expect(keys(typing)).toEqual(['1', '2', 'typing']);
  const stillTyping = showView(typing, view(2, true), ANN);
  // Still typing with the same messages must not build new rows.
  expect(stillTyping.rows).toBe(typing.rows);
  expect(keys(showView(stillTyping, view(3, false), ANN))).toEqual(['1', '2', '3']);
});

test('an empty conversation shows nobody typing', () => {
  expect(showView({ rows: [] }, view(0, true), ANN).rows).toEqual([]);
});
