import { useEffect, useState } from 'react';

/** Long enough for a service that was away for a moment, and for the pause before the next attempt. */
const PATIENCE_MS = 30_000;

/**
 * True while a screen that has nothing to show yet still waits. What fails in the chat is tried again by itself: the
 * user is told only of a failure that lasts.
 */
export function useIsPatient(): boolean {
  const [isPatient, setIsPatient] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setIsPatient(false), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return isPatient;
}
