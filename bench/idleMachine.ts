import { cpus } from 'node:os';

/** The page that is measured, its server and its browser take some of this themselves. */
const IDLE_SHARE = 0.8;
export const SAMPLE_MS = 1000;

function readClocks(): { idle: number; total: number } {
  const sum = { idle: 0, total: 0 };
  for (const { times } of cpus()) {
    sum.idle += times.idle;
    sum.total += Object.values(times).reduce((a, b) => a + b);
  }
  return sum;
}

/** Whether the machine had little else to do during one sample. */
export async function isMachineIdle(): Promise<boolean> {
  const before = readClocks();
  await new Promise((resolve) => setTimeout(resolve, SAMPLE_MS));
  const now = readClocks();
  return now.idle - before.idle > IDLE_SHARE * (now.total - before.total);
}

export async function waitForIdleMachine(): Promise<void> {
  while (!(await isMachineIdle()));
}
