import { tolvaState } from '#/state';

/** Scrolls the list that gained focus last. The tab bar calls it when the focused tab is pressed again. */
export const currentScrollToTopState = tolvaState<{ scrollToTop: () => void } | undefined>({
  debugName: 'currentScrollToTopState',
  default: undefined,
  equals: Object.is,
});
