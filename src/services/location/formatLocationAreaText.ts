import { NAMES_WITH_SEPARATORS } from './namesWithSeparators';

/**
 * Matches the name of a city or district in an address, such as 云岩区. The name begins after the previous part of the
 * address.
 */
const AREA_NAME = /[^省市区县旗乡镇街道]{1,20}(?:区|县|旗|市)/g;

/**
 * Also matches towns, because the cities 东莞市 and 中山市 have towns instead of districts. A 小区 is a housing estate, not a
 * district.
 */
const DISTRICT_ENDING = /(?:[县旗市镇乡]|街道|[^小]区)$/;

/** Returns the short name of a place for its button in the header: the district, if the text contains one. */
export function formatLocationAreaText(text?: string | null): string {
  // Chosen districts and addresses contain province, city and district, separated by spaces.
  const [province = '', , district, street] = (text ?? '').trim().split(/\s+/);
  // In an address that the user pasted, the names are shortened, such as 贵州 instead of 贵州省.
  const isPasted = street !== undefined && !/[省市区]$/.test(province);
  if (district && (isPasted || DISTRICT_ENDING.test(district))) return district;
  const place = (text ?? '').replace(/\s/g, '');
  const last = [...place.matchAll(AREA_NAME)].at(-1);
  const found = { name: last?.[0] ?? place, start: last?.index ?? 0, end: last ? last.index + last[0].length : 0 };

  // `AREA_NAME` cuts or misses names such as 市中区, which contain a character that usually ends a name. Find them in the
  // list instead.
  const whole = NAMES_WITH_SEPARATORS.map((name) => ({ name, start: place.lastIndexOf(name) }))
    .map((each) => ({ ...each, end: each.start + each.name.length }))
    .filter(({ start, end }) => start >= found.end || (start >= 0 && start <= found.start && end >= found.end))
    .toSorted((a, b) => b.end - a.end || a.start - b.start)[0];
  return whole?.name ?? found.name;
}
