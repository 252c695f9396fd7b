/*
 * Connects the product store to the catalogue service while mounted; the effect's cleanup is the
 * disposer that init returns.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { useProductInfoFragmentStore } from './productInfo';

export function ProductInfoProvider({ children }: PropsWithChildren) {
  const { Vendra } = useTovakBindings();
  const store = useProductInfoFragmentStore();
  useEffect(() => store.init(Vendra), [store, Vendra]);
  return children;
}
