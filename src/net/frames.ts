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

/** Collects chunks of any size and hands out the frames they complete. */
export class FrameReader {
  private rest: Uint8Array = new Uint8Array(0);

  push(chunk: Uint8Array): Frame[] {
    let buffer = chunk;
    if (this.rest.length > 0) {
      buffer = new Uint8Array(this.rest.length + chunk.length);
      buffer.set(this.rest);
      buffer.set(chunk, this.rest.length);
    }
    const view = new DataView(buffer.buffer, buffer.byteOffset, buffer.byteLength);
    const frames: Frame[] = [];
    let start = 0;
    while (buffer.length - start >= HEADER_LENGTH) {
      const end = start + HEADER_LENGTH + view.getUint32(start + 1);
      if (end > buffer.length) break;
      frames.push({ flags: view.getUint8(start), data: buffer.subarray(start + HEADER_LENGTH, end) });
      start = end;
    }
    this.rest = buffer.subarray(start);
    return frames;
  }
}
