import type { RegionTable } from '../../services/location/chinaRegionData';

/** Names without their endings, but for those such as 赵县. */
export interface FoundRegion {
  province?: string;
  city?: string;
  district?: string;
}

interface City {
  province: string;
  city: string;
  districts: string[];
}

type KnownRegion = Required<FoundRegion> & { words: string; index: number };

const ENDINGS = {
  province: /(?:省|自治区|市)$/,
  city: /(?:市|自治州|盟|地区)$/,
  district: /(?<=..)[区县旗市]$/,
} as const;
const GAP = '[\\s,，/-]*';

/** People write "杭州" for "杭州市", "广西" for "广西壮族自治区", and "黔南州" for "黔南布依族苗族自治州". */
const LEFT_OUT = /(?:省|市|(?:壮族|回族|维吾尔)?自治区|特别行政区)$/;
const loosely = (name: string) => {
  if (!name.endsWith('自治州')) return name.replace(LEFT_OUT, '(?:$&)?');
  const beginnings = [2, 3, 4].map((length) => name.slice(0, length));
  return `(?:${name}|(?:${beginnings.join('|')})州)`;
};

const oneOf = (names: string[]) => names.join('|') || '$.';

/** By itself, a city's short name may as well be that of a street: its province or one of its districts is beside it. */
function patternOf({ province, city, districts }: City, standsAlone: boolean): RegExp {
  const district = oneOf(districts.filter((name) => /[区县旗市]$/.test(name)));
  const known = [`${loosely(province)}${GAP}${loosely(city)}`, `${loosely(city)}(?=${GAP}(?:${district}))`];
  if (standsAlone) known.push(city);
  return new RegExp(`(?:${known.join('|')})(?:${GAP}(?<district>${district}))?`);
}

/** People leave out the city of a county, whose name no other one in its province has. */
function countyPatternOf({ province, districts }: City): RegExp {
  const county = oneOf(districts.filter((name) => /[县旗市]$/.test(name)));
  return new RegExp(`${loosely(province)}${GAP}(?<district>${county})`);
}

function findKnown(text: string, table: RegionTable): KnownRegion | undefined {
  const cities: City[] = Object.entries(table).flatMap(([province, within]) =>
    Object.entries(within).map(([city, districts]) => ({ province, city, districts })),
  );
  /** Such as 眉山市 in "峨眉山市", or 连江县, which two provinces have. */
  const isDistrictElsewhere = (name: string) =>
    cities.some(
      ({ city, districts }) =>
        city !== name && districts.some((district) => district.includes(name) && text.includes(district)),
    );
  const findBy = (level: 'province' | 'city', patternFor: (place: City) => RegExp) =>
    cities.flatMap((place): KnownRegion[] => {
      const { province, city } = place;
      const match = text.includes(place[level].slice(0, 2)) && patternFor(place).exec(text);
      return match
        ? [{ province, city, district: match.groups?.district ?? '', words: match[0], index: match.index }]
        : [];
    });
  return [
    ...findBy('city', (place) => patternOf(place, !isDistrictElsewhere(place.city))),
    ...findBy('province', countyPatternOf),
  ].toSorted((one, other) => one.index - other.index || other.words.length - one.words.length)[0];
}

/** For places that the table doesn't have. No name of a region goes on behind the word for a smaller place. */
const NAME = '^((?:(?![省市区县路街道镇乡村小超社园校])[\\u4e00-\\u9fa5]){1,9})';
const UNKNOWN = {
  province: new RegExp(`${NAME}(?:省|自治区)`),
  city: new RegExp(`${NAME}(?:市|自治州|盟|地区)`),
  district: new RegExp(`${NAME}[区县旗市]`),
} as const;

function findUnknown(text: string): FoundRegion & { rest: string } {
  for (const { index } of text.matchAll(/[\u4e00-\u9fa5]+/g)) {
    const found: FoundRegion = {};
    let after = text.slice(index);
    for (const level of ['province', 'city', 'district'] as const) {
      const [words = '', name] = UNKNOWN[level].exec(after) ?? [];
      if (name) found[level] = name.length > 1 ? name : words;
      after = after.slice(words.length).trimStart();
    }
    if (Object.keys(found).length > 0) return { ...found, rest: `${text.slice(0, index)} ${after}` };
  }
  return { rest: text };
}

/** Maps write it before the province. */
const COUNTRY = /中国[\s,，]*$/;

/** The first region that a text names, and the text without it. */
export function findRegion(text: string, table: RegionTable): FoundRegion & { rest: string } {
  const known = findKnown(text, table);
  if (!known) return findUnknown(text);
  const { words, index } = known;
  const nameOf = (level: keyof FoundRegion) =>
    known[level].replace(words.includes(known[level]) ? ENDINGS[level] : LEFT_OUT, '');
  return {
    province: nameOf('province'),
    city: nameOf('city'),
    ...(known.district && { district: nameOf('district') }),
    rest: `${text.slice(0, index).replace(COUNTRY, '')} ${text.slice(index + words.length)}`,
  };
}
