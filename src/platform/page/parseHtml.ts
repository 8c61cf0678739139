import { parseDocument } from 'htmlparser2';

export interface HtmlElement {
  name: string;
  attributes: Record<string, string>;
  children: HtmlNode[];
}

export type HtmlNode = string | HtmlElement;

/** What an HTML text consists of. Nothing in it runs or loads. */
export const parseHtml = (html: string): HtmlNode[] => parseDocument(html).children.flatMap(read);

type ParsedNode = ReturnType<typeof parseDocument>['children'][number];

function read(node: ParsedNode): HtmlNode[] {
  if (node.type === 'text') return [node.data];
  if (!('attribs' in node)) return [];
  return [{ name: node.name, attributes: node.attribs, children: node.children.flatMap(read) }];
}
