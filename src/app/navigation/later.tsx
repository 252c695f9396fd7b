import { useEffect, useReducer, type ComponentType } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { LaterCode } from '#/platform/LaterCode';
import { keepTrying } from '#/data/askAgain';
import { useTolva } from '#/state';
import { Center } from '#/ui/primitives/Center';
import { Spinner } from '#/ui/primitives/Spinner';
import { AppBackground } from '#/ui/theme/AppBackground';

type ScreenOf<Module> = Extract<keyof Module, `${string}Screen`>;

/** `never` where there are several. */
type OnlyScreenOf<Module> = {
  [Name in ScreenOf<Module>]: ScreenOf<Module> extends Name ? Name : never;
}[ScreenOf<Module>];

/**
 * A screen that isn't the first to be seen: `later(() => import('#/room/SomeScreen'))`. Its code comes while the app is
 * idle, or at once when the screen is opened. Where a file holds several screens, name the one that is meant.
 */
export function later<Module extends object, Name extends ScreenOf<Module> = OnlyScreenOf<Module>>(
  fetch: () => Promise<Module>,
  name?: Name,
): [Name] extends [never] ? 'Name one of the screens' : Module[Name] {
  const code = new LaterCode(fetch);
  const load = () =>
    code.load().then(
      () => true,
      (error: unknown) => {
        errorHandler(error, 'Screen');
        return false;
      },
    );
  function LaterScreen(props: object) {
    const tolva = useTolva();
    const [, redraw] = useReducer((count: number) => count + 1, 0);
    useEffect(() => {
      if (code.module) return;
      let isShown = true;
      void keepTrying(tolva, () => isShown, load).then(redraw);
      return () => {
        isShown = false;
      };
    }, [tolva]);

    if (code.module) {
      const screens = code.module as Record<string, ComponentType>;
      const Screen = screens[name ?? Object.keys(screens).find((key) => key.endsWith('Screen'))!]!;
      return <Screen {...props} />;
    }
    return (
      <AppBackground>
        <Center>
          <Spinner />
        </Center>
      </AppBackground>
    );
  }
  return LaterScreen as ReturnType<typeof later<Module, Name>>;
}
