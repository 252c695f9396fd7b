import { untracked } from 'mobx';
import type { OptimizedObservableMap } from '#/base/OptimizedObservableMap';
import type { Fragment, FragmentProps } from '#/data/fragments/Fragment';

/** Applies a new collection by giving its content to the one that is there, whose observers keep working. */
export function keepCollection<K, V, C extends OptimizedObservableMap<K, V>>(
  fragment: Fragment<C>,
  props: FragmentProps<C>,
): void {
  untracked(() => {
    const collection = fragment.data;
    if (collection && props.data) collection.replace(props.data.entries());
    fragment.update({ ...props, data: collection ?? props.data });
  });
}
