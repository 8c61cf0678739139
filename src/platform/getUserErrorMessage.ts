/** Native modules put English text that ends with "Caused by:" in front of the real message. */
const NATIVE_ERROR_PREFIX = /^.*Caused by:/s;

/**
 * Matches two English words in a row. A message with Chinese characters may still be English, for example if it names a
 * Chinese file. A single word, such as "identityToken", is allowed.
 */
const ENGLISH_SENTENCE = /[a-z]{2,} [a-z]{2,}\b/;

/**
 * Returns the error's message if it is in Chinese, so that it can be shown to the user. Otherwise returns `fallback`.
 */
export function getUserErrorMessage(error: unknown, fallback: string): string {
  const message = error instanceof Error ? error.message.replace(NATIVE_ERROR_PREFIX, '').trim() : '';
  return /\p{Script=Han}/u.test(message) && !ENGLISH_SENTENCE.test(message) ? message : fallback;
}
