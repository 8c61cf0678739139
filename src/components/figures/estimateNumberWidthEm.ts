/** Estimates the width of a text in the number font, as a multiple of the font size. */
export const estimateNumberWidthEm = (text: string): number =>
  [...text].reduce(
    (sum, character) => sum + (/\d/.test(character) ? 0.55 : /\p{Script=Han}/u.test(character) ? 1 : 0.31),
    0,
  );
