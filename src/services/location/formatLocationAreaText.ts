import { NAMES_WITH_SEPARATORS } from './namesWithSeparators';

/** A name that ends as districts and cities do, up to the part of the address before it. */
const AREA = /[^省市区县旗乡镇街道]{1,20}(?:区|县|旗|市)/g;

/** 东莞市 and 中山市 have towns in the place of districts. */
const DISTRICT = /(?:[县旗市镇乡]|街道|[^小]区)$/;

/** What the place chip shows of a location: its district where the text names one. */
export function formatLocationAreaText(text?: string | null): string {
  // An address, or a district that was chosen: province, city and district stand apart in front.
  const [province = '', , district, street] = (text ?? '').trim().split(/\s+/);
  // The names of a pasted address have lost their endings.
  const isPasted = street !== undefined && !/[省市区]$/.test(province);
  if (district && (isPasted || DISTRICT.test(district))) return district;
  const place = (text ?? '').replace(/\s/g, '');
  const last = [...place.matchAll(AREA)].at(-1);
  const found = { name: last?.[0] ?? place, start: last?.index ?? 0, end: last ? last.index + last[0].length : 0 };

  // The whole name of what was found, or a name that stands after it and wasn't found at all.
  const whole = NAMES_WITH_SEPARATORS.map((name) => ({ name, start: place.lastIndexOf(name) }))
    .map((each) => ({ ...each, end: each.start + each.name.length }))
    .filter(({ start, end }) => start >= found.end || (start >= 0 && start <= found.start && end >= found.end))
    .toSorted((a, b) => b.end - a.end || a.start - b.start)[0];
  return whole?.name ?? found.name;
}
