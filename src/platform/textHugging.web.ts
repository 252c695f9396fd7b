import { type Ref, useLayoutEffect, useRef } from 'react';
import type { Text } from 'react-native';

/** A browser leaves a text that wraps as wide as its place. */
export function useTextHugging(text: string): { key?: string; ref: Ref<Text> } {
  const ref = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const element = ref.current;
    if (!element) return undefined;
    shown.add(element);
    hugSoon(element);
    return () => void shown.delete(element);
  }, [text]);
  return { ref: ref as unknown as Ref<Text> };
}

const shown = new Set<HTMLElement>();
const waiting = new Set<HTMLElement>();

/** Together, and before they are painted: the page is laid out once for all of them. */
function hugSoon(element: HTMLElement) {
  if (waiting.size === 0) queueMicrotask(hugWaiting);
  waiting.add(element);
}

function hugWaiting() {
  const elements = [...waiting];
  waiting.clear();
  for (const { style } of elements) Object.assign(style, { width: '', textWrapStyle: '' });
  const widths = elements.map(measureLines);
  elements.forEach(({ style }, index) => (style.width = widths[index] ?? ''));
  // Safari looks for prettier lines in the new width. Simply filled, it has those that were measured.
  for (const { style } of elements.filter(measureLines)) style.textWrapStyle = 'auto';
}

/** Nothing for a text that fills its place, or isn't on the screen. */
function measureLines(element: HTMLElement): string | undefined {
  const range = document.createRange();
  range.selectNodeContents(element);
  const width = Math.ceil(range.getBoundingClientRect().width);
  return width > 0 && width < element.offsetWidth ? `${width}px` : undefined;
}

if (typeof document !== 'undefined') {
  const hugAll = () => shown.forEach(hugSoon);
  window.addEventListener('resize', hugAll);
  // Letters that the app's font lacks come late.
  document.fonts.addEventListener('loadingdone', hugAll);
}
