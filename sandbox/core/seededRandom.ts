/** Returns a number between 0 and 1 that looks random, but is always the same for the same `seed`. */
export function seededRandom(...seed: (string | number)[]): number {
  let hash = 2166136261;
  for (const character of seed.join('|')) hash = Math.imul(hash ^ character.codePointAt(0)!, 16777619);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507);
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32;
}

/** Returns one of `choices`, always the same one for the same `seed`. */
export const seededPick = <T>(choices: readonly T[], ...seed: (string | number)[]): T =>
  choices[Math.floor(seededRandom(...seed) * choices.length)]!;
