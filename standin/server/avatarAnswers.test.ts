/*
 * Sends pictures to a running server over HTTP and checks both the status and which picture the
 * player has afterwards. Accepted requests must move the path, refused ones must leave it alone.
 */
import { tokenFor } from './callers';
import { drawAvatar } from './pictures/avatar';
import { toPng } from './pictures/toPng';
import { startServer, type StandinServer } from './server';

let server: StandinServer;
// Port 0 lets the system pick a free port; the origin then carries the real one.
beforeAll(async () => (server = await startServer({ port: 0 })));
afterAll(() => server.close());

/**
 * The path always names juno, so another caller asks to change a picture that is not theirs.
 */
async function post(path: string, body?: object, caller = 'juno'): Promise<number> {
  const response = await fetch(`${server.origin}/proxy/playeravatar/users/juno/${path}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${tokenFor(caller)}` },
    body: JSON.stringify(body),
  });
  return response.status;
}
/**
 * Base64 is percent-encoded on top, because the route decodes in that order.
 */
const upload = (file: Buffer, caller?: string) =>
  post('avatars', { images: [encodeURIComponent(file.toString('base64'))] }, caller);

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test('a picture gets a new address; what is none, or is not the own, changes nothing', async () => {
  const picture = await toPng(drawAvatar('anything'));
  const tooLarge = Buffer.from(picture);
  // A PNG keeps its width in the four bytes from offset 16, so this claims 100,000 pixels while
  // the rest stays as it was.
  tooLarge.writeUInt32BE(100_000, 16);
  expect(await upload(picture)).toBe(200);
  const path = server.world.portraits.pathOf('juno');
  const stored = await fetch(server.origin + path);
  expect(Buffer.from(await stored.arrayBuffer())).toEqual(picture);

  // In order: no picture at all, one cut off after 12 bytes, one too wide, another caller's, and
  // an unheard-of drawing.
  expect([
    await upload(Buffer.from('<script>')),
    await upload(picture.subarray(0, 12)),
    await upload(tooLarge),
    await upload(picture, 'marlow'),
    await post('systemavatars/unheard-of'),
  ]).toEqual([400, 400, 400, 400, 400]);
  expect(server.world.portraits.pathOf('juno')).toBe(path);

  expect(await post('systemavatars/comet')).toBe(200);
  expect(server.world.portraits.pathOf('juno')).toBe('/avatars/comet.png');
});
