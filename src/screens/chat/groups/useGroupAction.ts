import { useState } from 'react';
import { useErrorToast } from '#/overlays/showToast';
import { useSignIn } from '#/state';

/** What the user does about groups, one thing at a time. A failure is told, and nothing follows for another user. */
export function useGroupAction() {
  const showErrorToast = useErrorToast();
  const signIn = useSignIn();
  const [isBusy, setBusy] = useState(false);
  const run = async <T>(act: () => Promise<T>, onDone: (result: T) => void): Promise<void> => {
    const isSameSignIn = signIn.hold();
    setBusy(true);
    try {
      const result = await act();
      if (isSameSignIn()) onDone(result);
    } catch {
      if (isSameSignIn()) showErrorToast();
    }
    setBusy(false);
  };
  return { isBusy, run };
}
