/*
 * Checks that `postReport` shares the keepalive allowance among requests in flight and regains it
 * once one is answered.
 */
import { postReport } from './postReport';

test('reports on their way together never ask for more than a browser lets outlive the page', async () => {
  const answers: (() => void)[] = [];
  const kept: boolean[] = [];
  globalThis.fetch = (_url, options) => {
    kept.push(options?.keepalive ?? false);
    return new Promise((resolve) => answers.push(() => resolve(new Response())));
  };
  const post = (body: string) => postReport('/reports', body, {});
  // "é" takes two bytes in UTF-8, so each body has 40,000; two together exceed the 64 KiB that
  // fetch allows.
  const first = post('é'.repeat(20_000));
  void post('é'.repeat(20_000));
  answers[0]?.();
  await first;
  void post('é'.repeat(20_000));
  expect(kept).toEqual([true, false, true]);
});
