import { eachWhenIdle } from './whenIdle';

type Steps = Generator<() => unknown, void>;

/** In the order in which it was declared. */
const allLaterCode: (() => Steps)[] = [];

/** A module that the first screen doesn't need: a browser fetches it, and a phone runs it, some time later. */
export class LaterCode<Module extends object> {
  /** Absent until it has come. */
  module?: Module;

  constructor(
    private readonly fetch: () => Promise<Module>,
    /** What of it can run before anybody needs it. */
    private readonly getParts: (module: Module) => (() => unknown)[] = () => [],
  ) {
    allLaterCode.push(() => this.steps());
  }

  /** For whoever needs it now. A failed fetch can be repeated. */
  async load(): Promise<Module> {
    return (this.module ??= await this.fetch());
  }

  private *steps(): Steps {
    yield () => this.load().catch(() => undefined);
    if (this.module) yield* this.getParts(this.module);
  }
}

/** So that no tap has to wait for it. What fails is fetched again by whoever needs it, who says so if that fails too. */
export const loadLaterCodeWhenIdle = (): (() => void) => eachWhenIdle(allSteps());

function* allSteps(): Steps {
  for (const steps of allLaterCode) yield* steps();
}
