import { createAtom, untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { signInState, type Tolva } from '#/state';
import { ObservableSortedItems } from '#/streams/ObservableSortedItems';
import { toSingletonFragmentResult } from '../fragments/fragmentResults';
import { SingletonFragmentStore } from '../fragments/SingletonFragmentStore';
import type { QueryResult } from '../runQuery';
import { type Entries, ListedPlayers, put } from './ListedPlayers';

type PlayerList<T> = ObservableSortedItems<string, T>;

/** A list of players, by account id, that the server keeps and the user changes. */
export class PlayerListFragmentStore<T> extends SingletonFragmentStore<PlayerList<T>> {
  private readonly players: ListedPlayers<T>;
  /** Changes with what is told or decided before there is a list. */
  private readonly early = createAtom('PlayerListFragmentStore');

  constructor(
    tolva: Tolva,
    debugName: string,
    private readonly compare: (a: T, b: T) => number = () => 0,
  ) {
    super(tolva, { debugName });
    this.players = new ListedPlayers(tolva.get(signInState), (id, item) => {
      const list = untracked(() => this.get().data);
      if (list) put(list, id, item);
      else this.early.reportChanged();
    });
  }

  /** Whether the player is on the list, as far as is known by now. */
  has(id: string): boolean {
    const { data } = this.get();
    if (data) return data.has(id);
    this.early.reportObserved();
    return this.players.get(id) !== undefined;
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
  expectList(readAgain = () => void this.reseed()): (entries: Entries<T>) => PlayerList<T> {
    const applyList = this.players.expectList(readAgain);
    return (entries) => {
      const shown = untracked(() => this.get().data) ?? new ObservableSortedItems([], this.compare);
      if (applyList(entries)) shown.replace(this.players.getAll());
      return shown;
    };
  }

  /** Takes what the server tells about one player. */
  learn(id: string, item?: T): void {
    this.players.learn(id, item);
  }

  /** The player has left the list for good, whatever the user decided before. */
  remove(id: string): void {
    this.players.remove(id);
  }

  /** Shows what the user decides. The returned function takes whether that came to be. */
  decide(id: string, item?: T): (isDone: boolean) => void {
    return this.players.decide(id, item);
  }

  override reset(): void {
    // First: who reads hears of the reset only once.
    this.players.clear();
    super.reset();
  }
}
