/*
 * Checks through `openLink` which digits of a messy tel: link reach the phone. `Linking.openURL`
 * is mocked, so nothing is really dialled. In the third row, for example, the match ends at the
 * comma, which drops 801 and leaves 085185512345.
 */
import { Linking } from 'react-native';

import { openLink } from './links';

test.each([
  ['+86 (0851) 8551-2345', '+86085185512345'],
  ['400%20800%205000', '4008005000'],
  ['0851-85512345,801', '085185512345'],
  ['%2B86 851 8551 2345;ext=801', '+8685185512345'],
  ['0851-85512345转801', '085185512345'],
  ['0851-85512345/13800138000', '085185512345'],
  ['0851-85512345、85512346', '085185512345'],
  ['0851-85512345 13800138000', '085185512345'],
  ['13800138000%0A0851-85512345', '13800138000'],
  ['0851 8551 2345', '085185512345'],
  ['电话/微信：138 0013 8000', '13800138000'],
  ['//400-800-5000', '4008005000'],
])('of %s the number alone is dialled', async (written, number) => {
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  expect(await openLink(`tel:${written}`)).toBe(true);
  expect(opened).toHaveBeenLastCalledWith(`tel:${number}`);
});
