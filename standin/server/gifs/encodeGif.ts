/**
 * Writes an animated GIF from raw pixels. The pixels are first reduced to 15-bit shades, the
 * commonest shades of all the frames together become one shared palette, and each frame is then
 * compressed as places in that palette. The palette has to be complete before the first frame is
 * compressed, and the lookup of the nearest colour is shared by the frames, so a shade is matched
 * once for the whole animation.
 */
const PALETTE_SIZE = 256;
const COLOUR_BITS = 8;
/** The format's codes have at most twelve bits. */
const MAX_CODES = 4096;
const CLEAR = PALETTE_SIZE;
const END = PALETTE_SIZE + 1;
/** Colours are told apart by five bits each of red, green and blue. */
const SHADES = 1 << 15;

/**
 * Low byte first, as the format wants it: 560 becomes 48, 2.
 */
const uint16 = (value: number) => [value & 255, value >> 8];

/** An animation that runs for ever, from frames of four bytes a pixel. */
export function encodeGif(
  width: number,
  height: number,
  frames: readonly Uint8Array[],
  frameMs: number,
): Buffer {
  const shades = frames.map(toShades);
  const palette = commonShades(shades);
  const colours = nearestColours(palette);
  const table = Buffer.alloc(PALETTE_SIZE * 3);
  // Five bits are stretched to eight by repeating the top ones, so 31 becomes 255 and 0 stays 0; a
  // plain shift would turn white into 248. Places without a shade remain zero.
  palette.forEach((shade, index) =>
    table.set(
      partsOf(shade).map((part) => (part << 3) | (part >> 2)),
      index * 3,
    ),
  );
  // Frame delays are counted in hundredths of a second, hence the division by ten: 70 ms is
  // written as 7.
  return Buffer.concat([
    Buffer.from('GIF89a'),
    Buffer.from([...uint16(width), ...uint16(height), 0xf7, 0, 0]),
    table,
    Buffer.from('\x21\xff\x0bNETSCAPE2.0\x03\x01\0\0\0', 'latin1'),
    ...shades.flatMap((frame) => [
      Buffer.from([0x21, 0xf9, 4, 0, ...uint16(Math.round(frameMs / 10)), 0, 0]),
      Buffer.from([0x2c, 0, 0, 0, 0, ...uint16(width), ...uint16(height), 0, COLOUR_BITS]),
      compress(frame, colours),
    ]),
    Buffer.from([0x3b]),
  ]);
}

function toShades(frame: Uint8Array): Uint16Array {
  const shades = new Uint16Array(frame.length / 4);
  const part = (index: number) => (frame[index] ?? 0) >> 3;
  for (let pixel = 0, at = 0; pixel < shades.length; pixel++, at += 4) {
    // Red is in the top five bits, then green, then blue: 255, 128, 0 gives 31, 16, 0 and so
    // 32256. The fourth byte, the opacity, is not read.
    shades[pixel] = (part(at) << 10) | (part(at + 1) << 5) | part(at + 2);
  }
  return shades;
}

const partsOf = (shade: number) => [shade >> 10, (shade >> 5) & 31, shade & 31];

function commonShades(frames: readonly Uint16Array[]): number[] {
  const counts = new Uint32Array(SHADES);
  const count = (shade: number) => counts[shade] ?? 0;
  for (const frame of frames) for (const shade of frame) counts[shade] = count(shade) + 1;
  // Commonest first, so the cut at 256 drops the rarest shades; these are later drawn in the
  // nearest one kept.
  return [...counts.keys()]
    .filter((shade) => count(shade) > 0)
    .sort((a, b) => count(b) - count(a))
    .slice(0, PALETTE_SIZE);
}

/** Looks each shade's place in the palette up once. */
function nearestColours(palette: readonly number[]): (shade: number) => number {
  // Filled with -1 because 0 is a real place in the palette.
  const known = new Int16Array(SHADES).fill(-1);
  const distances = (shade: number) => {
    const parts = partsOf(shade);
    return palette.map((other) =>
      partsOf(other).reduce((sum, part, index) => sum + Math.abs(part - (parts[index] ?? 0)), 0),
    );
  };
  return (shade) => {
    if (known[shade] === -1) {
      const all = distances(shade);
      // Of equally near colours the first is taken, which is the more common one.
      known[shade] = all.indexOf(Math.min(...all));
    }
    return known[shade] ?? 0;
  };
}

/** LZW, in blocks of up to 255 bytes. */
function compress(frame: Uint16Array, colourOf: (shade: number) => number): Buffer {
  const bytes: number[] = [];
  let bits = 0;
  let bitCount = 0;
  let codeBits = COLOUR_BITS + 1;
  let lastCode = END;
  /** The code of a known run and one more colour. */
  const codes = new Uint16Array(MAX_CODES * PALETTE_SIZE);
  const write = (code: number) => {
    // Codes are packed from the low bit up. Fewer than eight bits are left between calls, so a
    // code of twelve bits reaches at most bit 19 and fits the 32-bit operators.
    bits |= code << bitCount;
    for (bitCount += codeBits; bitCount >= 8; bitCount -= 8) {
      bytes.push(bits & 255);
      bits >>>= 8;
    }
  };

  write(CLEAR);
  let run = colourOf(frame[0] ?? 0);
  for (let pixel = 1; pixel < frame.length; pixel++) {
    const colour = colourOf(frame[pixel] ?? 0);
    // A run below 4096 and a colour below 256 give each pair its own index, up to 1048575, the
    // last one in the table.
    const longer = run * PALETTE_SIZE + colour;
    const code = codes[longer];
    if (code) {
      run = code;
      continue;
    }
    write(run);
    if (lastCode === MAX_CODES - 1) {
      // Written at the old width, since the reader changes its width only after it has read this
      // code.
      write(CLEAR);
      codes.fill(0);
      codeBits = COLOUR_BITS + 1;
      lastCode = END;
    } else {
      codes[longer] = ++lastCode;
      // The next code needs ten bits as soon as 512 has been given out. The last code is 4095, so
      // the width stays within twelve.
      if (lastCode === 1 << codeBits) codeBits++;
    }
    run = colour;
  }
  write(run);
  write(END);
  bytes.push(bits & 255);

  const blocks: Buffer[] = [];
  // The length of a block is a single byte: 600 bytes go out as 255, 255 and 90, and a block of
  // length 0 ends the frame.
  for (let start = 0; start < bytes.length; start += 255) {
    const block = bytes.slice(start, start + 255);
    blocks.push(Buffer.from([block.length, ...block]));
  }
  return Buffer.concat([...blocks, Buffer.from([0])]);
}
