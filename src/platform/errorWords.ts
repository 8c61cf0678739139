/** The phone's own modules put what happened behind English sentences of their wrapping. */
const WRAPPING = /^.*Caused by:/s;

/** Why something failed, where the error tells it in people's language, else the place's own words. */
export function errorWords(error: unknown, otherwise: string): string {
  const words = error instanceof Error ? error.message.replace(WRAPPING, '').trim() : '';
  return /\p{Script=Han}/u.test(words) ? words : otherwise;
}
