import { BottomSheetScrollView, BottomSheetView } from '@gorhom/bottom-sheet';
import type { ComponentProps, ReactNode } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

const SMALLEST_CONTENT_HEIGHT = 316;

/** The content of a sheet that does not scroll. */
export function BaseBottomSheetView({ style, ...rest }: ComponentProps<typeof BottomSheetView>) {
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheetView
      {...rest}
      style={[{ minHeight: SMALLEST_CONTENT_HEIGHT, paddingBottom: bottom }, style]}
    />
  );
}

/** The content of a sheet that may be higher than the screen. */
export function BaseBottomSheetScrollView({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheetScrollView
      bounces={false}
      contentContainerStyle={{ minHeight: SMALLEST_CONTENT_HEIGHT, paddingBottom: bottom }}
    >
      {children}
    </BottomSheetScrollView>
  );
}
