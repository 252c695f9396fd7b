/*
 * Runs one fetch per fragment: the scheduler hands over a fragment, which is marked as loading,
 * fetched by its id and updated with the outcome. Disposal while a call is out returns the
 * fragment to uninitialized.
 */
import type { Fragment } from '../fragments/Fragment';
import type { UpdateFragments } from '../fragments/fragmentResults';
import { OnDemandScheduler, type FragmentsList } from '../fragments/schedulers';
import type { QueryResult } from '../runQuery';
import { StrategyExecutor } from './StrategyExecutor';

/** Fetches each fragment by a call of its own, whenever it is uninitialized. */
export class FetchStrategyExecutor<T> extends StrategyExecutor {
  constructor(
    private readonly fetch: (fragmentId: string) => Promise<QueryResult<T>>,
    private readonly updateFragments: UpdateFragments<T>,
    fragmentsList: FragmentsList<T>,
  ) {
    super();
    const scheduler = new OnDemandScheduler(fragmentsList, (fragment) => void this.fetchOne(fragment));
    this.disposers.add(scheduler.dispose);
  }

  private async fetchOne(fragment: Fragment<T>): Promise<void> {
    const handBack = () => this.updateFragments([fragment], { loading: false, uninitialized: true });
    this.disposers.add(handBack);
    this.updateFragments([fragment], { loading: true, uninitialized: false });
    const { data, error } = await this.fetch(fragment.id);
    // The hand-back has reset the fragment by now, and a late answer must not overwrite that.
    if (this.disposers.isDisposed) return;
    this.disposers.remove(handBack);
    // On an error the data key is left out instead of sent as undefined.
    this.updateFragments([fragment], { loading: false, error, ...(!error && { data }) });
  }
}
