import { transaction } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import type { Tolva } from '#/state';
import { askAgain } from '../askAgain';
import { FinalError, type Fragment, type FragmentProps } from './Fragment';

/** Failures in a row with which a fragment without data stops counting as loading. */
const SHOWN_FAILURES = 3;

/**
 * A store's fragments that could not be fetched. After a pause they count as uninitialized once more, which has
 * whatever fetches for the store fetch them; those that failed together are asked for together.
 */
export class FailedFragments<T> {
  /** By fragment, how often it failed in a row. */
  private readonly failures = new Map<Fragment<T>, number>();
  /** What ends the pause that follows so many failures. */
  private readonly pauses = new Map<number, Disposer>();

  constructor(private readonly tolva: Tolva) {}

  /** Takes note of what a fragment is about to hold, and says how that is to be shown. */
  readonly settle = (fragment: Fragment<T>, props: FragmentProps<T>): FragmentProps<T> => {
    if (props.loading || props.uninitialized) return props;
    if (!props.error || props.error instanceof FinalError) {
      this.failures.delete(fragment);
      return props;
    }
    const failures = (this.failures.get(fragment) ?? 0) + 1;
    this.failures.set(fragment, failures);
    if (!this.pauses.has(failures)) {
      this.pauses.set(
        failures,
        askAgain(this.tolva, failures, (hasReturned) => this.askAgain(failures, hasReturned)),
      );
    }
    if (failures >= SHOWN_FAILURES) return props;
    return { ...props, error: undefined, loading: props.data === undefined };
  };

  /** Asks for nothing any more. */
  clear(): void {
    for (const endPause of this.pauses.values()) endPause();
    this.pauses.clear();
    this.failures.clear();
  }

  private askAgain(failures: number, hasReturned: boolean) {
    this.pauses.delete(failures);
    transaction(() => {
      for (const [fragment, count] of [...this.failures]) {
        if (count !== failures) continue;
        if (hasReturned) this.failures.set(fragment, 0);
        fragment.update({ ...fragment.toProps(), uninitialized: true });
      }
    });
  }
}
