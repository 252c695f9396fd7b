/*
 * Checks the crop arithmetic on a photo of 1000 by 800, whose largest square is 800 wide and
 * starts 100 from the left.
 */
import { middleOf, moveFrame } from './cropFrame';

const photo = { uri: '', width: 1000, height: 800 };
const start = middleOf(photo);

// Dragging right by 0.1 of the frame uncovers 80 pixels on the left, so left falls from 100 to 20.
// Doubling the zoom halves the side to 400 and moves left and top in by 200.
test.each([
  ['starts in the middle', start, { left: 100, top: 0, side: 800 }],
  ['follows the finger', moveFrame(photo, start, { x: 0.1 }), { left: 20, top: 0, side: 800 }],
  ['stops at the edges', moveFrame(photo, start, { x: -2, y: 1 }), { left: 200, top: 0, side: 800 }],
  ['zooms around its middle', moveFrame(photo, start, { zoom: 2 }), { left: 300, top: 200, side: 400 }],
  [
    'never shows more than the photo',
    moveFrame(photo, start, { zoom: 0.1 }),
    { left: 100, top: 0, side: 800 },
  ],
])('the frame %s', (_case, frame, expected) => expect(frame).toEqual(expected));
