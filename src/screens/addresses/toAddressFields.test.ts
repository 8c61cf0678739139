/*
 * Checks that the street field gets what follows the region, whether the map gives region names
 * with or without their endings.
 */
import { toAddressFields } from './toAddressFields';

const NOTHING = { province: '', city: '', district: '' };

// The streets and districts begin with characters that are also endings: 县前街 must keep its 县, 市民街
// and 市南区 their 市.
test.each([
  ['山东省青岛市市南区', '中山路1号', { province: '山东省', city: '青岛市', district: '市南区' }],
  ['山东省青岛市市南区', '中山路1号', { province: '山东', city: '青岛', district: '市南' }],
  ['江苏省无锡市梁溪区', '县前街1号', { province: '江苏省', city: '无锡市', district: '梁溪区' }],
  ['江苏省无锡市梁溪区', '县前街1号', { province: '江苏', city: '无锡', district: '梁溪' }],
  ['浙江省杭州市', '市民街1号', { province: '浙江省', city: '杭州市', district: '' }],
])('fills in only the street of a place that was picked on the map: %s, %s, %j', (region, street, names) => {
  const picked = { latitude: 1, longitude: 1, ...names, address: region + street };
  expect(toAddressFields(picked, NOTHING).detail_address).toBe(street);
});
