const MAX_BYTES = 1024 * 1024;
const SMALLEST_EDGE = 32;
const LARGEST_EDGE = 2048;

const PNG_SIGNATURE = '89504e470d0a1a0a';
const JPEG_SIGNATURE = 'ffd8ff';
/** Markers of the segments that hold a JPEG picture's size; three others stand among them. */
const JPEG_FRAMES = { first: 0xc0, last: 0xcf, except: [0xc4, 0xc8, 0xcc] };

/** The type of a picture file of reasonable size; nothing for anything else. */
export function readPicture(bytes: Buffer): string | undefined {
  if (bytes.length > MAX_BYTES) return undefined;
  const start = bytes.subarray(0, 8).toString('hex');
  const isPng = start === PNG_SIGNATURE;
  if (!isPng && !start.startsWith(JPEG_SIGNATURE)) return undefined;
  try {
    const edges = isPng ? [bytes.readUInt32BE(16), bytes.readUInt32BE(20)] : readJpegSize(bytes);
    const isReasonable = edges.every((edge) => edge >= SMALLEST_EDGE && edge <= LARGEST_EDGE);
    return isReasonable ? (isPng ? 'image/png' : 'image/jpeg') : undefined;
  } catch {
    // The file ends before its size.
    return undefined;
  }
}

function readJpegSize(bytes: Buffer): number[] {
  let at = 2;
  for (;;) {
    const marker = bytes.readUInt8(at + 1);
    const { first, last, except } = JPEG_FRAMES;
    if (marker >= first && marker <= last && !except.includes(marker))
      return [bytes.readUInt16BE(at + 5), bytes.readUInt16BE(at + 7)];
    at += 2 + bytes.readUInt16BE(at + 2);
  }
}
