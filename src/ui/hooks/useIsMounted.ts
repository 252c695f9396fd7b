import { useCallback, useEffect, useRef } from 'react';

/** For what goes on after an answer: tells whether the asking part still shows. */
export function useIsMounted(): () => boolean {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => void (isMounted.current = false);
  }, []);
  return useCallback(() => isMounted.current, []);
}
