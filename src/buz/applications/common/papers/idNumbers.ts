const LENGTH = 18;

/** Chinese keyboards may write wide digits. */
const plain = (text: string) => text.normalize('NFKC').replace(/\s/g, '').toUpperCase();

/** What is pasted may begin with a phone number. */
const WHOLE = /(?<!\d)\d{17}[\dX](?![\dX])/i;

/** Keeps of an ID number what belongs there: digits, and an X at the very end. */
export function sanitizeMainlandIdCardKeyboardInput(text: string): string {
  const [written] = WHOLE.exec(text.normalize('NFKC')) ?? [text];
  let number = '';
  for (const sign of plain(written)) {
    if (number.length === LENGTH) break;
    if (/\d/.test(sign) || (sign === 'X' && number.length === LENGTH - 1)) number += sign;
  }
  return number;
}

/** The X at its end also stays while people correct a digit before it: they take one away first. */
export function retypedIdNumber(former: string, text: string): string {
  const number = sanitizeMainlandIdCardKeyboardInput(text);
  const staysX = [former, text].every((each) => plain(each).endsWith('X'));
  return staysX && number.length < LENGTH ? `${number}X` : number;
}

/** 18 digits of which the last may be an X, or the 15 of old cards. */
export const isValidChineseIdCardNumberForApply = (text: string): boolean =>
  /^[1-9](\d{16}[\dX]|\d{14})$/.test(plain(text));

/** Names are the same whatever blanks stand in them, and however the dot in 买买提·艾力 is written. */
export const normalizeNameForCompare = (name = ''): string => name.replace(/[\s·•‧∙・･．.]/g, '');

/** Nor does it matter how the last letter of an ID number is written. */
export const normalizeIdCardForCompare = (idCard = ''): string => plain(idCard);
