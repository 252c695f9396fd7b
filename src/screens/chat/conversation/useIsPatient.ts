import { useEffect, useState } from 'react';
import { FragmentPatience } from '#/data/fragments/fragmentWaits';

/**
 * True while a screen that has nothing to show yet still waits. What fails in the chat is tried again by itself: the
 * user is told only of a failure that lasts.
 */
export function useIsPatient(): boolean {
  const [isPatient, setIsPatient] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setIsPatient(false), FragmentPatience.Page);
    return () => clearTimeout(timer);
  }, []);
  return isPatient;
}
