const GAP = '[\\s().–—-]*';

const SHORT = '1[02]\\d{3}|9[56]\\d{3,4}';

/** A mobile phone, one with its area's code, such as 0851-96811, a hotline, or one of the short ones, such as 95588. */
const NUMBER = new RegExp(
  [
    `(?:\\+?86${GAP})?1[3-9]\\d(?:${GAP}\\d){8}`,
    `(?:\\+86${GAP}[1-9]\\d{1,2}|(?:\\+86${GAP})?0[1-9]\\d{1,2})${GAP}(?:\\d{3,4}${GAP}\\d{4,5}|${SHORT})`,
    `[48]00(?:${GAP}\\d){7}`,
    SHORT,
  ]
    .map((kind) => `(?<!\\d)(?:${kind})(?!\\d)`)
    .join('|'),
);

/**
 * People write numbers with blanks and dashes, which an iPhone may refuse, and hours, names and further numbers beside them:
 * the first is dialled. What follows a comma is dialled only once somebody has answered.
 */
export const dialled = (phone: string) => {
  const written = phone
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)))
    .normalize('NFKC')
    // Hours: "24小时" and "9:00".
    .replace(/\d{1,2}(?:\s*小时|:\d\d(?!\d))/g, '');
  const parts = [NUMBER.exec(written)?.[0] ?? '', ...written.split(/[,:;、/|\u4e00-\u9fff]|(?<=\d{4})\(/)];
  // The country's code is only dialled behind a plus.
  const numbers = parts.map((part) => part.replace(/[^\d+]/g, '').replace(/^(?=861\d{10}$)/, '+'));
  // What is shorter than "95588" mostly counts them, as in "电话1：".
  return numbers.find(({ length }) => length > 4) ?? numbers.find(Boolean) ?? '';
};
