import { useCallback, useEffect, useState } from 'react';
import { loadedProps } from '#/data/fragments/fragmentResults';
import { FragmentStore } from '#/data/fragments/FragmentStore';
import { useUserId } from '#/data/user/userState';
import { type Tolva, useTolva } from '#/state';
import { fetchTrendingGifs, type GifItem, type GifPage, searchGifs } from './gifService';

/** Pages by their number and what was searched for. Late ones are where nobody looks for them any more. */
class GifPagesStore extends FragmentStore<GifPage> {
  constructor(
    tolva: Tolva,
    private readonly userId: string | undefined,
  ) {
    super(tolva, { debugName: 'GifPages', isUserBound: false });
  }

  init(): void {
    this.setOnDemandStrategy({
      maxBatchSize: 1,
      fetch: async ([id = '']) => {
        const separator = id.indexOf(' ');
        const page = Number(id.slice(0, separator));
        const query = id.slice(separator + 1);
        const answer = query ? searchGifs(query, page, this.userId) : fetchTrendingGifs(page, this.userId);
        return [{ id, props: loadedProps(await answer) }];
      },
    });
  }
}

interface GifPickerData {
  items: readonly GifItem[];
  isEmpty: boolean;
  /** The first page is on its way. */
  isLoading: boolean;
  /** Only while there is nothing to show. */
  error?: Error;
  /** Shows what fits the text; without one, what is trending. */
  search: (text: string) => void;
  loadMore: () => void;
}

/** GIFs to choose from, page by page. Use it in an observer. */
export function useGifPickerData(): GifPickerData {
  const tolva = useTolva();
  const { data: userId } = useUserId();
  const [store] = useState(() => new GifPagesStore(tolva, userId));
  useEffect(() => {
    store.init();
    return () => store.dispose();
  }, [store]);
  const [{ query, pageNumbers }, setShown] = useState({ query: '', pageNumbers: [1] });
  const pages = pageNumbers.map((page) => store.get(`${page} ${query}`));
  const items = pages.flatMap(({ data }) => data?.items ?? []);
  const [first] = pages;
  const nextPage = pages.at(-1)?.data?.nextPage;
  return {
    items,
    isEmpty: first?.data !== undefined && items.length === 0,
    isLoading: !first?.data && !first?.error,
    error: first?.data ? undefined : first?.error,
    search: useCallback((text: string) => {
      const next = text.trim().toLowerCase();
      setShown((shown) => (shown.query === next ? shown : { query: next, pageNumbers: [1] }));
    }, []),
    loadMore: () => {
      if (nextPage !== undefined) setShown({ query, pageNumbers: [...pageNumbers, nextPage] });
    },
  };
}
