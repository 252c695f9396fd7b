import { useCallback, useEffect, useRef, useState } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { LONGEST_SIGN_IN_MS, startForegroundTimeout } from '#/device/foregroundTimeout';
import { __, __skip } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { toastState } from '#/overlays/toastQueue';
import { useTolva, type Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import { useIsMounted } from '#/ui/hooks/useIsMounted';

/** Part of the message when the person closed the sign-in page. */
const CANCELLED = 'onBrowserCancel()';

/**
 * One sign-in at a time. After a success it stays busy: the app moves on by itself. While one has no answer for long,
 * another may start.
 */
export function useLogin(): { isBusy: boolean; login: (bypassLoginPage: boolean) => Promise<void> } {
  const tolva = useTolva();
  const bindings = useTovakBindings();
  const isMounted = useIsMounted();
  const latest = useRef({ isUnderWay: false });
  const [isBusy, setBusy] = useState(false);

  // A failure would follow the user into the app.
  useEffect(() => () => tolva.get(toastState).closeAllToasts(), [tolva]);

  const login = useCallback(
    async (bypassLoginPage: boolean) => {
      if (latest.current.isUnderWay) {
        LOG_DEV('LoginScreen', 'Early out, already logging in.', LogStyles.bindings);
        return;
      }
      const attempt = { isUnderWay: true };
      latest.current = attempt;
      setBusy(true);
      const fail = (error: unknown) => {
        // Told once, and not to whoever is signed in by now.
        if (!attempt.isUnderWay || !isMounted()) return;
        attempt.isUnderWay = false;
        setBusy(false);
        reportFailure(tolva, error, bypassLoginPage ? __skip('In-Game-Sign-in') : __skip('Sign-in'));
      };
      const stopTimeout = startForegroundTimeout(tolva, LONGEST_SIGN_IN_MS, () =>
        fail(new Error('The sign-in has no answer')),
      );
      tolva.get(toastState).closeAllToasts();
      LOG_DEV(
        'LoginScreen',
        `Identity.login() ${bypassLoginPage ? 'with bypassLoginPage ' : ''}called.`,
        LogStyles.bindings,
      );
      await bindings.Identity.login({ bypassLoginPage }).catch(fail);
      stopTimeout();
      LOG_DEV('LoginScreen', 'Identity.login() resolved.', LogStyles.bindings);
    },
    [tolva, bindings, isMounted],
  );
  return { isBusy, login };
}

function reportFailure(tolva: Tolva, error: unknown, label: string): void {
  const { message, cause, errorCode } = error as Error & { errorCode?: string };
  if (message?.includes(CANCELLED)) return;
  errorHandler(error, label);
  tolva
    .get(devLogState)
    .addLog({ type: DevLogType.App, message: `${label} failed: ${message} - cause: ${String(cause)}` });
  showErrorToast(tolva, {
    title: __('TOVAK-MOBILE_PAGE-ERROR_TITLE_GENERIC') + (errorCode ? ` [${errorCode}]` : ''),
    message: __('TOVAK-MOBILE_PAGE-ERROR_DESC_GENERIC'),
  });
}
