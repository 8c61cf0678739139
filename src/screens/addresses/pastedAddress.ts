import type { RegionTable } from '../../services/location/chinaRegionData';
import { findRegion, type FoundRegion } from './pastedRegion';

/** What a text that people copied from a chat tells of an address. Absent is what it doesn't tell. */
export interface PastedAddress extends FoundRegion {
  mobile?: string;
  receiver?: string;
  detail?: string;
}

/** Also as an address book writes it, "+86 138 0000 0001", or the order of a shop, "86-13800000001". */
const MOBILE = /(?:\+86[ -]?|\b86-)?(1[3-9]\d(?:[ -]?\d{4}){2})/;
const LANDLINE = /\/?(?<!\d)(?:0\d{2,3}|[(（]0\d{2,3}[)）])[ -]?\d{3,4}[ -]?\d{4}(?:[-转]\d{1,6})?(?!\d)\/?/g;
/** Stands where the number stood. */
const PHONE = '☎';
/** What the text calls its parts, not what they say. */
const LABELS =
  /【?(?:(?:收货|收件)信息|(?:收货|收件|联系)人(?:信息|名称)?|姓名|手机号码|手机号|手机(?=\s*[:：☎】])|(?:收货|收件|联系|固定)?[电電][话話](?:号码|(?![局亭大]))|座机(?![\u4e00-\u9fa5])|邮(?:编|政编码)(?:[】:：\s]*\d{6}(?!\d)|(?=】?\s*[:：]))|联系方式|所在地区|(?:收货|收件|联系|详细)?地址)】?\s*[:：]?/g;
/** "张三(先生)", but "张(女士)" has no other name. */
const TITLED = /([\u4e00-\u9fa5]{1,4}) ?[(（](先生|女士)[)）]/g;
/**
 * The text itself says who it is: 李路 and 陈苑 are no streets then. In 王姐（放门口） it is who stands before the brackets,
 * in 天天水果店（李四） who stands in them.
 */
const NAMED =
  /(?:(?:收货|收件|联系)人(?:信息|名称)?|姓名)】?\s*[:：]?\s*(?!信息|名称|姓名)([\u4e00-\u9fa5]{2,3}|[\u4e00-\u9fa5]{4,20}?(?<![路街巷弄镇村]|小区|驿站))(?=收?(?:[\s,，;；]|(?<![\u4e00-\u9fa5]{5})[(（]|电话|手机|$))/;
/** Right behind 第一中学高三二班, somebody's own name may follow. 欧阳娜娜 is one. */
const OWN_NAME = /^[\u4e00-\u9fa5]{5,}[\s,，;；]+[\u4e00-\u9fa5]{2,4}[\s,，;；]+☎/;
const PLACE = /[\u4e00-\u9fa5](?:省|自治区|市|区|县|街道|路|号|小区|大厦|广场|花园|村|镇)/;
const SHORTEST_DETAIL = 6;

/** Takes an address apart that was written or copied in one piece; whoever pasted it looks it over afterwards. */
export function readPastedAddress(text: string, table: RegionTable): PastedAddress {
  const mobile = MOBILE.exec(text)?.[1]?.replace(/\D/g, '');
  const plain = text.replace(TITLED, (_, name: string, title: string) => (name.length > 1 ? name : name + title));
  const withoutMobile = plain.replace(MOBILE, ` ${PHONE} `);
  const named = (mobile ? withoutMobile.replace(LANDLINE, ' ') : withoutMobile).replace(LABELS, ' ');
  const { rest, ...region } = findRegion(named, table);
  const told = NAMED.exec(withoutMobile)?.[1];
  /** In both: 大十字 is no name in "地址：贵阳市大十字". */
  const isNameNext = [rest, withoutMobile].every((each) => OWN_NAME.test(each.slice(each.indexOf(told ?? ''))));
  const isTold = told !== undefined && rest.includes(told) && !isNameNext;
  const receiver = isTold ? told : (findFirstName(named, Object.values(region).join('')) ?? findName(rest));
  const detail = tidy(
    rest
      .replace(new RegExp(`${receiver ?? ''}收?`), ' ')
      .replace(PHONE, ' ')
      .replace(/[(（] *收? *[)）]/, ' '),
  );
  const isWorthKeeping = region.province || PLACE.test(named) ? detail !== '' : detail.length >= SHORTEST_DETAIL;
  return { mobile, receiver, ...region, ...(isWorthKeeping && { detail }) };
}

/** The end of a word, when only a number of a house or flat stands before it: "100号李四". */
const LAST_NAME =
  /(?:^|\b[\dA-Za-z]区|[\dA-Za-z](?:号楼?|栋|幢|座|楼|层|室|单元|组团?|社|队|期)?)([\u4e00-\u9fa5]{2,4}?)收?$/;
/** No estate, as in "碧桂园3栋" or "花果园M区". */
const FIRST_WORDS =
  /^[\u4e00-\u9fa5]{2,}(?:[·•・‧][\u4e00-\u9fa5]+)*(?![\u4e00-\u9fa5·•・‧]|[A-Za-z]?[\u4e00-\u9fa5\d])/;
/** But for 买买提·艾力. */
const LONG_NAME = /^([\u4e00-\u9fa5]{4})[\u4e00-\u9fa5]+$/;
const NO_NAME =
  /^(?:号|栋|幢|座|楼|层|室|单元|组|社|队|期)|(?:大道|街|巷|弄|楼|苑|城|中心|公司|学校|大学|医院|酒店|超市)|(?:驿站|快递柜|宿舍|单元|附近|隔壁|旁边|[对前后]面|[门路村]口|村部|[村居]委会?|[东南西北大]门)$/;

const wordsOf = (text: string) => text.split(/[\s,，;；、。:：()（）]+/).filter(Boolean);

const LIKE_A_PLACE = /(?:[省市区县村镇街路巷弄号楼苑]|街道|大道|花园|广场|大厦|公司|学校|大学|医院|酒店|超市|中心)$/;

/** Right before the number and the address, "郭富城" is no town. */
function findFirstName(text: string, region: string): string | undefined {
  const [first = '', next, after] = wordsOf(text);
  const name = /^([\u4e00-\u9fa5]{2,4}?)收?$/.exec(first)?.[1];
  if (!name || next !== PHONE || !after) return undefined;
  const isBeforeAddress = region.includes(after) || PLACE.test(after);
  return isBeforeAddress && !region.includes(name) && !LIKE_A_PLACE.test(name) ? name : undefined;
}

/** Names stand beside the number mostly, else they are the first word that is no place. */
function findName(text: string): string | undefined {
  const words = wordsOf(text);
  const phone = words.indexOf(PHONE);
  const isName = (word?: string) => word !== undefined && !PLACE.test(word) && !NO_NAME.test(word);
  return [
    LAST_NAME.exec(words[phone - 1] ?? '')?.[1],
    ...[words[phone + 1], ...words].map((word) => FIRST_WORDS.exec(word ?? '')?.[0]),
  ]
    .find(isName)
    ?.replace(LONG_NAME, '$1');
}

const tidy = (text: string) =>
  text
    .replace(/\s+/g, ' ')
    .replace(/^[\s,，;；、。]+|[\s,，;；、]+$/g, '')
    .trim();
