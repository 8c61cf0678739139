import { isHtml } from '../../../components/richText/isHtml';

const ESCAPES: [string, string][] = [
  ['&', '&amp;'],
  ['<', '&lt;'],
  ['>', '&gt;'],
  ['"', '&quot;'],
];

const escapeHtmlPlain = (text: string) =>
  ESCAPES.reduce((escaped, [sign, name]) => escaped.replaceAll(sign, name), text);

/**
 * Converts the agreement to HTML. The server may also send plain text, which keeps its line breaks.
 *
 * `RichText` accepts plain text, too, but would change it: `&copy=2` in a web address becomes `©=2`. A contract must
 * show exactly what the user signs.
 */
export function agreementHtmlForRender(content: unknown): string {
  const text = typeof content === 'string' ? content : '';
  if (!text.trim()) return '<p></p>';
  if (isHtml(text)) return text;
  return `<p>${escapeHtmlPlain(text).replaceAll('\r\n', '\n').replaceAll('\n', '<br/>')}</p>`;
}
