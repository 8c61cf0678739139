/** The phone's own modules put what happened behind English sentences of their wrapping. */
const WRAPPING = /^.*Caused by:/s;

/** Files may have a Chinese name, which an English sentence then holds. The name of a field, such as "identityToken", is no word. */
const ENGLISH = /[a-z]{2,} [a-z]{2,}\b/;

/** Why something failed, where the error tells it in people's language, else the place's own words. */
export function errorMessageOf(error: unknown, otherwise: string): string {
  const words = error instanceof Error ? error.message.replace(WRAPPING, '').trim() : '';
  return /\p{Script=Han}/u.test(words) && !ENGLISH.test(words) ? words : otherwise;
}
