import { useCallback, useEffect, useRef } from 'react';

/** Runs `callback` once no call has come for `delayMs`, with the arguments of the last one. */
export function useDebounce<Args extends unknown[]>(
  callback: (...args: Args) => void,
  delayMs: number,
): (...args: Args) => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return useCallback(
    (...args: Args) => {
      clearTimeout(timer.current);
      timer.current = setTimeout(() => callback(...args), delayMs);
    },
    [callback, delayMs],
  );
}
