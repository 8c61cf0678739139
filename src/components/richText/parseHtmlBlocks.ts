import { readNumber } from '../../api/core/fields';
import { toWebUrl } from '../../platform/otherApps/links';
import { parseHtml, type HtmlElement, type HtmlNode } from '../../platform/page/parseHtml';
import { isHtml } from './isHtml';

interface InlineStyle {
  strong?: boolean;
  struck?: boolean;
  underlined?: boolean;
  code?: boolean;
  link?: string;
}

export interface Span extends InlineStyle {
  text: string;
}

export type TextRole = 'text' | 'paragraph' | 'heading1' | 'heading2' | 'heading3' | 'preformatted';

/** HTML from the server is converted to these blocks. */
export type Block =
  | { kind: 'words'; role: TextRole; spans: Span[] }
  | { kind: 'picture'; uri: string; label?: string; link?: string; size?: { width: number; height: number } }
  | { kind: 'list'; ordered: boolean; start?: number; items: Block[][] }
  | { kind: 'quote'; blocks: Block[] }
  | { kind: 'table'; rows: Cell[][] }
  | { kind: 'gap' };

export interface Cell {
  blocks: Block[];
  /** Whether the cell is the title of a column or row (`<th>`). */
  isHeader: boolean;
  /** Number of columns that the cell covers. */
  span: number;
}

const mapNames = <T>(names: string, value: T) => names.split(' ').map((name): [string, T] => [name, value]);

/** Elements that start a new line, with the text style of their content. */
const BLOCK_ROLES = new Map<string, TextRole>([
  ...mapNames('html body div section article header footer main center figure figcaption li', 'text' as const),
  ...mapNames('address aside details summary nav hgroup fieldset legend marquee', 'text' as const),
  ...mapNames('caption thead tbody tfoot tr td th dl dt dd', 'text' as const),
  ...mapNames('p', 'paragraph' as const),
  ...mapNames('pre', 'preformatted' as const),
  ...mapNames('h1', 'heading1' as const),
  ...mapNames('h2', 'heading2' as const),
  ...mapNames('h3 h4 h5 h6', 'heading3' as const),
]);

/** Elements within a line that change the style of their text. Unknown elements change nothing. */
const INLINE_STYLES = new Map<string, InlineStyle>([
  ...mapNames('s strike del', { struck: true }),
  ...mapNames('u ins', { underlined: true }),
  // Chinese characters are never italic, so show such text in bold.
  ...mapNames('b strong i em', { strong: true }),
  ...mapNames('code', { code: true }),
]);

/** Elements that are removed with all their content: they run code, load files, ask for input, or are never visible. */
const DROPPED_ELEMENTS = new Set(
  'title style xml script noscript iframe object audio video canvas svg math form button select textarea'.split(' '),
);

/** Converts plain text to HTML that keeps its line breaks. Employees may have written the text without HTML. */
const toHtml = (text: string) =>
  isHtml(text)
    ? text
    : text
        .replace(/^\s*\n/, '')
        .replaceAll('<', '&lt;')
        .replace(/\r?\n/g, '<br>');

/** Converts HTML from the server to blocks of text, images, lists and tables. Nothing in the HTML is ever run. */
export const parseHtmlBlocks = (html: string): Block[] => parseNodes(parseHtml(toHtml(html)));

function parseNodes(nodes: HtmlNode[]): Block[] {
  const reader = new BlockReader();
  reader.nodes(nodes, 'text', {});
  reader.endLine('text');
  return reader.blocks;
}

class BlockReader {
  readonly blocks: Block[] = [];
  private line: Span[] = [];

  nodes(nodes: HtmlNode[], role: TextRole, inlineStyle: InlineStyle): void {
    for (const node of nodes) {
      if (typeof node === 'string') this.addText(node, role, inlineStyle);
      else this.element(node, role, inlineStyle);
    }
  }

  private element(element: HtmlElement, role: TextRole, around: InlineStyle): void {
    const { name, attributes, children } = element;
    const { style = '' } = attributes;
    const inlineStyle = {
      ...around,
      ...(/text-decoration[^;]*line-through/i.test(style) && { struck: true }),
      ...(/text-decoration[^;]*underline/i.test(style) && { underlined: true }),
    };
    const ownRole = BLOCK_ROLES.get(name);
    const blocks = getOwnBlocks(element, inlineStyle.link);
    if (name === 'br') {
      this.line.push({ text: '\n' });
    } else if (ownRole) {
      this.endLine(role);
      this.nodes(children, ownRole, inlineStyle);
      this.endLine(ownRole);
    } else if (!blocks) {
      const link = name === 'a' ? getAllowedAddress(attributes.href, /^(https?|tel|mailto):/i) : inlineStyle.link;
      this.nodes(children, role, { ...inlineStyle, ...INLINE_STYLES.get(name), link });
    } else if (blocks.length > 0) {
      this.endLine(role);
      this.blocks.push(...blocks);
    }
  }

  private addText(source: string, role: TextRole, inlineStyle: InlineStyle): void {
    const text =
      role === 'preformatted'
        ? source.replace(/^\n/, this.line.length > 0 ? '\n' : '')
        : this.collapseWhitespace(source);
    if (text) this.line.push({ ...inlineStyle, text });
  }

