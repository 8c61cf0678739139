import type { PermissionResponse } from 'expo';

import { requestPermission } from './permission';

const answer = (granted: boolean, canAskAgain: boolean) => ({ granted, canAskAgain }) as PermissionResponse;
const GRANTED = answer(true, true);
const MAY_BE_ASKED = answer(false, true);
/** Android also reports this for a permission that was allowed "only this time", once that time is over. */
const FOR_GOOD = answer(false, false);

test.each([
  ['allowed it only that time, and does so again', FOR_GOOD, GRANTED, 'granted'],
  ['allowed it only that time, and refuses it now', FOR_GOOD, MAY_BE_ASKED, 'denied'],
  ['refuses it for the last time', MAY_BE_ASKED, FOR_GOOD, 'denied'],
  ['refused it for good, and reads no question', FOR_GOOD, FOR_GOOD, 'blocked'],
])('whoever %s', async (_who, before, after, permission) => {
  expect(
    await requestPermission(
      '用于测试',
      async () => before,
      async () => after,
    ),
  ).toBe(permission);
});
