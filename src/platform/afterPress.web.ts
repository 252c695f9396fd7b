import { useEffect, useEffectEvent, type RefObject } from 'react';
import type { View, ViewProps } from 'react-native';

/** A browser's click comes after all that it tells of a finger. Buttons keep it to themselves, so it's taken on its way there. */
export function useAfterPress(view: RefObject<View | null>, act: () => void): ViewProps {
  const actNow = useEffectEvent(act);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const waitForPress = () => void setTimeout(() => actNow());
    element.addEventListener('click', waitForPress, { capture: true });
    return () => element.removeEventListener('click', waitForPress, { capture: true });
  }, [view]);
  return {};
}
