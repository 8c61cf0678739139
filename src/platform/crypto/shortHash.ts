/** Returns a short hash that doesn't reveal the text. */
export function shortHash(text: string): string {
  let hash = 0;
  for (let index = 0; index < text.length; index += 1) hash = (hash << 5) - hash + text.charCodeAt(index);
  return Math.abs(hash).toString(36) + text.length;
}
