import { useEffect, useState } from 'react';
import { whenIdle } from '#/platform/whenIdle';

/** False until the first screen has had its time: for parts that stand out of sight. */
export function useWhenIdle(): boolean {
  const [isTime, setIsTime] = useState(false);
  useEffect(() => whenIdle(() => setIsTime(true)), []);
  return isTime;
}
