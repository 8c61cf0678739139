import type { BankCard } from '../../api/account/bankCards';
import { readText } from '../../api/core/fields';

export const removeSpaces = (text: unknown) => readText(text).replace(/\s/g, '');

/**
 * Returns a card number in groups of four digits, such as "6228 4800 1234 5676 021". Company accounts may contain
 * letters, and aren't grouped.
 */
export function groupCardDigits(number: unknown): string {
  const text = removeSpaces(number);
  return /\D/.test(text) ? text : text.replace(/(.{4})(?=.)/g, '$1 ');
}

/** Formats a card number while the user types it. Removes everything except digits. */
export const formatCardNumber = (typed: string): string => groupCardDigits(typed.replace(/\D/g, ''));

const HIDDEN_DIGITS = '**** **** **** ';

/** Hides all digits except the last four. A number with four digits or fewer is returned unchanged. */
export function maskCard(cardNumber: unknown): string {
  const number = removeSpaces(cardNumber);
  return number.length <= 4 ? number : HIDDEN_DIGITS + number.slice(-4);
}

/** Returns a text such as "山城银行 尾号 6021" (bank and last four digits). Leaves out what is unknown. */
export function describeCard(bankName: unknown, number: unknown): string {
  const end = removeSpaces(number).slice(-4);
  return [readText(bankName), end && `尾号 ${end}`].filter(Boolean).join(' ');
}

/**
 * Returns the card number with only its last four digits visible. For some cards, the server sends only these digits.
 */
export const getMaskedCardNumber = ({ cardNo, cardNumber }: Pick<BankCard, 'cardNo' | 'cardNumber'>): string =>
  maskCard(cardNo) || HIDDEN_DIGITS + removeSpaces(cardNumber);
