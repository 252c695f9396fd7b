import { Disposers } from '#/base/Disposers';
import type { SignIn } from '#/state';

/** Longer than what was told or listed before a decision takes to arrive after its answer. */
const HOLD_MS = 10_000;

export type Entries<T> = Iterable<readonly [string, T]>;

interface Decision<T> {
  /** Nothing: the player is not to be on the list. */
  readonly item?: T;
  /** The server has carried it out; what it tells may still lag behind. */
  isDone: boolean;
}

export function put<T>(
  items: { set(id: string, item: T): unknown; delete(id: string): unknown },
  id: string,
  item?: T,
) {
  if (item === undefined) items.delete(id);
  else items.set(id, item);
}

/**
 * Who is on a list, by account id, that the server keeps and the user changes. What they decide holds at once; it
 * outlasts the answer for a while, so that no older notice or list undoes it on screen.
 */
export class ListedPlayers<T> {
  /** The list as the server has it. */
  private known = new Map<string, T>();
  /** For each player of whom something was learnt by itself, how many lists had been asked for by then. */
  private readonly changes = new Map<string, number>();
  private requestedLists = 0;
  private appliedList = 0;
  /** What the user decided about each player and what still holds, the latest last. */
  private readonly decisions = new Map<string, Decision<T>[]>();
  private holds = new Disposers();
  /** Whether the applied list contradicted a decision that held. */
  private isOverruled = false;
  private readAgain?: () => void;

  constructor(
    private readonly signIn: SignIn,
    /** Hears of each player about whom something was told or decided. */
    private readonly show: (id: string, item?: T) => void,
  ) {}

  getAll(): Map<string, T> {
    const items = new Map(this.known);
    for (const id of this.decisions.keys()) put(items, id, this.get(id));
    return items;
  }

  get(id: string): T | undefined {
    const latest = this.decisions.get(id)?.at(-1);
    return latest ? latest.item : this.known.get(id);
  }

  isDecided(id: string): boolean {
    return this.decisions.has(id);
  }

  /**
   * Call it before asking for the list. The returned function takes the answer, and tells whether it still counts.
   * `readAgain` runs once no decision overrules such lists any more, if one did.
   */
  expectList(readAgain: () => void): (entries: Entries<T>) => boolean {
    this.readAgain = readAgain;
    const isCurrent = this.signIn.hold();
    const listNumber = ++this.requestedLists;
    return (entries) => {
      if (!isCurrent() || listNumber < this.appliedList) return false;
      this.appliedList = listNumber;
      this.isOverruled = false;
      const known = new Map(entries);
      for (const [id, listsByThen] of this.changes) {
        const isHeld = this.isHeld(id);
        const isOverruled = isHeld && known.has(id) !== this.known.has(id);
        this.isOverruled ||= isOverruled;
        if (isOverruled || listsByThen >= listNumber) put(known, id, this.known.get(id));
        else if (!isHeld) this.changes.delete(id);
      }
      this.known = known;
      return true;
    };
  }

  /** Takes what the server tells about one player. */
  learn(id: string, item?: T): void {
    put(this.known, id, item);
    this.changes.set(id, this.requestedLists);
    this.show(id, this.get(id));
  }

  /** The player has left the list for good, whatever the user decided before. */
  remove(id: string): void {
    this.decisions.delete(id);
    this.learn(id);
  }

  /** Shows what the user decides. The returned function takes whether that came to be. */
  decide(id: string, item?: T): (isDone: boolean) => void {
    const decision: Decision<T> = { item, isDone: false };
    this.decisions.set(id, [...(this.decisions.get(id) ?? []), decision]);
    this.show(id, item);
    const release = () => {
      const others = this.decisions.get(id)?.filter((other) => other !== decision);
      if (others?.length) this.decisions.set(id, others);
      else this.decisions.delete(id);
      // Lists that were asked for until now may still lag behind.
      if (decision.isDone) this.changes.set(id, this.requestedLists);
      this.show(id, this.get(id));
      if (decision.isDone && !this.holds.hasDisposers()) this.readOverruledAgain();
    };
    return (isDone) => {
      if (!this.decisions.get(id)?.includes(decision)) return;
      if (!isDone) return release();
      decision.isDone = true;
      this.learn(id, item);
      this.holds.addTimeout(release, HOLD_MS);
    };
  }

  clear(): void {
    this.known.clear();
    this.changes.clear();
    this.decisions.clear();
    this.isOverruled = false;
    this.holds.disposeAll();
    this.holds = new Disposers();
  }

  /** What was overruled may have been no lag, but a change made on another device. One on its way would be, too. */
  private readOverruledAgain(): void {
    if (this.isOverruled || this.requestedLists > this.appliedList) this.readAgain?.();
    this.isOverruled = false;
  }

  private isHeld(id: string): boolean {
    return this.decisions.get(id)?.some(({ isDone }) => isDone) ?? false;
  }
}
