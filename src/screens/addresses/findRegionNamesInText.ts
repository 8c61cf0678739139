import type { RegionTable } from '../../services/location/chinaRegionData';

/** Region names, mostly without their endings: 贵阳 instead of 贵阳市, but 赵县 stays as it is. */
export interface FoundRegion {
  province?: string;
  city?: string;
  district?: string;
}

type KnownRegion = FoundRegion & { province: string; city: string };

interface Mention extends KnownRegion {
  matchedText: string;
  index: number;
  end: number;
  /**
   * Which parent regions the text names before this region: 2 if it names the city, 1 if only the province, 0 if
   * neither.
   */
  parentLevel: number;
  /** Length of the name if the text has it exactly as in the table, otherwise 0. So 北戴河区 isn't confused with 北戴河新区. */
  exactLength: number;
}

const LEVELS = ['province', 'city', 'district'] as const;
const REGION_ENDINGS = {
  province: /(?:省|自治区|市)$/,
  city: /(?:市|自治州|盟|地区)$/,
  district: /(?<=..)[区县旗市]$/,
} as const;
const OMITTED_ENDING = /(?<=..)(?:(?:壮族|回族|维吾尔)?自治区|特别行政区|地区|[新林]?区|[省市盟]|(?<!自治)[县旗])$/;
/** Text between two region names: separators, and levels such as 市辖区, which only official lists contain. */
const SEPARATOR = '(?:[\\s,，、/|>·-]|市辖区|(?:省|自治区)直辖县级行政(?:区划|单位)|县)*';
/**
 * Excludes 永安市场 (a market): many cities have one, and it isn't the city 永安市. But 兴义市场坝 is a place in the city 兴义市, so
 * it matches.
 */
const NOT_A_MARKET = '(?!(?<=市)场(?![坝口镇]))';
const NAME_START = '(?<=^|[^\\u4e00-\\u9fa5]|中国|[寄到在住])';

/**
 * Returns patterns for a region's full name and its short forms. Users write 黔南州 or 黔南 for 黔南布依族苗族自治州, and 浦东 for 浦东新区.
 */
function getNamePatterns(name: string): { fullName: string; shortName: string } {
  const [ending = ''] = OMITTED_ENDING.exec(name) ?? [];
  const stem = name.slice(0, name.length - ending.length);
  if (!/自治.$/.test(name)) return { fullName: stem + ending.replace(/^[新林]/, '$&?'), shortName: stem };
  const shortName = `(?:${[5, 4, 3, 2].map((length) => name.slice(0, length)).join('|')})`;
  return { fullName: `(?:${name}|${shortName}${name.slice(-1)})`, shortName };
}

/**
 * Returns a pattern that finds a region in a text. The match includes the names of its parent regions and repetitions
 * of its own name.
 *
 * A short name, such as 南京, only matches next to another name of the same region. Otherwise 南京西路, a street in many
 * cities, would count as the city 南京.
 */
function createRegionPattern({ province, city, district }: KnownRegion, districts: string[]): RegExp {
  const { fullName, shortName } = getNamePatterns(district ?? city);
  const above = (district ? [city, province] : [province]).map(getNamePatterns);
  /** Use each name only once. 吉林 is a province and a city, and trying both doubles the work for each 吉林 in the text. */
  const names = new Set([...above.map((forms) => forms.fullName), ...above.map((forms) => forms.shortName)]);
  const lead = `(?:(?:${[...names].join('|')})${SEPARATOR})`;
  const districtNames = districts.map((name) => getNamePatterns(name).shortName).join('|') || '$.';
  const [alone, behind] = district
    ? [`${NAME_START}(?!.区|工业园区)${fullName}${NOT_A_MARKET}`, `${shortName}(?![\\u4e00-\\u9fa5])`]
    : [
        `${city.length > 2 ? fullName : '$.'}|${NAME_START}${shortName}(?=${SEPARATOR}(?:${districtNames}))`,
        `${shortName}(?![东南西北中]?[路街]|大[道街])`,
      ];
  return new RegExp(
    `(?:(?<above>${lead}+)(?:${fullName}|${behind})|${alone})(?:${SEPARATOR}${lead}*${fullName})*`,
    'g',
  );
}

function findMentions(text: string, table: RegionTable): Mention[] {
  const found: Mention[] = [];
  const addMentions = ({ province, city, district }: KnownRegion, districts: string[] = []) => {
    const name = district ?? city;
    for (const { 0: matchedText, index, groups } of text.matchAll(
      createRegionPattern({ province, city, district }, districts),
    )) {
      const parentLevel = !groups?.above ? 0 : groups.above.includes(city.slice(0, 2)) ? 2 : 1;
      const exactLength = matchedText.includes(name) ? name.length : 0;
      found.push({
        province,
        city,
        district,
        matchedText,
        index,
        end: index + matchedText.length,
        parentLevel,
        exactLength,
      });
    }
  };
  const mayContain = (name: string) => text.includes(name.slice(0, 2));
  for (const [province, cities] of Object.entries(table)) {
    for (const [city, districts] of Object.entries(cities)) {
      if (mayContain(city)) addMentions({ province, city }, districts);
      for (const district of districts.filter(mayContain)) {
        if (/[区县旗市]$/.test(district)) addMentions({ province, city, district });
      }
    }
  }
  /** Whether a match is only a part of another one, such as 眉山市 in 峨眉山市. */
  const isInside = (one: Mention, other: Mention) =>
    other.index <= one.index &&
    other.end >= one.end &&
    (other.matchedText !== one.matchedText || other.exactLength > one.exactLength);
  return found.filter((one) => !found.some((other) => isInside(one, other)));
}

