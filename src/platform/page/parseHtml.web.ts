import type { HtmlNode } from './parseHtml';

/** The browser knows HTML by itself. */
export const parseHtml = (html: string): HtmlNode[] =>
  Array.from(new DOMParser().parseFromString(html, 'text/html').body.childNodes).flatMap(read);

function read(node: Node): HtmlNode[] {
  if (node instanceof Text) return [node.data];
  if (!(node instanceof Element)) return [];
  const attributes = Object.fromEntries(Array.from(node.attributes, ({ name, value }) => [name, value]));
  return [{ name: node.localName, attributes, children: Array.from(node.childNodes).flatMap(read) }];
}
