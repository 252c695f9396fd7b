/*
 * Provides one `Tolva` to the components below it through React context, taking the one passed in
 * or making its own. In tests it objects to a root nested within another.
 */
import { useContext, useState, type ReactNode } from 'react';
import { createDefinedContext } from '#/base/createDefinedContext';
import { Tolva } from './Tolva';

export const [TolvaContext, useTolva] = createDefinedContext<Tolva>('TolvaRoot');

interface TolvaRootProps {
  tolva?: Tolva;
  children: ReactNode;
}

/** Hands the store down the tree. The store is chosen once, for the life of the root. */
export function TolvaRoot({ tolva, children }: TolvaRootProps) {
  // The first result is kept as state, so a different `tolva` in a later render has no effect.
  const [store] = useState(() => tolva ?? new Tolva());
  const enclosing = useContext(TolvaContext);
  if (__TEST__ && enclosing) refuseNestedRoot(enclosing, store);
  return <TolvaContext value={store}>{children}</TolvaContext>;
}

/**
 * The same store twice is merely superfluous and gets a warning; a second store would split the
 * state, so it throws.
 */
function refuseNestedRoot(enclosing: Tolva, store: Tolva) {
  if (enclosing === store) {
    console.warn('This TolvaRoot is not needed, same tolva instance is already in the tree');
    return;
  }
  const message = 'This TolvaRoot is not needed, there is already another TolvaRoot in the tree';
  console.error(message);
  throw new Error(message);
}
