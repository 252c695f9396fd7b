import type { Disposer } from './Disposers';

/** What waits for the app to have nothing better to do. */
const waiting = new Set<LaterCode<unknown>>();

/** A module that the first screen doesn't need: a browser fetches it, and a phone runs it, some time later. */
export class LaterCode<Module> {
  /** Absent until it has come. */
  module?: Module;

  constructor(private readonly fetch: () => Promise<Module>) {
    waiting.add(this);
  }

  /** For whoever needs it now. A failed fetch can be repeated. */
  async load(): Promise<Module> {
    this.module ??= await this.fetch();
    waiting.delete(this);
    return this.module;
  }
}

const idle = () =>
  new Promise<void>((resolve) =>
    typeof requestIdleCallback === 'function'
      ? requestIdleCallback(() => resolve(), { timeout: 1000 })
      : setTimeout(resolve, 50),
  );

/** Loads one module after the other between other work, so that no tap has to wait for them. */
export function loadLaterCodeWhenIdle(delayMs: number): Disposer {
  let isWanted = true;
  const loadAll = async () => {
    for (const code of [...waiting]) {
      await idle();
      if (!isWanted) return;
      // Whoever needs it will ask again, and say so if that fails too.
      await code.load().catch(() => undefined);
    }
  };
  const timer = setTimeout(() => void loadAll(), delayMs);
  return () => {
    isWanted = false;
    clearTimeout(timer);
  };
}
