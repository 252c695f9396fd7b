import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import type { WebFrameProps } from './webFrame';

type Functions = Record<string, Record<string, (() => void) | undefined> | undefined>;

export function WebFrame({ ref, url, onMessage, onFailure }: WebFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useImperativeHandle(ref, () => ({
    call: (objectName, functionName) => {
      try {
        (frame.current?.contentWindow as unknown as Functions | null)?.[objectName]?.[functionName]?.();
      } catch {
        // A browser lets nobody into a page of another origin.
      }
    },
  }));

  const receive = useEffectEvent(({ source, data, origin }: MessageEvent<unknown>) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') onMessage(data, origin);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => receive(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  /** A browser's own page about a failure loads well, but looks like one of another origin. */
  const checkPage = () => {
    if (!frame.current?.contentDocument) fetch(url, { mode: 'no-cors' }).catch(onFailure);
  };
  return (
    <iframe
      ref={frame}
      src={url}
      title=""
      onLoad={checkPage}
      style={{ flex: 1, border: 0, colorScheme: 'normal' }}
    />
  );
}
