import { useEffect, useState, type ReactNode } from 'react';

const SHORT_WAIT_MS = 1000;

/** What stands in for something that loads: a wait that ends soon is calmer, and shorter, without it. */
export function AfterAWhile({ ms = SHORT_WAIT_MS, children }: { ms?: number; children: ReactNode }) {
  const [isLong, setIsLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), ms);
    return () => clearTimeout(timer);
  }, [ms]);
  return isLong && children;
}
