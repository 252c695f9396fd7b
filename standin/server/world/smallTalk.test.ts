/*
 * Plays a chat on fake timers: the person at the app writes to a friend who is around and to one
 * who is away, then loses the first friend while that friend is typing.
 */
import { runScript } from './script';
import { wordsFor } from './words';
import { World } from './world';

test('friends who are around type and answer, others find the message later', () => {
  jest.useFakeTimers();
  const world = new World();
  const { presence, channels } = world;
  const { id: sessionId } = presence.createAppSession('juno', {
    playerNetworkId: undefined,
    productId: undefined,
    devicePlatformId: undefined,
    locale: '',
    timeZoneOffset: undefined,
  });
  presence.attach('juno', sessionId, () => {});
  const heard: string[] = [];
  channels.onEvent('juno', (event) => {
    if (event.type === 'typing') heard.push(`${event.from} types`);
    else if (event.type === 'message') heard.push(`${event.message.from} writes`);
  });
  const stop = runScript(world);
  for (const friend of ['otto', 'zoe']) {
    channels.publish('juno', channels.open('juno', [friend]).id, wordsFor('Hello'));
  }
  jest.advanceTimersByTime(10_000);
  expect(heard).toEqual(['juno writes', 'juno writes', 'otto types', 'otto writes']);

  heard.length = 0;
  for (const text of ['One more thing', 'Bye']) {
    channels.publish('juno', channels.open('juno', ['otto']).id, wordsFor(text));
  }
  // Thinking takes 1200 ms and typing 2600 ms more, so at 2000 ms the friend is typing and would
  // write at 3800 ms. Both messages fall into one thought, hence a single "types".
  jest.advanceTimersByTime(2000);
  world.social.unfriend('juno', 'otto');
  jest.advanceTimersByTime(10_000);
  expect(heard).toEqual(['juno writes', 'juno writes', 'otto types']);
  stop();
  expect(jest.getTimerCount()).toBe(0);
  jest.useRealTimers();
});
