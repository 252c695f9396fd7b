/*
 * Drives the coach marks with a target that reports its place only when the test calls `measure`.
 * The gap between request and report is the point: a mark mustn't show before the report, and a
 * report that comes after the hiding must change nothing.
 */
import { AppConfigState, CoachMarkId } from '#/device/AppConfigState';
import { appLocalConfigState } from '#/device/environment';
import { Tolva } from '#/state';
import { coachMarksState } from './coachMarks';

const id = CoachMarkId.FavouriteFriend;

function setUp() {
  const tolva = new Tolva();
  const config = new AppConfigState();
  // The merge has to happen in memory, because the marks look up what was seen in `jsConfig`.
  jest.spyOn(config, 'persistJsConfig').mockImplementation((partial) => {
    config.jsConfig = { ...config.jsConfig, ...partial };
    return Promise.resolve(true);
  });
  tolva.addExternalSingletonState(appLocalConfigState, config);
  const measurements: (() => void)[] = [];
  const target = {
    measureInWindow: (onMeasured: (x: number, y: number, width: number, height: number) => void) =>
      void measurements.push(() => onMeasured(1, 2, 3, 4)),
  };
  const marks = tolva.get(coachMarksState);
  // `splice(0)` empties the list first, so each measurement reports only once.
  return { marks, config, target, measure: () => measurements.splice(0).forEach((report) => report()) };
}

test('a mark shows once it is measured, blocks until it is dismissed, and never comes again', () => {
  const { marks, config, target, measure } = setUp();
  marks.showCoachMark(id, target, true);
  // Both requests get their report, but the second replaced the first one's symbol, so only one
  // report adds a mark.
  marks.showCoachMark(id, target, true);
  expect(marks.isShowingBlockingCoachMark).toBe(false);
  measure();
  expect(marks.visibleCoachMarkWithId(id)).toMatchObject({ x: 1, y: 2, width: 3, height: 4 });
  expect(marks.isShowingBlockingCoachMark).toBe(true);

  marks.hideAndSetCoachMarkSeen(id);
  // This call finds the id among the seen ones and doesn't add it again.
  marks.hideAndSetCoachMarkSeen(id);
  expect(config.jsConfig.coachMarksSeen).toEqual([id]);
  marks.showCoachMark(id, target, true);
  measure();
  expect(marks.isShowingBlockingCoachMark).toBe(false);
});

test('a measurement that arrives after the dismissal shows nothing', () => {
  const { marks, target, measure } = setUp();
  marks.showCoachMark(id, target, true);
  // Two reports are now pending. After the hiding, the first has lost its request and the second
  // finds no mark to move.
  marks.recalculateCoachMark(id, target);
  marks.hideAndSetCoachMarkSeen(id);
  measure();
  expect(marks.visibleCoachMarkWithId(id)).toBeUndefined();
});

test('a mark whose target goes away goes too, unseen', () => {
  const { marks, config, target, measure } = setUp();
  marks.showCoachMark(id, target, true);
  measure();
  marks.hideBlockingCoachMarks();
  expect(marks.isShowingBlockingCoachMark).toBe(false);
  expect(config.jsConfig.coachMarksSeen ?? []).toEqual([]);
});
