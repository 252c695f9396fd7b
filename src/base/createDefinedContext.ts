import { createContext, useContext, type Context } from 'react';

/** A scope, and an accessor that refuses to run outside it. */
export function createDefinedContext<T>(name: string): [Context<T | undefined>, () => T] {
  const DefinedContext = createContext<T | undefined>(undefined);
  DefinedContext.displayName = name;
  function useDefinedContext(): T {
    const value = useContext(DefinedContext);
    if (value === undefined) throw new Error(`${name} is missing above this component`);
    return value;
  }
  return [DefinedContext, useDefinedContext];
}
