import type { RegionTable } from '../../services/location/chinaRegionData';

/** Names without their endings, but for those such as 赵县. */
export interface FoundRegion {
  province?: string;
  city?: string;
  district?: string;
}

type KnownRegion = FoundRegion & { province: string; city: string };

interface Mention extends KnownRegion {
  words: string;
  index: number;
  end: number;
  /** 2 where they tell its city, 1 where only its province, 0 where neither. */
  told: number;
  /** How much of its name stands there as in the table: 北戴河区 is not 北戴河新区. */
  exact: number;
}

const LEVELS = ['province', 'city', 'district'] as const;
const ENDINGS = {
  province: /(?:省|自治区|市)$/,
  city: /(?:市|自治州|盟|地区)$/,
  district: /(?<=..)[区县旗市]$/,
} as const;
const LEFT_OUT = /(?<=..)(?:(?:壮族|回族|维吾尔)?自治区|特别行政区|地区|[新林]?区|[省市盟]|(?<!自治)[县旗])$/;
/** Official lists also name levels in which nobody lives. */
const GAP = '(?:[\\s,，、/|>·-]|市辖区|(?:省|自治区)直辖县级行政(?:区划|单位)|县)*';
/** 永安市场 is in many cities, but 兴义市场坝 in 兴义市. */
const NO_MARKET = '(?!(?<=市)场(?![坝口镇]))';
const BEGIN = '(?<=^|[^\\u4e00-\\u9fa5]|中国|[寄到在住])';

/** People write 黔南州 or 黔南 for 黔南布依族苗族自治州, and 浦东区 or 浦东 for 浦东新区. */
function formsOf(name: string): { whole: string; short: string } {
  const [ending = ''] = LEFT_OUT.exec(name) ?? [];
  const stem = name.slice(0, name.length - ending.length);
  if (!/自治.$/.test(name)) return { whole: stem + ending.replace(/^[新林]/, '$&?'), short: stem };
  const short = `(?:${[5, 4, 3, 2].map((length) => name.slice(0, length)).join('|')})`;
  return { whole: `(?:${name}|${short}${name.slice(-1)})`, short };
}

/**
 * Finds what names a region, behind what it belongs to, and again where it is written twice. A short name counts only
 * beside another one of the same region: 南京西路 is in many cities, 花果园中区 isn't the 中区 of 台中, and 九龙山庄 isn't
 * in 九龙.
 */
function patternOf({ province, city, district }: KnownRegion, districts: string[]): RegExp {
  const { whole, short } = formsOf(district ?? city);
  const above = (district ? [city, province] : [province]).map(formsOf);
  /** Each once: 吉林 is a province and a city, and trying both doubles the work with each 吉林 in the text. */
  const names = new Set([...above.map((forms) => forms.whole), ...above.map((forms) => forms.short)]);
  const lead = `(?:(?:${[...names].join('|')})${GAP})`;
  const within = districts.map((name) => formsOf(name).short).join('|') || '$.';
  const [alone, behind] = district
    ? [`${BEGIN}(?!.区|工业园区)${whole}${NO_MARKET}`, `${short}(?![\\u4e00-\\u9fa5])`]
    : [
        `${city.length > 2 ? whole : '$.'}|${BEGIN}${short}(?=${GAP}(?:${within}))`,
        `${short}(?![东南西北中]?[路街]|大[道街])`,
      ];
  return new RegExp(`(?:(?<above>${lead}+)(?:${whole}|${behind})|${alone})(?:${GAP}${lead}*${whole})*`, 'g');
}

function findMentions(text: string, table: RegionTable): Mention[] {
  const found: Mention[] = [];
  const look = ({ province, city, district }: KnownRegion, districts: string[] = []) => {
    const name = district ?? city;
    for (const { 0: words, index, groups } of text.matchAll(patternOf({ province, city, district }, districts))) {
      const told = !groups?.above ? 0 : groups.above.includes(city.slice(0, 2)) ? 2 : 1;
      const exact = words.includes(name) ? name.length : 0;
      found.push({ province, city, district, words, index, end: index + words.length, told, exact });
    }
  };
  const mayBeNamed = (name: string) => text.includes(name.slice(0, 2));
  for (const [province, cities] of Object.entries(table)) {
    for (const [city, districts] of Object.entries(cities)) {
      if (mayBeNamed(city)) look({ province, city }, districts);
      for (const district of districts.filter(mayBeNamed)) {
        if (/[区县旗市]$/.test(district)) look({ province, city, district });
      }
    }
  }
  /** 峨眉山市 names no 眉山市. */
  const isWithin = (one: Mention, other: Mention) =>
    other.index <= one.index && other.end >= one.end && (other.words !== one.words || other.exact > one.exact);
  return found.filter((one) => !found.some((other) => isWithin(one, other)));
}

