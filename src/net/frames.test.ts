import { frame, FrameReader } from './frames';

const PIECE = 8192;

test('an answer that comes in pieces of any size is read once', () => {
  const frames = [
    frame(0, new Uint8Array(3).fill(1)),
    frame(0, new Uint8Array(0)),
    frame(128, new Uint8Array(9)),
  ];
  const bytes = frames.flatMap((bytes) => [...bytes]);
  for (let size = 1; size <= bytes.length; size += 1) {
    const reader = new FrameReader();
    const read = [];
    for (let start = 0; start < bytes.length; start += size) {
      read.push(...reader.push(new Uint8Array(bytes.slice(start, start + size))));
    }
    expect(read.map(({ flags, data }) => [flags, data.length])).toEqual([
      [0, 3],
      [0, 0],
      [128, 9],
    ]);
  }
});

test('a large answer is not copied again with each piece', () => {
  const answer = frame(0, new Uint8Array(2 ** 20));
  const copy = jest.spyOn(Object.getPrototypeOf(Uint8Array.prototype) as Uint8Array, 'set');
  const reader = new FrameReader();
  for (let position = 0; position < answer.length; position += PIECE) {
    reader.push(answer.subarray(position, position + PIECE));
  }
  const copied = copy.mock.calls.reduce((sum, [bytes]) => sum + bytes.length, 0);
  copy.mockRestore();
  expect(copied).toBeLessThanOrEqual(2 * answer.length);
});
