/*
 * Wraps a function that builds fragment props in a MobX computed value, which the getters
 * inherited from `ReadableFragment` then read.
 */
import { compareStructural, computed, type IComputedValue } from 'mobx';
import { ReadableFragment, type FragmentProps } from './Fragment';

export function fragmentPropsStructuralComparer(
  a: FragmentProps<unknown>,
  b: FragmentProps<unknown>,
): boolean {
  // `Fragment.update` stamps the time anew; if that counted, a refetch with equal content would
  // notify readers.
  return compareStructural({ ...a, timestamp: undefined }, { ...b, timestamp: undefined });
}

/** A fragment that follows other state. It tells its readers only of real changes. */
export class ComputedFragment<T> extends ReadableFragment<T> {
  private readonly props: IComputedValue<FragmentProps<T>>;

  constructor(id: string, source: () => FragmentProps<T>) {
    super(id);
    this.props = computed(source, { equals: fragmentPropsStructuralComparer });
  }

  protected override read(): FragmentProps<T> {
    return this.props.get();
  }
}
