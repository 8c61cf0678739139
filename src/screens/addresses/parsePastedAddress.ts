import type { RegionTable } from '../../services/location/chinaRegionData';
import { findRegionNamesInText, type FoundRegion } from './findRegionNamesInText';

export interface PastedAddress extends FoundRegion {
  mobile?: string;
  receiver?: string;
  detail?: string;
}

/** Also matches the format of address books, "+86 138 0000 0001", and the format of shop orders, "86-13800000001". */
const MOBILE = /(?:\+86[ -]?|\b86-)?(1[3-9]\d(?:[ -]?\d{4}){2})/;
const LANDLINE = /\/?(?<!\d)(?:0\d{2,3}|[(（]0\d{2,3}[)）])[ -]?\d{3,4}[ -]?\d{4}(?:[-转]\d{1,6})?(?!\d)\/?/g;
/** Replaces the phone number in the text, to mark its position: the receiver's name is usually next to it. */
const PHONE_MARK = '☎';
/** Labels such as 收货人： (receiver) and 详细地址： (address). They are removed from the text. */
const LABELS =
  /【?(?:(?:收货|收件)信息|(?:收货|收件|联系)人(?:信息|名称)?|姓名|手机号码|手机号|手机(?=\s*[:：☎】])|(?:收货|收件|联系|固定)?[电電][话話](?:号码|(?![局亭大]))|座机(?![\u4e00-\u9fa5])|邮(?:编|政编码)(?:[】:：\s]*\d{6}(?!\d)|(?=】?\s*[:：]))|联系方式|所在地区|(?:收货|收件|联系|详细)?地址)】?\s*[:：]?/g;
/** A name with a title in brackets. 张三(先生) becomes 张三, but 张(女士) becomes 张女士, because only the surname is known. */
const NAME_WITH_TITLE = /([\u4e00-\u9fa5]{1,4}) ?[(（](先生|女士)[)）]/g;
/**
 * Finds the name after a label such as 收货人： (receiver). With a label, even 李路 is a name, although 路 means street.
 *
 * In 王姐（放门口）, the name is before the brackets. In 天天水果店（李四）, a shop is before them, and the name is inside.
 */
