/*
 * Checks that an address on the screen gets non-breaking spaces while the one in an order keeps
 * plain spaces.
 */
import { addNonBreakingSpaces, formatAddressLine, toOrderReceiver } from './addresses';

test('keeps a house number and its unit on the same line', () => {
  const address = { id: 1, receiver_name: '林晓雨', mobile: '1', province: '贵州省', city: '贵阳市', district: '' };
  const written = {
    ...address,
    detail_address: '云栖路 8 号 3 栋 1202',
    is_default: 0,
    latitude: null,
    longitude: null,
  };
  // The space before 1202 follows a letter, not a digit, so it stays a normal one.
  expect(formatAddressLine(written)).toBe('贵州省 贵阳市 云栖路 8\u00a0号 3\u00a0栋 1202');
  expect(toOrderReceiver(written).receiver_address).toBe('贵州省 贵阳市 云栖路 8 号 3 栋 1202');
});

test('shows nothing for a missing address', () => {
  expect(addNonBreakingSpaces(null)).toBe('');
});
