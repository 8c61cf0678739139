/** A number from 0 to 1 that looks drawn by lot but is always the same for the same words. */
export function share(...words: (string | number)[]): number {
  let hash = 2166136261;
  for (const character of words.join('|')) hash = Math.imul(hash ^ character.codePointAt(0)!, 16777619);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507);
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32;
}

/** One of `choices`, always the same for the same words. */
export const pick = <T>(choices: readonly T[], ...words: (string | number)[]): T =>
  choices[Math.floor(share(...words) * choices.length)]!;
