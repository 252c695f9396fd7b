import { eachWhenIdle } from './whenIdle';

/** In the order in which it was declared. */
const allLaterCode: LaterCode<object>[] = [];

/** A module that the first screen doesn't need: a browser fetches it, and a phone runs it, some time later. */
export class LaterCode<Module extends object> {
  /** Absent until it has come. */
  module?: Module;

  constructor(private readonly fetch: () => Promise<Module>) {
    allLaterCode.push(this);
  }

  /** For whoever needs it now. A failed fetch can be repeated. */
  async load(): Promise<Module> {
    return (this.module ??= await this.fetch());
  }
}

/** So that no tap has to wait for it. What fails is fetched again by whoever needs it, who says so if that fails too. */
export const loadLaterCodeWhenIdle = (): (() => void) => eachWhenIdle(steps());

function* steps(): Generator<() => unknown, void> {
  for (const code of allLaterCode) {
    yield () => code.load().catch(() => undefined);
    // What a module passes on from others runs when it is first read.
    const { module = {} } = code;
    for (const name of Object.keys(module)) yield () => module[name as keyof object];
  }
}