  /** Replaces line breaks and repeated spaces in the HTML with a single space, as browsers do. */
  private collapseWhitespace(source: string): string {
    const before = this.line.at(-1)?.text ?? '\n';
    return source.replace(/[ \t\r\n\f]+/g, ' ').replace(/^ /, /[ \n]$/.test(before) ? '' : ' ');
  }

  endLine(role: TextRole): void {
    const spans = this.line;
    this.line = [];
    const last = spans.findLastIndex(trimEnd);
    const end = spans[last];
    if (end)
      this.blocks.push({ kind: 'words', role, spans: [...spans.slice(0, last), { ...end, text: trimEnd(end) }] });
    // A line that only has a line break or a non-breaking space is meant as empty space.
    else if (spans.length > 0) this.blocks.push({ kind: 'gap' });
  }
}

/**
 * Removes the spaces at the end of a text. Underlined non-breaking spaces stay: they are a blank to fill in, as in
 * contracts.
 */
const trimEnd = ({ text, underlined }: Span) => (underlined ? text.replace(/[ \n]+$/, '') : text.trimEnd());

/**
 * Returns the blocks for an element that interrupts the line, such as an image or a table. Returns an empty array for
 * an element to drop, and undefined for one that belongs to the line.
 */
function getOwnBlocks({ name, attributes, children }: HtmlElement, link?: string): Block[] | undefined {
  switch (name) {
    case 'img': {
      const uri = getAllowedAddress(attributes.src, /^(https?:|data:image\/)/i);
      const [width, height] = [getSideLength('width', attributes), getSideLength('height', attributes)];
      const size = width > 0 ? { width, height: height > 0 ? height : width / 2 } : undefined;
      return uri ? [{ kind: 'picture', uri, label: attributes.alt, link, size }] : [];
    }
    case 'blockquote':
      return [{ kind: 'quote', blocks: parseNodes(children) }];
    case 'ul':
    case 'ol': {
      const start = readNumber(attributes.start) ?? undefined;
      // Everything after an item belongs to that item: editors put line breaks, text and nested lists there.
      const parts: HtmlNode[][] = [[]];
      for (const node of children) {
        if (startsListItem(node)) parts.push([]);
        parts.at(-1)!.push(node);
      }
      const [before = [], ...items] = parts.map(parseNodes);
      if (before.length > 0 && items.length === 0) return before;
      return [...before, { kind: 'list', ordered: name === 'ol', start, items }];
    }
    case 'table':
      return parseTable(children);
    default:
      return DROPPED_ELEMENTS.has(name) ? [] : undefined;
  }
}

/** Returns whether a list item starts with this node. Some editors wrap items in another element, as in `<div><li>`. */
const startsListItem = (node: HtmlNode): boolean =>
  typeof node !== 'string' &&
  (node.name === 'li' || (!/^[ou]l$/.test(node.name) && node.children.some(startsListItem)));

/** Returns the width or height of an image in points, or NaN. A CSS style has priority over the attribute. */
const getSideLength = (side: 'width' | 'height', { style = '', [side]: attribute }: Record<string, string>) =>
  Number(new RegExp(`(?:^|[;\\s])${side}:\\s*([\\d.]+)px`, 'i').exec(style)?.[1] ?? attribute);

const getElements = (nodes: HtmlNode[]) => nodes.filter((node) => typeof node !== 'string');

function parseTable(children: HtmlNode[]): Block[] {
  const parts = getElements(children);
  const lines = parts.flatMap((part) =>
    ['thead', 'tbody', 'tfoot'].includes(part.name) ? getElements(part.children) : [part],
  );
  const rows: Cell[][] = [];
  /** For each column, how many more rows are covered by a cell further up (`rowspan`). */
  let coveredRows: number[] = [];
  for (const { children: cells } of lines.filter(({ name }) => name === 'tr')) {
    const row: Cell[] = [];
    const next: number[] = [];
    const skipCoveredCells = () => {
      while (coveredRows[next.length]) {
        row.push({ blocks: [], isHeader: false, span: 1 });
        next.push(coveredRows[next.length]! - 1);
      }
    };
    for (const cell of getElements(cells).filter(({ name }) => name === 'td' || name === 'th')) {
      skipCoveredCells();
      const span = parseSpan(cell.attributes.colspan);
      row.push({ blocks: parseNodes(cell.children), isHeader: cell.name === 'th', span });
      for (let column = 0; column < span; column += 1) next.push(parseSpan(cell.attributes.rowspan) - 1);
    }
    skipCoveredCells();
    coveredRows = next;
    if (row.length > 0) rows.push(row);
  }
  const caption = parts.filter(({ name }) => name === 'caption').flatMap((part) => parseNodes([part]));
  // A table with a single column is shown as normal text: editors use such tables to centre images.
  const hasOneColumn = rows.every((row) => row.length === 1);
  return [...caption, ...(hasOneColumn ? rows.flatMap((row) => row[0]!.blocks) : [{ kind: 'table' as const, rows }])];
}

/** Parses `colspan` or `rowspan`. The limit prevents a typing error from creating a million columns. */
const parseSpan = (written = '1') => Math.min(20, Math.max(1, Number.parseInt(written, 10) || 1));

/**
 * Returns the address of a link or image if its scheme is allowed, or else undefined. `//host/…` becomes https, and in
 * browsers a path is completed with the host of the page.
 */
function getAllowedAddress(value = '', allowed: RegExp): string | undefined {
  const full = value.trim().replace(/^\/\//, 'https://');
  return allowed.test(full) ? full : toWebUrl(full);
}
