/*
 * Checks how `getVisibleArea` centres, limits and scales the crop.
 */
import { getVisibleArea } from './cropArea';

const PHOTO = { width: 4000, height: 2000 };
const FRAME = { width: 300, height: 300 };

// At scale 1, 300 / 2000 gives 0.15 points per pixel. Moving by 150.01 points shifts the origin
// from 1000 to -0.07, which is limited to 0.
test.each([
  ['photo not moved', { scale: 1, x: 0, y: 0 }, [1000, 0, 2000, 2000]],
  ['photo moved beyond its left edge', { scale: 1, x: 150.01, y: 0 }, [0, 0, 2000, 2000]],
  ['photo enlarged and moved up', { scale: 2, x: 0, y: -150 }, [1500, 1000, 1000, 1000]],
])('crops a photo to the part that is visible in the frame: %s', (_what, view, [originX, originY, width, height]) => {
  expect(getVisibleArea(PHOTO, FRAME, view)).toEqual({ originX, originY, width, height });
});