const STREET_ENDING = '[路街巷弄镇乡村园苑厦]|小区|广场';
/**
 * Matches a street, a housing estate or a house number. An address names its region before these, so a region name
 * after them belongs to another address. A floor alone, as in 羊汤馆3楼, doesn't match.
 */
const HAS_STREET = new RegExp(`\\d ?[号栋幢座弄室]|${STREET_ENDING}`);
/**
 * Words that start another address, such as 寄件 (sender). Directly after a region name, they don't start one: 深圳市发货 only
 * says that the parcel comes from 深圳市.
 */
const NEXT_ADDRESS_START = /(?<!^)[寄发退][件货]|备注|1\d\d(?:[ -]?\d{4}){2}|从$/;
/**
 * Text that turns the region name before it into the name of a shop or person. 单县 is a region, but 单县羊汤馆 is a
 * restaurant. A floor may follow, as in 羊汤馆3楼.
 */
const NAME_CONTINUATION = new RegExp(
  `^(?:(?!${STREET_ENDING}|道)[\\u4e00-\\u9fa5])+(\\d+ ?楼)?(?![\\u4e00-\\u9fa5\\dA-Za-z])`,
);

/**
 * Finds the region that the first address in the text describes most precisely. Returns several regions if they share
 * the same name.
 */
function findKnownRegions(text: string, table: RegionTable): Mention[] {
  const keepBefore = (sign: RegExp, mentions: Mention[]) => {
    const firstEnd = Math.min(...mentions.map(({ end }) => end));
    return mentions.filter(({ index }) => !sign.test(text.slice(firstEnd, index)));
  };
  const mentions = keepBefore(NEXT_ADDRESS_START, findMentions(text, table));
  /**
   * Prefer names that exist in only one city: many cities have a 高新区. 湖南长沙 may mean the city 长沙 or its district 长沙县,
   * but that is no conflict, because both are in the same city.
   */
  const unambiguous = mentions.filter(
    (one) => !mentions.some(({ city, index }) => city !== one.city && index === one.index),
  );
  /**
   * Returns a higher number for a region that is more likely to be the address.
   *
   * A region that is only part of a name ranks lowest, such as 单县 in the restaurant 单县羊汤馆. With a floor, it ranks a
   * little higher, because 南明区人民医院6楼 can be an address.
   *
   * If the text names the city before the district, the region keeps its rank: the name of a shop never contains both.
   */
  const getRank = ({ end, parentLevel }: Mention) => {
    const name = parentLevel < 2 && NAME_CONTINUATION.exec(text.slice(end));
    if (!name) return parentLevel;
    return name[1] ? -1 : -2;
  };
  const [best, ...others] = keepBefore(HAS_STREET, unambiguous.length > 0 ? unambiguous : mentions).toSorted(
    (one, other) => getRank(other) - getRank(one) || one.index - other.index,
  );
  return best ? [best, ...others.filter(({ index }) => index === best.index)] : [];
}

/**
 * The name of a region that isn't in the table. It can't contain words for smaller places, such as 路 (street) or 镇
 * (town).
 */
const REGION_NAME = '^((?:(?![省市区县路街道镇乡村小超社园校])[\\u4e00-\\u9fa5]){1,9})';
/** Excludes 农贸市场 (a market) and 红旗路 (a street), which contain the endings of regions. */
const NOT_A_STREET = '(?![场路街])';
const UNKNOWN_REGIONS = {
  province: new RegExp(`${REGION_NAME}(?:省|自治区)`),
  city: new RegExp(`${REGION_NAME}(?:市|自治州|盟|地区)${NOT_A_STREET}`),
  district: new RegExp(`${REGION_NAME}[区县旗市]${NOT_A_STREET}`),
} as const;

function findUnknownRegion(text: string): FoundRegion & { rest: string } {
  for (const { index } of text.matchAll(/[\u4e00-\u9fa5]+/g)) {
    const found: FoundRegion = {};
    let after = text.slice(index);
    for (const level of LEVELS) {
      const [words = '', name] = UNKNOWN_REGIONS[level].exec(after) ?? [];
      if (name) found[level] = name.length > 1 ? name : words;
      after = after.slice(words.length).trimStart();
    }
    if (Object.keys(found).length > 0) return { ...found, rest: `${text.slice(0, index)} ${after}` };
  }
  return { rest: text };
}

/** Map apps write 中国 (China) before the province. */
const COUNTRY = /中国[\s,，]*$/;

/** Finds the first region in a text. `rest` is the text without that region. */
export function findRegionNamesInText(text: string, table: RegionTable): FoundRegion & { rest: string } {
  const [known, ...others] = findKnownRegions(text, table);
  const shared = LEVELS.filter((level) => known?.[level] && others.every((other) => other[level] === known[level]));
  if (!known || shared.length === 0) return findUnknownRegion(text);
  const { matchedText: words, index } = known;
  const getName = (level: (typeof LEVELS)[number]) =>
    known[level]?.replace(words.includes(known[level]) ? REGION_ENDINGS[level] : OMITTED_ENDING, '');
  return {
    ...Object.fromEntries(shared.map((level) => [level, getName(level)])),
    rest: `${text.slice(0, index).replace(COUNTRY, '')} ${text.slice(index + words.length)}`,
  };
}
