/*
 * Draws placeholder shapes with a band of light moving through them. Items render as plain views
 * that take up room; once laid out, each measures itself in the window and registers its frame
 * through context. The loader measures its own frame too and turns the items into rectangles of an
 * SVG mask. One gradient-filled rectangle covers the whole loader and shows only through that
 * mask, so the light crosses all shapes as a single sweep.
 */
import {
  createContext,
  memo,
  useCallback,
  useContext,
  useEffect,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import Animated, { useAnimatedProps, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';
import { Defs, LinearGradient, Mask, Rect, Stop, Svg } from 'react-native-svg';
import { useSvgId } from '#/platform/useSvgId';
import { TestIdSkeletonLoader } from '../testIds';

interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface SkeletonItem {
  id: string;
  borderRadius: number;
  /** In the window. */
  layout: Frame;
}

/**
 * Undefined outside a loader, which lets an item notice that it has no one to report to.
 */
const SkeletonLoaderContext = createContext<((item: SkeletonItem) => void) | undefined>(undefined);

/**
 * Reanimated can drive the props of a component only after it has been wrapped like this.
 */
const AnimatedGradient = Animated.createAnimatedComponent(LinearGradient);

const measure = (view: View | null, whenMeasured: (frame: Frame) => void) =>
  view?.measureInWindow((x, y, width, height) => whenMeasured({ x, y, width, height }));

interface SkeletonLoaderProps {
  /** The layout of what will come, made of `SkeletonLoaderItem`s. */
  children: ReactNode;
  backgroundColor?: string;
  backgroundOpacity?: number;
  highlightColor?: string;
  highlightOpacity?: number;
  /** Of one sweep of the light, in ms. */
  duration?: number;
}

/** Paints a sweeping light through the shapes of its items. */
export function SkeletonLoader({
  children,
  backgroundColor = 'white',
  backgroundOpacity = 0.1,
  highlightColor = 'white',
  highlightOpacity = 0.2,
  duration = 930,
}: SkeletonLoaderProps) {
  const container = useRef<View>(null);
  // Measured at the first layout and then kept. Until it is known the mask is empty, since item
  // positions can't be converted without it.
  const [origin, setOrigin] = useState<Frame>();
  const [items, setItems] = useState<readonly SkeletonItem[]>([]);
  const maskId = useSvgId();
  const gradientId = useSvgId();

  // An item that reports again replaces its earlier entry, so an id appears once in the mask. The
  // empty dependency list keeps the function the same between renders; otherwise every item would
  // measure and register again after each registration.
  const register = useCallback(
    (item: SkeletonItem) => setItems((others) => [...others.filter(({ id }) => id !== item.id), item]),
    [],
  );

  const start = useSharedValue(-300);
  const end = useSharedValue(-200);
  useEffect(() => {
    // Back to the starting point first, because a repeat begins from the current value, which may
    // be mid-sweep when the duration changes.
    start.set(-300);
    end.set(-200);
    // Both ends move by 500 in the same time, so the band keeps its width of 100: from -300% and
    // -200% through -50% and 50% to 200% and 300%. The -1 repeats without end, each time from the
    // start.
    start.set(withRepeat(withTiming(200, { duration }), -1));
    end.set(withRepeat(withTiming(300, { duration }), -1));
  }, [start, end, duration]);
  const sweep = useAnimatedProps(() => ({ x1: `${start.value}%`, x2: `${end.value}%` }));

  // Items and loader are both measured in the window, so subtracting the origin gives a place
  // inside the SVG: an item at y 140 in a loader at y 100 is drawn at 40.
  return (
    <View
      ref={container}
      testID={TestIdSkeletonLoader.container}
      onLayout={() => !origin && measure(container.current, setOrigin)}
    >
      <SkeletonLoaderContext value={register}>{children}</SkeletonLoaderContext>
      <Svg width="100%" height="100%" style={StyleSheet.absoluteFill}>
        <Defs>
          <Mask id={maskId}>
            {origin &&
              items.map(({ id, borderRadius, layout }) => (
                <Rect
                  key={id}
                  testID={TestIdSkeletonLoader.mask(id)}
                  x={layout.x - origin.x}
                  y={layout.y - origin.y}
                  width={layout.width}
                  height={layout.height}
                  rx={borderRadius}
                  fill="white"
                />
              ))}
          </Mask>
          <AnimatedGradient id={gradientId} gradientTransform="rotate(40)" animatedProps={sweep}>
            <Stop offset="0%" stopColor={backgroundColor} stopOpacity={backgroundOpacity} />
            <Stop offset="50%" stopColor={highlightColor} stopOpacity={highlightOpacity} />
            <Stop offset="100%" stopColor={backgroundColor} stopOpacity={backgroundOpacity} />
          </AnimatedGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${gradientId})`} mask={`url(#${maskId})`} />
      </Svg>
    </View>
  );
}

interface SkeletonLoaderItemProps {
  /** Unique within its loader. */
  id: string;
  style?: StyleProp<ViewStyle>;
}

/** The empty shape of something that is on its way. */
export const SkeletonLoaderItem = memo(function SkeletonLoaderItem({ id, style }: SkeletonLoaderItemProps) {
  const register = useContext(SkeletonLoaderContext);
  if (!register) throw new Error('SkeletonLoaderItem must be used within a SkeletonLoader');

  const view = useRef<View>(null);
  // The mask needs the radius as a number, and the style may be nested or an array, so it is
  // flattened first; no radius gives square corners.
  const borderRadius = Number(StyleSheet.flatten(style)?.borderRadius ?? 0);
  const report = useCallback(
    () => measure(view.current, (layout) => register({ id, borderRadius, layout })),
    [id, borderRadius, register],
  );
  const isLaidOut = useRef(false);
  // Reports again when the id, the radius or the loader's function changes. Before the first
  // layout there is nothing to measure, and onLayout makes the first report itself.
  useEffect(() => {
    if (isLaidOut.current) report();
  }, [report]);

  return (
    <View
      ref={view}
      testID={TestIdSkeletonLoader.item(id)}
      onLayout={() => {
        // Only the first layout reports; later ones return here, so they cause no new
        // registration.
        if (isLaidOut.current) return;
        isLaidOut.current = true;
        report();
      }}
      style={style}
    />
  );
});
