import { useEffect, useRef, useState } from 'react';
import { assertUnreachable } from '#/base/assertions';
import { askAgain } from '#/data/askAgain';
import { WebFrame, type WebFrameHandle } from '#/platform/webFrame';
import { useTolva } from '#/state';
import { FullScreenLoadingOverlay } from '#/ui/states/FullScreenLoadingOverlay';
import type { BitePuzzle } from '../state/BitePuzzle';
import { BridgeAction, getGameSessionUrl, readBridgeMessage } from './bridgeMessages';

interface GameSessionWebViewProps {
  puzzle: BitePuzzle;
  isPaused: boolean;
  onStartOrResumeTimer: () => void;
  onGameCompleted: () => void;
  onShowResults: () => void;
}

/** A puzzle that runs on its provider's page. */
export function GameSessionWebView({ puzzle, isPaused, ...callbacks }: GameSessionWebViewProps) {
  const tolva = useTolva();
  const frame = useRef<WebFrameHandle>(null);
  /** How often the page has failed to load, and whether it is to be loaded again after a pause. */
  const [{ failures, isWaiting }, setLoading] = useState({ failures: 0, isWaiting: false });
  useEffect(
    () =>
      isWaiting ? askAgain(tolva, failures, () => setLoading({ failures, isWaiting: false })) : undefined,
    [tolva, failures, isWaiting],
  );
  useEffect(() => {
    if (isPaused) frame.current?.call('Rudo', 'onGamePaused');
  }, [isPaused]);

  const receive = (text: string, pageUrl: string) => {
    const action = readBridgeMessage(text, pageUrl);
    switch (action) {
      case undefined:
        return;
      case BridgeAction.StartOrResumeTimer:
        return callbacks.onStartOrResumeTimer();
      case BridgeAction.GameCompleted:
        return callbacks.onGameCompleted();
      case BridgeAction.ShowResults:
        return callbacks.onShowResults();
      default:
        return assertUnreachable('Unknown message of a puzzle', action);
    }
  };
  if (isWaiting) return <FullScreenLoadingOverlay visible />;
  return (
    <WebFrame
      ref={frame}
      url={getGameSessionUrl(puzzle)}
      onMessage={receive}
      onFailure={() => setLoading({ failures: failures + 1, isWaiting: true })}
    />
  );
}
