import { useCallback, useRef, useState } from 'react';
import { errorHandler } from '#/base/errorHandler';
import { LOG_DEV, LogStyles } from '#/base/logging';
import { useTovakBindings } from '#/bridge/tovakBindingsState';
import { __, __skip } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { toastState } from '#/overlays/toastQueue';
import { useTolva, type Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';

/** Part of the message when the person closed the sign-in page. */
const CANCELLED = 'onBrowserCancel()';

/** One sign-in at a time. After a success it stays busy: the app moves on by itself. */
export function useLogin(): { isBusy: boolean; login: (bypassLoginPage: boolean) => Promise<void> } {
  const tolva = useTolva();
  const bindings = useTovakBindings();
  const isUnderWay = useRef(false);
  const [isBusy, setBusy] = useState(false);

  const login = useCallback(
    async (bypassLoginPage: boolean) => {
      if (isUnderWay.current) {
        LOG_DEV('LoginScreen', 'Early out, already logging in.', LogStyles.bindings);
        return;
      }
      isUnderWay.current = true;
      setBusy(true);
      // The last attempt's failure would follow the user into the app.
      tolva.get(toastState).closeAllToasts();
      LOG_DEV(
        'LoginScreen',
        `Identity.login() ${bypassLoginPage ? 'with bypassLoginPage ' : ''}called.`,
        LogStyles.bindings,
      );
      try {
        await bindings.Identity.login({ bypassLoginPage });
      } catch (error) {
        reportFailure(tolva, error, bypassLoginPage ? __skip('In-Game-Sign-in') : __skip('Sign-in'));
        isUnderWay.current = false;
        setBusy(false);
      }
      LOG_DEV('LoginScreen', 'Identity.login() resolved.', LogStyles.bindings);
    },
    [tolva, bindings],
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
