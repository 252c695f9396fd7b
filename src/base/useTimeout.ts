import { useEffect, useState } from 'react';
import { TimeoutHandler } from './TimeoutHandler';

/** The named timers of one screen part. */
export function useTimeout(): TimeoutHandler {
  const [handler] = useState(() => new TimeoutHandler());
  useEffect(() => {
    handler.revive();
    return () => handler.destroy();
  }, [handler]);
  return handler;
}
