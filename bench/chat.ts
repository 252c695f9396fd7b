/**
 * How soon a message that one player's app publishes stands in the other's conversation, both apps and the server in
 * one process, the median of 200 (the goal: 50 ms); and the processor time of the longest task while the app in a
 * browser opens 500 conversations (the goal: 50 ms).
 * Of the page that `npm start` has built:
 * npx esbuild bench/chat.ts --bundle --platform=node --jsx=automatic --define:process.env.NODE_ENV='"production"' \
 *   --external:{ws,playwright-core,@resvg/resvg-js,*.ttf} --alias:react-native=react-native-web \
 *   --resolve-extensions=.web.ts,.web.tsx,.ts,.tsx,.js --outfile=bench/.chat.cjs
 * KINNET_CHROMIUM=$(which chromium) node bench/.chat.cjs
 */
import { WebSocket as NodeWebSocket } from 'ws';
import { ChatPhone } from '#/rtm/testing/ChatPhone';
import { tokenFor } from '#standin/server/callers';
import { startServer } from '#standin/server/server';
import { wordsFor } from '#standin/server/world/words';
import { Kinnet } from '../journeys/kinnet';

const MESSAGES = 200;
const CONVERSATIONS = 500;
const SETTLE_MS = 5000;

interface TraceEvent {
  name: string;
  /** Microseconds of processor time. */
  tdur?: number;
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function until(isSo: () => boolean): Promise<void> {
  while (!isSo()) await wait(5);
}

async function measureDelivery() {
  globalThis.WebSocket ??= NodeWebSocket as unknown as typeof WebSocket;
  const server = await startServer({ port: 0 });
  const openPhone = (playerId: string) => {
    const phone = new ChatPhone(`${server.origin.replace('http', 'ws')}/websocket`, tokenFor);
    phone.signIn(playerId);
    return phone;
  };
  server.world.social.befriend('yuzu', 'pax');
  const [yuzu, pax] = [openPhone('yuzu'), openPhone('pax')];
  await until(() => yuzu.isConnected && pax.isConnected);
  await yuzu.write('pax', 'hello');
  await until(() => pax.conversationWith('yuzu') !== undefined);

  const delays: number[] = [];
  for (let count = 0; count < MESSAGES; count++) {
    const arrival = new Promise<void>((resolve) => {
      const stop = pax.store.get().data?.newMessageEvent.subscribe(() => {
        stop?.();
        resolve();
      });
    });
    const start = performance.now();
    void yuzu.write('pax', `message ${count}`);
    await arrival;
    delays.push(performance.now() - start);
  }
  delays.sort((a, b) => a - b);
  console.log(`A message arrives after ${delays[MESSAGES >> 1]?.toFixed(1)} ms`);
}

async function measureManyConversations() {
  const kinnet = await Kinnet.start();
  const { world, chat } = kinnet.server;
  for (let count = 0; count < CONVERSATIONS; count++) {
    const id = `writer-${count}`;
    world.addPlayer({ id, displayName: id, tagline: 'One of many', personas: [], start: 1 });
    const channel = world.channels.open(id, ['juno']);
    world.channels.publish(id, channel.id, wordsFor({ quick: 'hi' }));
  }
  const page = await kinnet.openAs('juno', { provokesErrors: true });
  await page.waitForTimeout(SETTLE_MS);
  const browser = page.context().browser()!;
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline', 'toplevel'] });
  chat.drop('juno', 1001);
  await page.waitForTimeout(SETTLE_MS);
  const trace = JSON.parse(String(await browser.stopTracing())) as { traceEvents: TraceEvent[] };
  const tasks = trace.traceEvents.filter(({ name }) => name.endsWith('RunTask'));
  const longestMs = Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000;
  console.log(
    `${CONVERSATIONS} conversations: the longest task takes ${longestMs.toFixed(0)} ms of the processor`,
  );
  await kinnet.stop();
}

async function main() {
  globalThis.__INTERNAL__ = false;
  await measureDelivery();
  await measureManyConversations();
  process.exit();
}

void main();
