import { useEffect, useRef } from 'react';

/** The value of the view's previous render; none at its first. */
export function usePrevious<Value>(value: Value): Value | undefined {
  const previous = useRef<Value>(undefined);
  useEffect(() => {
    previous.current = value;
  });
  // eslint-disable-next-line react-hooks/refs
  return previous.current;
}
