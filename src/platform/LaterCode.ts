import { eachWhenIdle } from './whenIdle';

/** In the order in which it was declared. */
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

/** So that no tap has to wait for it. What fails is fetched again by whoever needs it, who says so if that fails too. */
export const loadLaterCodeWhenIdle = (): (() => void) =>
  eachWhenIdle([...waiting].map((code) => () => code.load().catch(() => undefined)));
