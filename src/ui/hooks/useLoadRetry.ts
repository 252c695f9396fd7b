import { useCallback, useEffect, useState } from 'react';
import { askAgain } from '#/data/askAgain';
import { useTolva } from '#/state';

/**
 * Has a picture or a page that failed to load tried again. Give it the key and the handler; while it has failed there is
 * nothing to draw.
 */
export function useLoadRetry(uri: string | undefined) {
  const tolva = useTolva();
  const [{ attempt, failedUri }, setState] = useState<{ attempt: number; failedUri?: string }>({
    attempt: 1,
  });
  const hasFailed = failedUri !== undefined && failedUri === uri;
  useEffect(() => {
    if (!hasFailed) return undefined;
    return askAgain(tolva, attempt, () => setState({ attempt: attempt + 1 }));
  }, [tolva, attempt, hasFailed]);
  const onError = useCallback(() => setState((before) => ({ ...before, failedUri: uri })), [uri]);
  return { key: attempt, onError, hasFailed };
}
