/*
 * Checks that `addressFieldsOf` drops the region from the front of a picked address, whether or
 * not the picked names carry their endings.
 */
import { addressFieldsOf } from './mapPick';

const NOTHING = { province: '', city: '', district: '' };

// 市南区 starts with an ending sign itself: after 青岛市 its 市 must stay, but after 青岛 exactly one 市
// must go.
test.each([
  ['山东省青岛市市南区', { province: '山东省', city: '青岛市', district: '市南区' }],
  ['山东省青岛市市南区', { province: '山东', city: '青岛', district: '市南' }],
  ['贵州省贵阳市南明区', { province: '贵州省', city: '贵阳市', district: '南明区' }],
])('of a place in %s, picked as %j, only the street is left', (region, names) => {
  const picked = { latitude: 1, longitude: 1, ...names, address: `${region}中山路1号` };
  expect(addressFieldsOf(picked, NOTHING).detail_address).toBe('中山路1号');
});
