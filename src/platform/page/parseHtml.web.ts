/*
 * Lets the browser's own parser build a separate document, then copies its body recursively into
 * plain objects.
 */
import type { HtmlNode } from './parseHtml';

export const parseHtml = (html: string): HtmlNode[] =>
  Array.from(new DOMParser().parseFromString(html, 'text/html').body.childNodes).flatMap(toHtmlNodes);

function toHtmlNodes(node: Node): HtmlNode[] {
  if (node instanceof Text) return [node.data];
  // Comments are neither text nor elements, so they are dropped.
  if (!(node instanceof Element)) return [];
  const attributes = Object.fromEntries(Array.from(node.attributes, ({ name, value }) => [name, value]));
  return [{ name: node.localName, attributes, children: Array.from(node.childNodes).flatMap(toHtmlNodes) }];
}
