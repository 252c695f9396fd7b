import { untracked } from 'mobx';
import { Disposers, type Disposer } from '#/base/Disposers';
import { signInState, type Tolva } from '#/state';
import { ObservableSortedItems } from '#/streams/ObservableSortedItems';
import { toSingletonFragmentResult } from '../fragments/fragmentResults';
import { SingletonFragmentStore } from '../fragments/SingletonFragmentStore';
import type { QueryResult } from '../runQuery';

/** Longer than what was told before a decision takes to arrive after its answer. */
const HOLD_MS = 10_000;

type PlayerList<T> = ObservableSortedItems<string, T>;
type Entries<T> = Iterable<readonly [string, T]>;

interface Decision<T> {
  /** Nothing: the player is not to be on the list. */
  readonly item?: T;
}

function put<T>(items: Map<string, T> | PlayerList<T>, id: string, item: T | undefined) {
  if (item === undefined) items.delete(id);
  else items.set(id, item);
}

/**
 * A list of players, by account id, that the server keeps and the user changes. What they decide shows at once; it
 * outlasts the answer for a while, so that no older notice or list undoes it on screen.
 */
export class PlayerListFragmentStore<T> extends SingletonFragmentStore<PlayerList<T>> {
  /** The list as the server has it. */
  private known = new Map<string, T>();
  /** For each player of whom something was learnt by itself, how many lists had been asked for by then. */
  private readonly changes = new Map<string, number>();
  private requestedLists = 0;
  private appliedList = 0;
  /** What the user decided about each player and what still holds, the latest last. */
  private readonly decisions = new Map<string, Decision<T>[]>();
  private holds = new Disposers();

  constructor(
    tolva: Tolva,
    debugName: string,
    private readonly compare: (a: T, b: T) => number = () => 0,
  ) {
    super(tolva, { debugName });
  }

  /** Fetches the list, until the returned function is called. */
  follow(query: () => Promise<QueryResult<Entries<T>>>): Disposer {
    return this.setSeedStrategy({
      fetch: async () => {
        const applyList = this.expectList();
        const { data, ...result } = await query();
        return toSingletonFragmentResult({ ...result, data: data && applyList(data) });
      },
    });
  }

  /** Call it before asking for the list. The returned function takes the answer and gives what to show. */
  expectList(): (entries: Entries<T>) => PlayerList<T> {
    const isCurrent = this.tolva.get(signInState).hold();
    const listNumber = ++this.requestedLists;
    return (entries) => {
      const shown = untracked(() => this.get().data) ?? new ObservableSortedItems([], this.compare);
      if (!isCurrent() || listNumber < this.appliedList) return shown;
      this.appliedList = listNumber;
      const known = new Map(entries);
      for (const [id, listsByThen] of this.changes) {
        if (listsByThen < listNumber) this.changes.delete(id);
        else put(known, id, this.known.get(id));
      }
      this.known = known;
      const items = new Map(known);
      for (const id of this.decisions.keys()) put(items, id, this.find(id));
      shown.replace(items);
      return shown;
    };
  }

  /** Takes what the server tells about one player. */
  learn(id: string, item?: T): void {
    put(this.known, id, item);
    this.changes.set(id, this.requestedLists);
    this.show(id);
  }

  /** The player has left the list for good, whatever the user decided before. */
  remove(id: string): void {
    this.decisions.delete(id);
    this.learn(id);
  }

  /** Shows what the user decides. The returned function takes whether that came to be. */
  decide(id: string, item?: T): (isDone: boolean) => void {
    const decision: Decision<T> = { item };
    this.decisions.set(id, [...(this.decisions.get(id) ?? []), decision]);
    this.show(id);
    const release = () => {
      const others = this.decisions.get(id)?.filter((other) => other !== decision);
      if (others?.length) this.decisions.set(id, others);
      else this.decisions.delete(id);
      this.show(id);
    };
    return (isDone) => {
      if (!this.decisions.get(id)?.includes(decision)) return;
      if (!isDone) return release();
      this.learn(id, item);
      this.holds.addTimeout(release, HOLD_MS);
    };
  }

  override reset(): void {
    super.reset();
    this.known.clear();
    this.changes.clear();
    this.decisions.clear();
    this.holds.disposeAll();
    this.holds = new Disposers();
  }

  private find(id: string): T | undefined {
    const latest = this.decisions.get(id)?.at(-1);
    return latest ? latest.item : this.known.get(id);
  }

  private show(id: string) {
    const list = untracked(() => this.get().data);
    if (list) put(list, id, this.find(id));
  }
}
