import { action, computedStruct, makeObservable, observable, ObservableMap } from 'mobx';
import { tolvaSingleton } from '#/state';

const WIDEST_LINE = 60;

interface TabFrame {
  x: number;
  width: number;
}

/** Works out where the underline of the focused tab lies, from the frames that the tab bar reports. */
export class NavigationLineHandler {
  /** Position in the navigator's list of routes, hidden ones counted. */
  currentIndex = 0;
  readonly tabDimensions = new ObservableMap<number, TabFrame>();

  constructor() {
    makeObservable(this, {
      currentIndex: observable,
      setIndex: action,
      updateTab: action,
      state: computedStruct,
    });
  }

  setIndex(index: number): void {
    this.currentIndex = index;
  }

  updateTab(index: number, { x, width }: TabFrame): void {
    this.tabDimensions.set(index, { x, width });
  }

  /** Nothing until the focused tab has been laid out. */
  get state(): TabFrame | undefined {
    const tab = this.tabDimensions.get(this.currentIndex);
    if (!tab) return undefined;
    const width = Math.min(WIDEST_LINE, tab.width);
    return { x: tab.x + (tab.width - width) / 2, width };
  }
}

export const [navigationLineHandlerState, useNavigationLineHandler] = tolvaSingleton({
  debugName: 'navigationLineHandlerState',
  create: () => new NavigationLineHandler(),
});
