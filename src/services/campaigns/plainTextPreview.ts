const LONGEST = 72;

/** The beginning of an HTML text, in one paragraph without its tags. */
export function plainTextPreview(html: string): string {
  const text = html
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
  return text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : text;
}
