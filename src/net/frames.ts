/** A length-prefixed frame of gRPC-Web: one flag byte, four length bytes, the payload. */
export interface Frame {
  flags: number;
  data: Uint8Array;
}

export const TRAILER_FLAG = 0x80;
const HEADER_LENGTH = 5;

export function frame(flags: number, data: Uint8Array): Uint8Array<ArrayBuffer> {
  const framed = new Uint8Array(HEADER_LENGTH + data.length);
  framed[0] = flags;
  new DataView(framed.buffer).setUint32(1, data.length);
  framed.set(data, HEADER_LENGTH);
  return framed;
}

/** Collects chunks of any size and hands out the frames they complete. Each byte is copied a few times at most. */
export class FrameReader {
  private chunks: Uint8Array[] = [];
  private collected = 0;
  /** How many bytes it takes to read on. */
  private needed = HEADER_LENGTH;

  push(chunk: Uint8Array): Frame[] {
    this.chunks.push(chunk);
    this.collected += chunk.length;
    if (this.collected < this.needed) return [];

    const buffer = join(this.chunks, this.collected);
    const view = new DataView(buffer.buffer, buffer.byteOffset, buffer.byteLength);
    const frames: Frame[] = [];
    let start = 0;
    this.needed = HEADER_LENGTH;
    while (buffer.length - start >= HEADER_LENGTH) {
      const length = HEADER_LENGTH + view.getUint32(start + 1);
      if (start + length > buffer.length) {
        this.needed = length;
        break;
      }
      frames.push({
        flags: view.getUint8(start),
        data: buffer.subarray(start + HEADER_LENGTH, start + length),
      });
      start += length;
    }
    this.chunks = [buffer.subarray(start)];
    this.collected = buffer.length - start;
    return frames;
  }
}

function join(chunks: readonly Uint8Array[], length: number): Uint8Array {
  const [first] = chunks;
  if (first?.length === length) return first;
  const joined = new Uint8Array(length);
  let position = 0;
  for (const chunk of chunks) {
    joined.set(chunk, position);
    position += chunk.length;
  }
  return joined;
}
