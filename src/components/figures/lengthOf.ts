/**
 * Of what stands in the figures' face, in sizes of it: a digit takes more than half of one, what stands between digits a
 * third, and a Chinese letter a whole one.
 */
export const lengthOf = (written: string): number =>
  [...written].reduce((sum, sign) => sum + (/\d/.test(sign) ? 0.55 : /\p{Script=Han}/u.test(sign) ? 1 : 0.31), 0);
