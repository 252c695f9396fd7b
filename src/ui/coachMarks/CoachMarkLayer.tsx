import { createContext, Fragment, useMemo, useRef, useState, type ReactNode, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CoachMarkId } from '#/device/AppConfigState';

interface Layer {
  view: RefObject<View | null>;
  /** Draws a coach mark above everything in the layer; without a drawing it goes away. */
  draw: (id: CoachMarkId, drawing: ReactNode) => void;
}

export const CoachMarkLayerContext = createContext<Layer | undefined>(undefined);

/** Covers a screen or the sheets, so that their coach marks lie above everything there. */
export function CoachMarkLayer({ children }: { children: ReactNode }) {
  const view = useRef<View>(null);
  const [drawings, setDrawings] = useState<Partial<Record<CoachMarkId, ReactNode>>>({});
  const layer = useMemo<Layer>(
    () => ({ view, draw: (id, drawing) => setDrawings((others) => ({ ...others, [id]: drawing })) }),
    [],
  );
  return (
    <CoachMarkLayerContext value={layer}>
      {children}
      <View ref={view} collapsable={false} pointerEvents="box-none" style={StyleSheet.absoluteFill}>
        {Object.entries(drawings).map(([id, drawing]) => (
          <Fragment key={id}>{drawing}</Fragment>
        ))}
      </View>
    </CoachMarkLayerContext>
  );
}
