/*
 * Checks the underline's frame before any layout, under a wide tab and under a narrow one.
 */
import { NavigationLineHandler } from './NavigationLineHandler';

test('the line lies centred under the focused tab, as wide as the tab but never wider than 60', () => {
  const line = new NavigationLineHandler();
  expect(line.state).toBeUndefined();
  line.updateTab(0, { x: 0, width: 100 });
  line.updateTab(3, { x: 10, width: 48 });
  // Centred: (100 - 60) / 2 = 20.
  expect(line.state).toEqual({ x: 20, width: 60 });
  line.setIndex(3);
  expect(line.state).toEqual({ x: 10, width: 48 });
});
