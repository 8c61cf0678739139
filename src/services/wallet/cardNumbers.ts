import type { BankCard } from '../../api/account/bankCards';
import { readText } from '../../api/core/fields';

export const withoutBlanks = (text: unknown) => readText(text).replace(/\s/g, '');

/** "6228 4800 1234 5676 021", as the card itself bears it. A company's account may have letters, and is left as it is. */
export function inFours(number: unknown): string {
  const text = withoutBlanks(number);
  return /\D/.test(text) ? text : text.replace(/(.{4})(?=.)/g, '$1 ');
}

/** The same of a card while it is typed: nothing but digits stays. */
export const formatCardNumber = (typed: string): string => inFours(typed.replace(/\D/g, ''));

const HIDDEN = '**** **** **** ';

/** Only the last four digits; so few are no secret. */
export function maskCard(cardNumber: unknown): string {
  const number = withoutBlanks(cardNumber);
  return number.length <= 4 ? number : HIDDEN + number.slice(-4);
}

/** "山城银行 尾号 6021", as far as both are known. */
export function cardWords(bankName: unknown, number: unknown): string {
  const end = withoutBlanks(number).slice(-4);
  return [readText(bankName), end && `尾号 ${end}`].filter(Boolean).join(' ');
}

/** Of some cards the platform tells only the end. */
export const maskedNumberOf = ({ cardNo, cardNumber }: Pick<BankCard, 'cardNo' | 'cardNumber'>): string =>
  maskCard(cardNo) || HIDDEN + withoutBlanks(cardNumber);
