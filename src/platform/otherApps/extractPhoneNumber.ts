const SEPARATORS = '[\\s().–—-]*';

const SHORT_NUMBER = '1[02]\\d{3}|9[56]\\d{3,4}';

/**
 * Matches a mobile number, a number with an area code such as 0851-96811, a hotline such as 400-800-5000, or a short
 * number such as 95588.
 */
const PHONE_NUMBER = new RegExp(
  [
    `(?:\\+?86${SEPARATORS})?1[3-9]\\d(?:${SEPARATORS}\\d){8}`,
    `(?:\\+86${SEPARATORS}[1-9]\\d{1,2}|(?:\\+86${SEPARATORS})?0[1-9]\\d{1,2})${SEPARATORS}(?:\\d{3,4}${SEPARATORS}\\d{4,5}|${SHORT_NUMBER})`,
    `[48]00(?:${SEPARATORS}\\d){7}`,
    SHORT_NUMBER,
  ]
    .map((kind) => `(?<!\\d)(?:${kind})(?!\\d)`)
    .join('|'),
);

/**
 * Returns the first phone number in a text, in a form that every phone can dial, or an empty text if there is none.
 * Shops write numbers with spaces and dashes, which iPhones may refuse, and add opening hours, names and more numbers.
 * An extension after a comma is left out.
 */
export const extractPhoneNumber = (text: string) => {
  const cleaned = text
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)))
    .normalize('NFKC')
    // Remove opening hours, such as "24小时" and "9:00".
    .replace(/\d{1,2}(?:\s*小时|:\d\d(?!\d))/g, '');
  const parts = [PHONE_NUMBER.exec(cleaned)?.[0] ?? '', ...cleaned.split(/[,:;、/|\u4e00-\u9fff]|(?<=\d{4})\(/)];
  // The country code 86 only works with a "+" in front.
  const numbers = parts.map((part) => part.replace(/[^\d+]/g, '').replace(/^(?=861\d{10}$)/, '+'));
  // Numbers with fewer than 5 digits are usually labels, such as the 1 in "电话1：" (phone 1).
  return numbers.find(({ length }) => length > 4) ?? numbers.find(Boolean) ?? '';
};
