import { FinalError } from '#/data/fragments/Fragment';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { FragmentStore } from '#/data/fragments/FragmentStore';
import { type Tolva, tolvaSingleton, tolvaState } from '#/state';
import { fetchGifItemsByIds, type GifItem } from './gifService';

/** Which of its four sizes a GIF is shown and sent in. */
export const gifSizeState = tolvaState<keyof GifItem['file']>({ debugName: 'gifSizeState', default: 'xs' });

const BATCH_MS = 80;

/** The GIFs of messages, by id. Those that come into sight together are asked for together. */
export class GifAttachmentStore extends FragmentStore<GifItem> {
  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'GifAttachments', isUserBound: false });
    this.setOnDemandStrategy({
      batchDuration: BATCH_MS,
      fetch: async (ids) => {
        const items = new Map((await fetchGifItemsByIds(ids)).map((item) => [String(item.id), item]));
        return ids.map((id) => {
          const item = items.get(id);
          const error = new FinalError('The service has no such GIF');
          return { id, props: item ? loadedProps(item) : { error } };
        });
      },
    });
  }
}

export const [gifAttachmentStoreState, useGifAttachmentStore] = tolvaSingleton({
  debugName: 'gifAttachmentStoreState',
  create: (tolva) => new GifAttachmentStore(tolva),
});
