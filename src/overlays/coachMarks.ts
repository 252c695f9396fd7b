import { LOG_DEV, LogStyles } from '#/base/logging';
import type { CoachMarkId } from '#/device/AppConfigState';
import { appLocalConfigState } from '#/device/environment';
import { tolvaSingleton, tolvaState, untrackedContext, type Tolva } from '#/state';

/** A coach mark on screen and the place of its target in the window. */
export interface VisibleCoachMark {
  id: CoachMarkId;
  blocksOtherInteractions: boolean;
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A mounted view that can tell its place in the window. */
export interface CoachMarkTarget {
  measureInWindow(onMeasured: (x: number, y: number, width: number, height: number) => void): void;
}

/** In the order in which the marks were shown, each id at most once. */
export const visibleCoachMarksState = tolvaState<readonly VisibleCoachMark[]>({
  debugName: 'visibleCoachMarksState',
  default: [],
});

export class CoachMarks {
  /** The request that a measurement under way belongs to. A mark that was hidden meanwhile has none. */
  private readonly requests = new Map<CoachMarkId, symbol>();

  constructor(private readonly tolva: Tolva) {}

  /** Sheets hold still and other touches wait while this is true. */
  get isShowingBlockingCoachMark(): boolean {
    return this.tolva.get(visibleCoachMarksState).some((mark) => mark.blocksOtherInteractions);
  }

  visibleCoachMarkWithId(id: CoachMarkId): VisibleCoachMark | undefined {
    return this.tolva.get(visibleCoachMarksState).find((mark) => mark.id === id);
  }

  /** Shows the mark once its target is measured, unless it was seen on this device. */
  showCoachMark(id: CoachMarkId, target: CoachMarkTarget | null, blocksOtherInteractions: boolean): void {
    if (this.isSeen(id)) {
      LOG_DEV('CoachMarkProvider', `${id} has already been seen, skipping`, LogStyles.other);
      return;
    }
    const request = Symbol(id);
    this.requests.set(id, request);
    target?.measureInWindow((x, y, width, height) => {
      if (this.requests.get(id) !== request) return;
      const mark = { id, blocksOtherInteractions, x, y, width, height };
      this.tolva.set(visibleCoachMarksState, (marks) => [...marks.filter((other) => other.id !== id), mark]);
    });
  }

  recalculateCoachMark(id: CoachMarkId, target: CoachMarkTarget | null): void {
    target?.measureInWindow((x, y, width, height) => {
      this.tolva.set(visibleCoachMarksState, (marks) =>
        marks.map((mark) => (mark.id === id ? { ...mark, x, y, width, height } : mark)),
      );
    });
  }

  hideAndSetCoachMarkSeen(id: CoachMarkId): void {
    this.hideCoachMark(id);
    if (this.isSeen(id)) return;
    untrackedContext(() => {
      const config = this.tolva.get(appLocalConfigState);
      void config.persistJsConfig({ coachMarksSeen: [...(config.jsConfig.coachMarksSeen ?? []), id] });
    });
  }

  hideBlockingCoachMarks(): void {
    for (const mark of this.tolva.getUntracked(visibleCoachMarksState)) {
      if (mark.blocksOtherInteractions) this.hideCoachMark(mark.id);
    }
  }

  /** For a mark whose target goes away: it may show another time. */
  hideCoachMark(id: CoachMarkId): void {
    this.requests.delete(id);
    this.tolva.set(visibleCoachMarksState, (marks) => marks.filter((mark) => mark.id !== id));
  }

  private isSeen(id: CoachMarkId): boolean {
    return untrackedContext(
      () => this.tolva.get(appLocalConfigState).jsConfig.coachMarksSeen?.includes(id) ?? false,
    );
  }
}

export const [coachMarksState, useCoachMarks] = tolvaSingleton({
  debugName: 'coachMarksState',
  create: (tolva) => new CoachMarks(tolva),
});