const LABELLED_NAME =
  /(?:(?:收货|收件|联系)人(?:信息|名称)?|姓名)】?\s*[:：]?\s*(?!信息|名称|姓名)([\u4e00-\u9fa5]{2,3}|[\u4e00-\u9fa5]{4,20}?(?<![路街巷弄镇村]|小区|驿站))(?=收?(?:[\s,，;；]|(?<![\u4e00-\u9fa5]{5})[(（]|电话|手机|$))/;
/**
 * Matches a long word, such as a school, that is followed by the receiver's name: "第一中学高三二班 李四 ☎". A short word, such
 * as 欧阳娜娜, is the name itself, so it doesn't match.
 */
const NAME_AFTER_PLACE = /^[\u4e00-\u9fa5]{5,}[\s,，;；]+[\u4e00-\u9fa5]{2,4}[\s,，;；]+☎/;
const PLACE = /[\u4e00-\u9fa5](?:省|自治区|市|区|县|街道|路|号|小区|大厦|广场|花园|村|镇)/;
const MIN_DETAIL_LENGTH = 6;

/**
 * Splits a pasted address into receiver, phone number, region and street. The result may be wrong, so the user has to
 * check it.
 */
export function parsePastedAddress(text: string, table: RegionTable): PastedAddress {
  const mobile = MOBILE.exec(text)?.[1]?.replace(/\D/g, '');
  const withPlainNames = text.replace(NAME_WITH_TITLE, (_, name: string, title: string) =>
    name.length > 1 ? name : name + title,
  );
  const withoutMobile = withPlainNames.replace(MOBILE, ` ${PHONE_MARK} `);
  const withoutLabels = (mobile ? withoutMobile.replace(LANDLINE, ' ') : withoutMobile).replace(LABELS, ' ');
  const { rest, ...region } = findRegionNamesInText(withoutLabels, table);
  const labelledName = LABELLED_NAME.exec(withoutMobile)?.[1];
  /**
   * Whether another name follows the labelled one. It must also follow in the original text: without its labels and
   * region, "地址：贵阳市大十字" is only 大十字, which looks like a name.
   */
  const isOtherNameNext = [rest, withoutMobile].every((each) =>
    NAME_AFTER_PLACE.test(each.slice(each.indexOf(labelledName ?? ''))),
  );
  const isLabelledNameUsed = labelledName !== undefined && rest.includes(labelledName) && !isOtherNameNext;
  const receiver = isLabelledNameUsed
    ? labelledName
    : (findNameAtStart(withoutLabels, Object.values(region).join('')) ?? findName(rest));
  const detail = trimPunctuation(
    rest
      .replace(new RegExp(`${receiver ?? ''}收?`), ' ')
      .replace(PHONE_MARK, ' ')
      .replace(/[(（] *收? *[)）]/, ' '),
  );
  const isWorthKeeping =
    region.province || PLACE.test(withoutLabels) ? detail !== '' : detail.length >= MIN_DETAIL_LENGTH;
  return { mobile, receiver, ...region, ...(isWorthKeeping && { detail }) };
}

/** A name at the end of a word: the whole word, or the part after a house number, as in "100号李四". */
const NAME_AT_WORD_END =
  /(?:^|\b[\dA-Za-z]区|[\dA-Za-z](?:号楼?|栋|幢|座|楼|层|室|单元|组团?|社|队|期)?)([\u4e00-\u9fa5]{2,4}?)收?$/;
/** A name at the start of a word. Housing estates such as "碧桂园3栋" and "花果园M区" don't match. */
const NAME_AT_WORD_START =
  /^[\u4e00-\u9fa5]{2,}(?:[·•・‧][\u4e00-\u9fa5]+)*(?![\u4e00-\u9fa5·•・‧]|[A-Za-z]?[\u4e00-\u9fa5\d])/;
/** Longer names are cut to four characters, unless they contain a dot, such as 买买提·艾力. */
const LONG_NAME = /^([\u4e00-\u9fa5]{4})[\u4e00-\u9fa5]+$/;
const NOT_A_NAME =
  /^(?:号|栋|幢|座|楼|层|室|单元|组|社|队|期)|(?:大道|街|巷|弄|楼|苑|城|中心|公司|学校|大学|医院|酒店|超市)|(?:驿站|快递柜|宿舍|单元|附近|隔壁|旁边|[对前后]面|[门路村]口|村部|[村居]委会?|[东南西北大]门)$/;

const splitWords = (text: string) => text.split(/[\s,，;；、。:：()（）]+/).filter(Boolean);

const PLACE_ENDING = /(?:[省市区县村镇街路巷弄号楼苑]|街道|大道|花园|广场|大厦|公司|学校|大学|医院|酒店|超市|中心)$/;

/**
 * Finds a name at the start of the text, before the phone number and the address. In this position even 郭富城 is a name,
 * although 城 means city.
 */
function findNameAtStart(text: string, region: string): string | undefined {
  const [first = '', next, after] = splitWords(text);
  const name = /^([\u4e00-\u9fa5]{2,4}?)收?$/.exec(first)?.[1];
  if (!name || next !== PHONE_MARK || !after) return undefined;
  const isBeforeAddress = region.includes(after) || PLACE.test(after);
  return isBeforeAddress && !region.includes(name) && !PLACE_ENDING.test(name) ? name : undefined;
}

/**
 * Finds the name next to the phone number, or else the first word that isn't a place. Returns undefined if there is
 * none.
 */
function findName(text: string): string | undefined {
  const words = splitWords(text);
  const phone = words.indexOf(PHONE_MARK);
  const isName = (word?: string) => word !== undefined && !PLACE.test(word) && !NOT_A_NAME.test(word);
  return [
    NAME_AT_WORD_END.exec(words[phone - 1] ?? '')?.[1],
    ...[words[phone + 1], ...words].map((word) => NAME_AT_WORD_START.exec(word ?? '')?.[0]),
  ]
    .find(isName)
    ?.replace(LONG_NAME, '$1');
}

const trimPunctuation = (text: string) =>
  text
    .replace(/\s+/g, ' ')
    .replace(/^[\s,，;；、。]+|[\s,，;；、]+$/g, '')
    .trim();
