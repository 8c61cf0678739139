/*
 * Runs raw region rows through the parser, then checks the picker's names and the ids found for a
 * city and a district.
 */
import { findRegionIds, parseServiceRegions } from './serviceRegions';

const area = (id: number, name: string, is_enabled = 1, status = 1) => ({ id, name, is_enabled, status });

test('offers only districts that are open for applications', () => {
  const regions = parseServiceRegions([
    { id: 1, city: '贵阳市', areas: [area(11, '云岩区'), area(12, '南明区', 0), area(13, '花溪区', 1, 0)] },
    { id: 2, name: ' 遵义市 ', areas: [area(21, '红花岗区', 0)] },
    { id: 3, areas: [area(31, '无名区')] },
    { id: 4, city: '贵阳市', areas: [area(41, '观山湖区')] },
  ]);
  expect(regions.table).toEqual({ 贵阳市: { 贵阳市: ['观山湖区'] }, 遵义市: { 遵义市: [] } });
  // Rows 1 and 4 name the same city: the later row gives the city id 4, while district 11 still
  // comes from row 1.
  expect(findRegionIds(regions, '贵阳市', '云岩区')).toEqual({ cityId: 4, districtId: 11 });
  expect(findRegionIds(regions, '贵阳市', '南明区')).toEqual({ cityId: 4, districtId: null });
  expect(findRegionIds(undefined, '贵阳市', '云岩区')).toEqual({ cityId: null, districtId: null });
});
