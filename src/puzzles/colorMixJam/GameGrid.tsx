import { memo, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { CoreBorderRadius } from '#/ui/theme/scales';
import { COLOR_DISPLAY } from './colorDisplay';
import { type Cell, CellType, type ColorMixJamBoardState, GameColor } from './rules';

const GAP = 3;
const FRAME = 8;
/** How long the piece is on its way. */
const SLIDE_MS = 160;
/** After the winning move, a ring of light runs over the board from where the piece stands. */
const LIGHT_MS = 900;
/** From the winning swipe until the light has gone through the board. */
export const VICTORY_MS = SLIDE_MS + LIGHT_MS;

const EMPTY_COLOR = '#0D2137';
const OBSTACLE_COLOR = '#132F4C';

type GameGridProps = Pick<ColorMixJamBoardState, 'grid' | 'playerPos' | 'playerColor'> & {
  isWon: boolean;
  /** How often the piece has passed through an edge: it then appears there instead of crossing the board. */
  wrapCount: number;
};

/** The board, as large a square as fits. Only what a browser moves without redrawing is animated. */
export const GameGrid = memo(function GameGrid({
  grid,
  playerPos,
  playerColor = GameColor.Cyan,
  isWon,
  wrapCount,
}: GameGridProps) {
  const [size, setSize] = useState(0);
  const fit = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSize(Math.floor(Math.min(layout.width, layout.height)));
  const pitch = (size - 2 * FRAME + GAP) / grid.length;
  const cellSize = pitch - GAP;
  const position = { left: FRAME + playerPos.col * pitch, top: FRAME + playerPos.row * pitch };

  return (
    <View style={styles.area} onLayout={fit}>
      {size > 0 && (
        <View style={[styles.glow, { width: size, height: size }]}>
          <View style={styles.frame}>
            {isWon && (
              <Animated.View
                style={[styles.light, position, { width: cellSize, height: cellSize }, spread]}
              />
            )}
            <Animated.View style={[styles.rows, fade, isWon && styles.lit]}>
              {grid.map((cells, row) => (
                <Row key={row} cells={cells} cellSize={cellSize} />
              ))}
            </Animated.View>
            <Animated.View
              key={wrapCount}
              style={[
                styles.piece,
                slide,
                wrapCount > 0 && appear,
                {
                  width: cellSize,
                  height: cellSize,
                  backgroundColor: COLOR_DISPLAY[playerColor].hex,
                  transform: [{ translateX: playerPos.col * pitch }, { translateY: playerPos.row * pitch }],
                },
              ]}
            >
              <Symbol text="●" color="#FFFFFF" size={cellSize} />
            </Animated.View>
          </View>
        </View>
      )}
    </View>
  );
});

const Row = memo(function Row({ cells, cellSize }: { cells: readonly Cell[]; cellSize: number }) {
  return (
    <View style={styles.row}>
      {cells.map(({ type, color }, col) => (
        <CellView key={col} type={type} color={color} size={cellSize} />
      ))}
    </View>
  );
});

const CellView = memo(function CellView({ type, color, size }: Cell & { size: number }) {
  // Tiles only ever go. An eaten one stays drawn until the piece has reached it.
  const [tileColor] = useState(color);
  const display = tileColor && COLOR_DISPLAY[tileColor];
  return (
    <View style={[styles.cell, type === CellType.Obstacle && styles.obstacle, { width: size, height: size }]}>
      {display && (
        <Animated.View
          style={[
            styles.tile,
            { backgroundColor: display.darkHex },
            vanish,
            type !== CellType.Tile && { opacity: 0, transform: [{ scale: 1.5 }] },
          ]}
        >
          <Symbol text={display.icon} color={display.hex} size={size} />
        </Animated.View>
      )}
    </View>
  );
});

/** Part of the drawing, so it keeps its size for people who read larger text. */
export function Symbol({ text, color, size }: { text: string; color: string; size: number }) {
  return (
    <Text allowFontScaling={false} style={{ color, fontSize: size / 2, lineHeight: size * 0.7 }}>
      {text}
    </Text>
  );
}

const slide = {
  transitionProperty: ['transform', 'backgroundColor'],
  transitionDuration: SLIDE_MS,
  transitionTimingFunction: 'ease-out',
} as ViewStyle;
const vanish = {
  transitionProperty: ['opacity', 'transform'],
  transitionDuration: SLIDE_MS,
  transitionDelay: SLIDE_MS / 2,
} as ViewStyle;
const appear = { animationName: { from: { opacity: 0 } }, animationDuration: SLIDE_MS } as ViewStyle;
const fade = { transitionProperty: 'opacity', transitionDuration: SLIDE_MS } as ViewStyle;
const spread = {
  animationName: {
    from: { opacity: 1, transform: [{ scale: 0 }] },
    '70%': { opacity: 1 },
    to: { opacity: 0, transform: [{ scale: 24 }] },
  },
  animationDuration: LIGHT_MS,
  animationDelay: SLIDE_MS,
  animationTimingFunction: 'ease-in',
} as ViewStyle;

const styles = StyleSheet.create({
  area: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  glow: {
    borderRadius: CoreBorderRadius.Larger,
    boxShadow: '0 0 24px rgba(41, 182, 246, 0.35)',
  },
  // Left and right are the same in every language: swipes go by the screen.
  frame: {
    flex: 1,
    direction: 'ltr',
    overflow: 'hidden',
    borderRadius: CoreBorderRadius.Larger,
    backgroundColor: '#071526',
  },
  rows: { padding: FRAME, gap: GAP },
  /** Lets the light shine through. */
  lit: { opacity: 0.6 },
  light: { position: 'absolute', opacity: 0, borderRadius: 999, backgroundColor: '#FFD740' },
  row: { flexDirection: 'row', gap: GAP },
  cell: { borderRadius: CoreBorderRadius.Small, backgroundColor: EMPTY_COLOR },
  // The fill alone hardly differs from an empty cell's.
  obstacle: { borderWidth: 2, borderColor: '#3B6E9E', backgroundColor: OBSTACLE_COLOR },
  tile: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CoreBorderRadius.Small,
  },
  piece: {
    position: 'absolute',
    top: FRAME,
    left: FRAME,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: '#FFFFFFCC',
    borderRadius: CoreBorderRadius.Medium,
  },
});
