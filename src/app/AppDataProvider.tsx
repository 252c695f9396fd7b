import { type PropsWithChildren, useEffect, useRef, useState } from 'react';
import { withDeadline } from '#/base/withDeadline';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { type AppData, AppDataContext } from '#/device/appData';
import { tovakMobileModule } from '#/platform/nativeModule';
import { useTolva } from '#/state';
import { createBindings, loadStoredState, startUp } from './startUp';

const LONGEST_LOAD_MS = 20_000;

/** Holds everything back until the app is up. A failed start goes to the error boundary, which offers another. */
export function AppDataProvider({ children }: PropsWithChildren) {
  const tolva = useTolva();
  const [bindings] = useState(createBindings);
  const [appData, setAppData] = useState<AppData>();
  const [failure, setFailure] = useState<{ error: unknown }>();
  const shutdownTimer = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => {
    let isLive = true;
    clearTimeout(shutdownTimer.current);
    withDeadline(loadStoredState(), LONGEST_LOAD_MS)
      .then((stored) => {
        // Live reload comes here again while the app is up.
        const isUp = tolva.hasExternalSingletonState(tovakBindingsState);
        if (isLive && !isUp) setAppData(startUp(tolva, bindings, stored));
      })
      .catch((error: unknown) => setFailure({ error }));
    return () => {
      isLive = false;
      // In development a part may be taken down and put up again at once.
      shutdownTimer.current = setTimeout(() => tovakMobileModule.shutdown());
    };
  }, [bindings, tolva]);

  if (failure) throw failure.error;
  return appData && <AppDataContext value={appData}>{children}</AppDataContext>;
}
