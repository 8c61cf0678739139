import { getVisibleArea } from './cropArea';

const PHOTO = { width: 4000, height: 2000 };
const FRAME = { width: 300, height: 300 };

test.each([
  ['untouched, the middle', { scale: 1, x: 0, y: 0 }, [1000, 0, 2000, 2000]],
  ['shifted to its left edge, as far as there is a picture', { scale: 1, x: 150.01, y: 0 }, [0, 0, 2000, 2000]],
  ['twice as large and drawn up', { scale: 2, x: 0, y: -150 }, [1500, 1000, 1000, 1000]],
])('%s', (_what, view, [originX, originY, width, height]) => {
  expect(getVisibleArea(PHOTO, FRAME, view)).toEqual({ originX, originY, width, height });
});
