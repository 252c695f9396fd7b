/*
 * Shows a puzzle as a web page and connects the page with the app in both directions. Texts from
 * the page go through readBridgeMessage and end in one of the callbacks, while a pause goes to the
 * page as a call on the frame. useLoadRetry gives the key and the failure handler of the frame,
 * and the flag that puts a loading overlay in its place.
 */
import { useEffect, useRef } from 'react';
import { assertUnreachable } from '#/base/assertions';
import { WebFrame, type WebFrameHandle } from '#/platform/webFrame';
import { useLoadRetry } from '#/ui/hooks/useLoadRetry';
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
  const frame = useRef<WebFrameHandle>(null);
  const url = getGameSessionUrl(puzzle);
  const { key, onError, hasFailed } = useLoadRetry(url);
  useEffect(() => {
    // The ref is null while the overlay is shown, and the call is then skipped.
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
  if (hasFailed) return <FullScreenLoadingOverlay visible />;
  // A changed key makes React drop the old frame and mount a new one.
  return <WebFrame key={key} ref={frame} url={url} onMessage={receive} onFailure={onError} />;
}