const STREET = '[路街巷弄镇乡村园苑厦]|小区|广场';
/** Behind a street or an estate, another region is another address's. 羊汤馆3楼 is neither. */
const PLACED = new RegExp(`\\d ?[号栋幢座弄室]|${STREET}`);
/** What begins another address. 深圳市发货 only tells where a parcel comes from. */
const NEXT_ADDRESS = /(?<!^)[寄发退][件货]|备注|1\d\d(?:[ -]?\d{4}){2}|从$/;
/** As 山东单县羊汤馆 does, which is somebody's name, also with a floor. No name tells a city and its district. */
const NAME_GOES_ON = new RegExp(`^(?:(?!${STREET}|道)[\\u4e00-\\u9fa5])+(\\d+ ?楼)?(?![\\u4e00-\\u9fa5\\dA-Za-z])`);

/** What tells most of a region and stands in the first address. They are several where one name has several regions. */
function findKnown(text: string, table: RegionTable): Mention[] {
  const upTo = (sign: RegExp, mentions: Mention[]) => {
    const firstEnd = Math.min(...mentions.map(({ end }) => end));
    return mentions.filter(({ index }) => !sign.test(text.slice(firstEnd, index)));
  };
  const mentions = upTo(NEXT_ADDRESS, findMentions(text, table));
  /**
   * 高新区 is in many cities, and says less than the one that is named beside it. 湖南长沙 is the city or its 长沙县, but
   * surely in that city.
   */
  const certain = mentions.filter(
    (one) => !mentions.some(({ city, index }) => city !== one.city && index === one.index),
  );
  /** People live at 南明区人民医院6楼 rather than at 单县羊汤馆. */
  const rankOf = ({ end, told }: Mention) => {
    const name = told < 2 && NAME_GOES_ON.exec(text.slice(end));
    if (!name) return told;
    return name[1] ? -1 : -2;
  };
  const [best, ...others] = upTo(PLACED, certain.length > 0 ? certain : mentions).toSorted(
    (one, other) => rankOf(other) - rankOf(one) || one.index - other.index,
  );
  return best ? [best, ...others.filter(({ index }) => index === best.index)] : [];
}

/** For places that the table doesn't have. No name of a region goes on behind the word for a smaller place. */
const NAME = '^((?:(?![省市区县路街道镇乡村小超社园校])[\\u4e00-\\u9fa5]){1,9})';
/** 农贸市场 and 红旗路 are no regions. */
const NO_STREET = '(?![场路街])';
const UNKNOWN = {
  province: new RegExp(`${NAME}(?:省|自治区)`),
  city: new RegExp(`${NAME}(?:市|自治州|盟|地区)${NO_STREET}`),
  district: new RegExp(`${NAME}[区县旗市]${NO_STREET}`),
} as const;

function findUnknown(text: string): FoundRegion & { rest: string } {
  for (const { index } of text.matchAll(/[\u4e00-\u9fa5]+/g)) {
    const found: FoundRegion = {};
    let after = text.slice(index);
    for (const level of LEVELS) {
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
  const [known, ...others] = findKnown(text, table);
  const shared = LEVELS.filter((level) => known?.[level] && others.every((other) => other[level] === known[level]));
  if (!known || shared.length === 0) return findUnknown(text);
  const { words, index } = known;
  const nameOf = (level: (typeof LEVELS)[number]) =>
    known[level]?.replace(words.includes(known[level]) ? ENDINGS[level] : LEFT_OUT, '');
  return {
    ...Object.fromEntries(shared.map((level) => [level, nameOf(level)])),
    rest: `${text.slice(0, index).replace(COUNTRY, '')} ${text.slice(index + words.length)}`,
  };
}
