import { reaction, untracked } from 'mobx';
import { Disposers } from '#/base/Disposers';
import { ExpirationDate } from './ExpirationDate';
import type { Fragment } from './Fragment';

export interface FragmentsList<T> {
  get(): readonly Fragment<T>[];
}

/** Decides when a store fetches, until it is disposed. */
class BaseScheduler {
  protected readonly disposers = new Disposers();
  readonly dispose = this.disposers.disposeAll;
}

/** Hands over fragments whenever they are uninitialized. The function marks each as loading before it first waits. */
export class OnDemandScheduler<T> extends BaseScheduler {
  constructor(fragmentsList: FragmentsList<T>, onDemand: (fragment: Fragment<T>) => void) {
    super();
    const findUninitialized = () => fragmentsList.get().filter(({ uninitialized }) => uninitialized);
    const stop = reaction(
      findUninitialized,
      () => findUninitialized().forEach(onDemand),
      // A fragment may be asked for while a screen part renders; what a fetch changes has to wait until it is done.
      { fireImmediately: true, scheduler: (run) => void Promise.resolve().then(run) },
    );
    this.disposers.add(stop);
  }
}

/** Hands over fragments that somebody reads and whose data has grown older than `maxAge` milliseconds. */
export class OnExpiredScheduler<T> extends BaseScheduler {
  constructor(
    fragmentsList: FragmentsList<T>,
    onExpired: (fragment: Fragment<T>) => void,
    { maxAge }: { maxAge: number },
  ) {
    super();
    const expiration = new ExpirationDate(() => untracked(() => fragmentsList.get().forEach(check)));
    const check = (fragment: Fragment<T>) =>
      untracked(() => {
        const { loading, timestamp } = fragment;
        if (loading || timestamp === undefined || !fragment.isBeingObserved()) return;
        if (expiration.expireOn(timestamp + maxAge)) onExpired(fragment);
      });

    const stop = reaction(
      () => fragmentsList.get(),
      (fragments) => {
        for (const fragment of fragments) {
          if (this.disposers.hasDisposer(fragment.id)) continue;
          const watches = new Disposers(fragment.observe(() => check(fragment)));
          // The reader that arrives is counted only once it has finished reading.
          watches.add(fragment.onBecomeObserved(() => void Promise.resolve().then(() => check(fragment))));
          this.disposers.set(fragment.id, watches.disposeAll);
          check(fragment);
        }
      },
      { fireImmediately: true },
    );
    this.disposers.add(stop);
    this.disposers.add(expiration.dispose);
  }
}
