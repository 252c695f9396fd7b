/*
 * Wraps a part of laterParts in a component that shows a loading screen until the shared module is
 * there. All wrappers use the one laterCode, so a single successful load serves every part.
 */
import { type ComponentType, useEffect, useState } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { keepTrying } from '#/data/askAgain';
import { LaterCode } from '#/platform/LaterCode';
import { useTolva } from '#/state';
import { LoadingScreen } from '#/ui/states/LoadingScreen';
import type { laterParts } from './laterParts';

type LaterParts = typeof laterParts;
/**
 * For 'ChatScreen' this is the type of ChatScreen itself: what the entry returns, not the entry.
 */
type LaterPart<Name extends keyof LaterParts> = ReturnType<LaterParts[Name]>;

/** What nobody sees or needs before the sign-in screen. */
export const laterCode = new LaterCode(
  () => import('./laterParts'),
  (module) => Object.values(module.laterParts),
);

/**
 * A failure is reported and becomes false instead of a rejection, so keepTrying gets an answer
 * either way.
 */
const load = () =>
  laterCode.load().then(
    () => true,
    (error: unknown) => {
      errorHandler(error, 'Later code');
      return false;
    },
  );

/** A later part of the screen. Its code is there long before it is opened, or comes at once. */
export function later<Name extends keyof LaterParts>(name: Name): LaterPart<Name> {
  function Later(props: object) {
    const tolva = useTolva();
    const [isThere, setIsThere] = useState(laterCode.module !== undefined);
    useEffect(() => {
      if (isThere) return;
      let isShown = true;
      void keepTrying(tolva, () => isShown, load).then(() => setIsThere(true));
      return () => {
        isShown = false;
      };
    }, [isThere, tolva]);

    if (!isThere || !laterCode.module) return <LoadingScreen />;
    // Runs on each drawing, so the entry must return the same component each time, or React would
    // mount the screen anew.
    const Part = laterCode.module.laterParts[name]() as ComponentType;
    return <Part {...props} />;
  }
  return Later as LaterPart<Name>;
}
