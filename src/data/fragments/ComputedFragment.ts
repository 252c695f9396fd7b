import { compareStructural, computed, type IComputedValue } from 'mobx';
import type { Tolva, TolvaReadable } from '#/state';
import type { FragmentProps } from './Fragment';

export function fragmentPropsStructuralComparer(
  a: FragmentProps<unknown>,
  b: FragmentProps<unknown>,
): boolean {
  return compareStructural({ ...a, timestamp: undefined }, { ...b, timestamp: undefined });
}

/** A fragment that follows other state. It tells its readers only of real changes. */
export class ComputedFragment<T> implements FragmentProps<T> {
  private readonly props: IComputedValue<FragmentProps<T>>;

  constructor(
    readonly id: string,
    source: () => FragmentProps<T>,
  ) {
    this.props = computed(source, { equals: fragmentPropsStructuralComparer });
  }

  get data(): T | undefined {
    return this.props.get().data;
  }

  get loading(): boolean | undefined {
    return this.props.get().loading;
  }

  get uninitialized(): boolean | undefined {
    return this.props.get().uninitialized;
  }

  get error(): Error | undefined {
    return this.props.get().error;
  }

  get willRetry(): boolean | undefined {
    return this.props.get().willRetry;
  }

  get timestamp(): number | undefined {
    return this.props.get().timestamp;
  }

  toProps(): FragmentProps<T> {
    return { ...this.props.get() };
  }
}

export function createComputedFragment<T>(
  tolva: Tolva,
  descriptor: TolvaReadable<FragmentProps<T>>,
): ComputedFragment<T> {
  return new ComputedFragment(descriptor.key, () => tolva.get(descriptor));
}
