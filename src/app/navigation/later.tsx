/*
 * Wraps a screen of laterScreens so that it can be named in a route before its code has loaded.
 * The wrappers share one LaterCode, and each draws a loading screen until the module is there.
 */
import { useEffect, useReducer, type ComponentType } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { keepTrying } from '#/data/askAgain';
import { LaterCode } from '#/platform/LaterCode';
import { useTolva } from '#/state';
import { LoadingScreen } from '#/ui/states/LoadingScreen';
import type * as laterScreens from './laterScreens';

const code = new LaterCode(() => import('./laterScreens'));

const load = () =>
  code.load().then(
    () => true,
    (error: unknown) => {
      errorHandler(error, 'Later screens');
      return false;
    },
  );

type LaterScreens = typeof laterScreens;

/** One of the later screens. Its code is there long before it is opened, or comes at once. */
export function later<Name extends keyof LaterScreens>(name: Name): LaterScreens[Name] {
  function LaterScreen(props: object) {
    const tolva = useTolva();
    // The module is kept outside React, so its arrival redraws nothing by itself. Counting up
    // does.
    const [, redraw] = useReducer((count: number) => count + 1, 0);
    useEffect(() => {
      if (code.module) return;
      let isShown = true;
      void keepTrying(tolva, () => isShown, load).then(redraw);
      return () => {
        // Tells keepTrying that nobody waits for the screen any more.
        isShown = false;
      };
    }, [tolva]);

    if (code.module) {
      // Read from the module by name on each drawing, which gives the same component every time.
      const Screen = code.module[name] as ComponentType;
      return <Screen {...props} />;
    }
    return <LoadingScreen />;
  }
  return LaterScreen as LaterScreens[Name];
}
