import { parseDocument } from 'htmlparser2';

export interface HtmlElement {
  name: string;
  attributes: Record<string, string>;
  children: HtmlNode[];
}

export type HtmlNode = string | HtmlElement;

/** Parses HTML into plain objects. No script in it runs, and no image loads. */
export const parseHtml = (html: string): HtmlNode[] => parseDocument(html).children.flatMap(toHtmlNodes);

type ParsedNode = ReturnType<typeof parseDocument>['children'][number];

function toHtmlNodes(node: ParsedNode): HtmlNode[] {
  if (node.type === 'text') return [node.data];
  if (!('attribs' in node)) return [];
  return [{ name: node.name, attributes: node.attribs, children: node.children.flatMap(toHtmlNodes) }];
}
