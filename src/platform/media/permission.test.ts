/*
 * Checks how `requestPermission` combines the answers from before and after its request. Each row
 * supplies both answers through stub functions.
 */
import type { PermissionResponse } from 'expo';

import { requestPermission } from './permission';

const answer = (granted: boolean, canAskAgain: boolean) => ({ granted, canAskAgain }) as PermissionResponse;
const GRANTED = answer(true, true);
const MAY_BE_ASKED = answer(false, true);
/** Android also reports this for a permission that was allowed "only this time", once that time is over. */
const FOR_GOOD = answer(false, false);

// In the second row, `canAskAgain` is false before and true after: one true is enough for
// `denied`. Only false both times gives `blocked`.
test.each([
  ['allowed once, now allowed again', FOR_GOOD, GRANTED, 'granted'],
  ['allowed once, now refused', FOR_GOOD, MAY_BE_ASKED, 'denied'],
  ['refused for the last time', MAY_BE_ASKED, FOR_GOOD, 'denied'],
  ['refused for good earlier', FOR_GOOD, FOR_GOOD, 'blocked'],
])(
  'reports a permission as blocked only if the phone no longer asks for it: %s',
  async (_who, before, after, permission) => {
    expect(
      await requestPermission(
        '用于测试',
        async () => before,
        async () => after,
      ),
    ).toBe(permission);
  },
);
