/**
 * Whether the user has typed one more character into a field that was already full. Cutting the text to its length would
 * then remove the last character, which the user may not notice. Pasted text replaces the old one, so it doesn't count.
 */
export const isTypedIntoFullField = (before: string, after: string, length: number): boolean =>
  before.length === length &&
  after.length === length + 1 &&
  [...after].some((_typed, index) => after.slice(0, index) + after.slice(index + 1) === before);
