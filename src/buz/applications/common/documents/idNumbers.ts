const ID_NUMBER_LENGTH = 18;

/** Converts full-width digits such as １２３, which some Chinese keyboards type. Also removes spaces. */
const normalizeCharacters = (text: string) => text.normalize('NFKC').replace(/\s/g, '').toUpperCase();

/** Matches an ID number within pasted text, which may also contain a phone number. */
const COMPLETE_ID_NUMBER = /(?<!\d)\d{17}[\dX](?![\dX])/i;

/** Removes everything that can't be part of an ID number: only digits remain, and an X as the last character. */
export function sanitizeMainlandIdCardKeyboardInput(text: string): string {
  const [complete] = COMPLETE_ID_NUMBER.exec(text.normalize('NFKC')) ?? [text];
  let number = '';
  for (const character of normalizeCharacters(complete)) {
    if (number.length === ID_NUMBER_LENGTH) break;
    if (/\d/.test(character) || (character === 'X' && number.length === ID_NUMBER_LENGTH - 1)) number += character;
  }
  return number;
}

/**
 * Cleans up an ID number while the user edits it. If the user deletes a digit in the middle to correct it, the X at the
 * end stays.
 */
export function sanitizeEditedIdNumber(previousText: string, text: string): string {
  const number = sanitizeMainlandIdCardKeyboardInput(text);
  const keepsX = [previousText, text].every((each) => normalizeCharacters(each).endsWith('X'));
  return keepsX && number.length < ID_NUMBER_LENGTH ? `${number}X` : number;
}

/** Accepts 18 characters, of which the last may be an X, or the 15 digits of old ID cards. */
export const isValidChineseIdCardNumberForApply = (text: string): boolean =>
  /^[1-9](\d{16}[\dX]|\d{14})$/.test(normalizeCharacters(text));

/**
 * Prepares a name for a comparison. Removes spaces, and the dot in names such as 买买提·艾力, because users type different
 * dots.
 */
export const normalizeNameForCompare = (name = ''): string => name.replace(/[\s·•‧∙・･．.]/g, '');

/**
 * Makes different spellings of an ID number equal: removes spaces, and converts full-width digits and a lowercase x.
 */
export const normalizeIdCardForCompare = (idCard = ''): string => normalizeCharacters(idCard);
