/** What a text that people copied from a chat tells of an address. Absent is what it doesn't tell. */
export interface PastedAddress {
  mobile?: string;
  receiver?: string;
  province?: string;
  city?: string;
  district?: string;
  detail?: string;
}

const MOBILE = /1[3-9]\d{9}/;
const HAN_RUNS = /[\u4e00-\u9fa5]{2,}/g;
/** What the text calls its parts, not what they say. */
const LABELS = /(?:收货人|收件人|姓名|手机号码|手机号|电话|详细地址|收货地址|所在地区|地址)\s*[:：]?/g;
const PLACE = /[\u4e00-\u9fa5](?:省|自治区|市|区|县|街道|路|号|小区|大厦|广场|花园|村|镇)/;
const LONGEST_NAME = 4;
const SHORTEST_DETAIL = 6;

/** A name and its ending, at the beginning of what is left of the address. */
const REGIONS = {
  province: /^([\u4e00-\u9fa5]{2,8}?)(?:省|自治区)/,
  city: /^([\u4e00-\u9fa5]{2,10}?)(?:市|自治州|州|盟|地区)/,
  district: /^([\u4e00-\u9fa5]{1,8}?)(?:区|县|旗|市)/,
} as const;

const MUNICIPALITIES = /^(北京|上海|天津|重庆)$/;

/** Takes an address apart that was written or copied in one piece; whoever pasted it looks it over afterwards. */
export function readPastedAddress(text: string): PastedAddress {
  const found: PastedAddress = { mobile: MOBILE.exec(text)?.[0] };
  let rest = text.replace(found.mobile ?? '', ' ').replace(LABELS, ' ');

  const name = rest.match(HAN_RUNS)?.find((run) => !PLACE.test(run));
  if (name) {
    found.receiver = name.slice(0, LONGEST_NAME);
    rest = rest.replace(found.receiver, ' ');
  }

  if (!PLACE.test(rest)) {
    const detail = tidy(rest);
    return detail.length < SHORTEST_DETAIL ? found : { ...found, detail };
  }

  const start = rest.search(/[\u4e00-\u9fa5]/);
  let address = rest.slice(start);
  for (const level of ['province', 'city', 'district'] as const) {
    const region = REGIONS[level].exec(address);
    if (!region) continue;
    found[level] = region[1];
    address = address.slice(region[0].length).trimStart();
    if (level === 'city' && !found.province && MUNICIPALITIES.test(region[1]!)) found.province = region[1];
  }
  const detail = tidy(rest.slice(0, start) + address);
  return detail ? { ...found, detail } : found;
}

const tidy = (text: string) =>
  text
    .replace(/\s+/g, ' ')
    .replace(/^[\s,，;；、。]+|[\s,，;；、]+$/g, '')
    .trim();
