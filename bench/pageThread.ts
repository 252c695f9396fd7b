import type { Page } from 'playwright-core';

export interface ThreadTime {
  /** For how long the page's thread has been in tasks, by the clock on the wall. */
  wallMs: number;
  /** How much of that it had the processor. What is missing went to other work on the machine. */
  processorMs: number;
}

/** Reads the time that the page's thread has spent since this call. */
export async function followPageThread(page: Page): Promise<() => Promise<ThreadTime>> {
  const follow = async (timeDomain: 'timeTicks' | 'threadTicks') => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Performance.enable', { timeDomain });
    return async () => {
      const { metrics } = await devTools.send('Performance.getMetrics');
      return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN);
    };
  };
  const readWall = await follow('timeTicks');
  const readProcessor = await follow('threadTicks');
  return async () => ({ wallMs: await readWall(), processorMs: await readProcessor() });
}
