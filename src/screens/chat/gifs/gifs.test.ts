/*
 * Checks the parts of GIF handling that have rules of their own: reading an attachment from
 * message text, gathering lookups by id into one request, and placing tiles in columns. The first
 * and the last call plain functions; the store test replaces fetch and polls until data is there.
 */
import { autorun } from 'mobx';
import { sleep } from '#/base/sleep';
import { Tolva } from '#/state';
import { parseGifAttachment, toAttachmentsText } from './gifAttachment';
import { gifAttachmentStoreState } from './GifAttachmentStore';
import { layOutTiles } from './layOutTiles';

const gif = { id: 7, width: 200, height: 100 };

// JSON.parse turns 1e999 into Infinity, which is greater than 0 and is stopped by the finite check
// alone. A null id becomes 0 through Number and fails as not positive.
test.each([
  ['what this app sends', toAttachmentsText(gif), gif],
  ['an id as text', '[[0,["7",200,100]]]', gif],
  ['no payload', '[[0,null]]', undefined],
  ['no list', '{}', undefined],
  ['no JSON', '[[0,', undefined],
  ['another kind', '[[1,[7,200,100]]]', undefined],
  ['no height', '[[0,[7,200,0]]]', undefined],
  ['an endless height', '[[0,[7,200,1e999]]]', undefined],
  ['no id', '[[0,[null,200,100]]]', undefined],
])('a GIF from another player: %s', (_, text, expected) => {
  expect(parseGifAttachment(text)).toEqual(expected);
});

test('GIFs that come into sight together are one request, and one that is gone spoils no other', async () => {
  const rendition = { gif: { url: 'a', width: 1, height: 1 } };
  const file = { xs: rendition, sm: rendition, md: rendition, hd: rendition };
  const data = { data: [1, 3].map((id) => ({ id, title: `GIF ${id}`, file })) };
  const request = jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ data }));
  const store = new Tolva().get(gifAttachmentStoreState);
  // Reads the three ids in one run, on which the single request expected below rests. Id 2 is
  // absent from the answer, so it must end in an error while its neighbours get their data.
  const stop = autorun(() => ['1', '2', '3'].map((id) => store.get(id).data));
  while (!store.get('1').data) await sleep(5);
  expect(['1', '2', '3'].map((id) => store.get(id).data?.title)).toEqual(['GIF 1', undefined, 'GIF 3']);
  expect(store.get('2').error).toBeDefined();
  expect(request.mock.calls).toEqual([
    [expect.stringMatching(/\/gifs\/items\?ids=1%2C2%2C3$/), expect.anything()],
  ]);
  stop();
  store.dispose();
});

test('tiles fill the shorter column, and none is endless', () => {
  const { tiles, height } = layOutTiles(
    [
      { width: 1, height: 1 },
      { width: 1, height: 1_000_000 },
      { width: 2, height: 1 },
    ],
    200,
  );
  expect(tiles.map(({ left, top }) => [left, top])).toEqual([
    [0, 0],
    [100, 0],
    [0, 100],
  ]);
  // Columns are 100 wide. The second picture is held at 2.5 times that, 250; the third starts at
  // 100, is 50 high and ends at 150, so the second sets the height.
  expect(height).toBe(250);
});
