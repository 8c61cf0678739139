import { readNumber } from '../../api/core/fields';
import { webAddress } from '../../platform/otherApps/links';
import { parseHtml, type HtmlElement, type HtmlNode } from '../../platform/page/parseHtml';
import { isHtml } from './isHtml';

interface Look {
  strong?: boolean;
  struck?: boolean;
  underlined?: boolean;
  code?: boolean;
  link?: string;
}

export interface Span extends Look {
  text: string;
}

export type Role = 'text' | 'paragraph' | 'heading1' | 'heading2' | 'heading3' | 'preformatted';

/** All that a server's HTML can become on the screen. */
export type Block =
  | { kind: 'words'; role: Role; spans: Span[] }
  | { kind: 'picture'; uri: string; label?: string; link?: string; size?: { width: number; height: number } }
  | { kind: 'list'; ordered: boolean; start?: number; items: Block[][] }
  | { kind: 'quote'; blocks: Block[] }
  | { kind: 'table'; rows: Cell[][] }
  | { kind: 'gap' };

export interface Cell {
  blocks: Block[];
  /** Names its column or row. */
  head: boolean;
  /** How many columns it takes. */
  span: number;
}

const named = <T>(names: string, value: T) => names.split(' ').map((name): [string, T] => [name, value]);

/** Elements that stand on lines of their own. */
const ROLES = new Map<string, Role>([
  ...named('html body div section article header footer main center figure figcaption li', 'text' as const),
  ...named('address aside details summary nav hgroup fieldset legend marquee', 'text' as const),
  ...named('caption thead tbody tfoot tr td th dl dt dd', 'text' as const),
  ...named('p', 'paragraph' as const),
  ...named('pre', 'preformatted' as const),
  ...named('h1', 'heading1' as const),
  ...named('h2', 'heading2' as const),
  ...named('h3 h4 h5 h6', 'heading3' as const),
]);

/** What elements within a line change about its words. Any that isn't named in this file changes nothing. */
const LOOKS = new Map<string, Look>([
  ...named('s strike del', { struck: true }),
  ...named('u ins', { underlined: true }),
  // Chinese signs are never slanted.
  ...named('b strong i em', { strong: true }),
  ...named('code', { code: true }),
]);

/** Elements that run, load or ask, or are never read: they are dropped with all that they hold. */
const DROPPED = new Set(
  'title style xml script noscript iframe object audio video canvas svg math form button select textarea'.split(' '),
);

/** Staff may have written plain text, whose lines stay lines. */
const asHtml = (text: string) =>
  isHtml(text)
    ? text
    : text
        .replace(/^\s*\n/, '')
        .replaceAll('<', '&lt;')
        .replace(/\r?\n/g, '<br>');

/** Nothing of it runs: it only becomes words and pictures. */
export const readBlocks = (html: string): Block[] => read(parseHtml(asHtml(html)));

function read(nodes: HtmlNode[]): Block[] {
  const reader = new Reader();
  reader.nodes(nodes, 'text', {});
  reader.endLine('text');
  return reader.blocks;
}

class Reader {
  readonly blocks: Block[] = [];
  private line: Span[] = [];

  nodes(nodes: HtmlNode[], role: Role, look: Look): void {
    for (const node of nodes) {
      if (typeof node === 'string') this.say(node, role, look);
      else this.element(node, role, look);
    }
  }

  private element(element: HtmlElement, role: Role, around: Look): void {
    const { name, attributes, children } = element;
    const { style = '' } = attributes;
    const look = {
      ...around,
      ...(/text-decoration[^;]*line-through/i.test(style) && { struck: true }),
      ...(/text-decoration[^;]*underline/i.test(style) && { underlined: true }),
    };
    const ownRole = ROLES.get(name);
    const blocks = blocksOf(element, look.link);
    if (name === 'br') {
      this.line.push({ text: '\n' });
    } else if (ownRole) {
      this.endLine(role);
      this.nodes(children, ownRole, look);
      this.endLine(ownRole);
    } else if (!blocks) {
      const link = name === 'a' ? address(attributes.href, /^(https?|tel|mailto):/i) : look.link;
      this.nodes(children, role, { ...look, ...LOOKS.get(name), link });
    } else if (blocks.length > 0) {
      this.endLine(role);
      this.blocks.push(...blocks);
    }
  }

  private say(source: string, role: Role, look: Look): void {
    const text =
      role === 'preformatted' ? source.replace(/^\n/, this.line.length > 0 ? '\n' : '') : this.flowing(source);
    if (text) this.line.push({ ...look, text });
  }

  /** Blanks and line ends of the source are one blank at most, as in any browser. */
  private flowing(source: string): string {
    const before = this.line.at(-1)?.text ?? '\n';
    return source.replace(/[ \t\r\n\f]+/g, ' ').replace(/^ /, /[ \n]$/.test(before) ? '' : ' ');
  }

  endLine(role: Role): void {
    const spans = this.line;
    this.line = [];
    const last = spans.findLastIndex(withoutEnd);
    const end = spans[last];
    if (end)
      this.blocks.push({ kind: 'words', role, spans: [...spans.slice(0, last), { ...end, text: withoutEnd(end) }] });
    // A line that holds nothing but a break or a hard blank is there to make room.
    else if (spans.length > 0) this.blocks.push({ kind: 'gap' });
  }
}

/** Without the blanks at its end; hard ones that are underlined are there to be filled in. */
const withoutEnd = ({ text, underlined }: Span) => (underlined ? text.replace(/[ \n]+$/, '') : text.trimEnd());

/** What stands apart from the line around it; nothing of it for elements that belong to the line. */
function blocksOf({ name, attributes, children }: HtmlElement, link?: string): Block[] | undefined {
  switch (name) {
    case 'img': {
      const uri = address(attributes.src, /^(https?:|data:image\/)/i);
      const [width, height] = [lengthOf('width', attributes), lengthOf('height', attributes)];
      const size = width > 0 ? { width, height: height > 0 ? height : width / 2 } : undefined;
      return uri ? [{ kind: 'picture', uri, label: attributes.alt, link, size }] : [];
    }
    case 'blockquote':
      return [{ kind: 'quote', blocks: read(children) }];
    case 'ul':
    case 'ol': {
      const start = readNumber(attributes.start) ?? undefined;
      // Whatever stands behind an item belongs to it: editors put breaks there, words, and its own list.
      const parts: HtmlNode[][] = [[]];
      for (const node of children) {
        if (beginsItem(node)) parts.push([]);
        parts.at(-1)!.push(node);
      }
      const [before = [], ...items] = parts.map(read);
      if (before.length > 0 && items.length === 0) return before;
      return [...before, { kind: 'list', ordered: name === 'ol', start, items }];
    }
    case 'table':
      return tableOf(children);
    default:
      return DROPPED.has(name) ? [] : undefined;
  }
}

/** Some authors wrap it once more, as in `<div><li>`. */
const beginsItem = (node: HtmlNode): boolean =>
  typeof node !== 'string' && (node.name === 'li' || (!/^[ou]l$/.test(node.name) && node.children.some(beginsItem)));

/** In points: a style counts before the attribute. */
const lengthOf = (side: 'width' | 'height', { style = '', [side]: told }: Record<string, string>) =>
  Number(new RegExp(`(?:^|[;\\s])${side}:\\s*([\\d.]+)px`, 'i').exec(style)?.[1] ?? told);

const elementsIn = (nodes: HtmlNode[]) => nodes.filter((node) => typeof node !== 'string');

function tableOf(children: HtmlNode[]): Block[] {
  const parts = elementsIn(children);
  const lines = parts.flatMap((part) =>
    ['thead', 'tbody', 'tfoot'].includes(part.name) ? elementsIn(part.children) : [part],
  );
  const rows: Cell[][] = [];
  /** How many more rows the cells from above reach down, column by column. */
  let held: number[] = [];
  for (const { children: cells } of lines.filter(({ name }) => name === 'tr')) {
    const row: Cell[] = [];
    const next: number[] = [];
    const skipHeld = () => {
      while (held[next.length]) {
        row.push({ blocks: [], head: false, span: 1 });
        next.push(held[next.length]! - 1);
      }
    };
    for (const cell of elementsIn(cells).filter(({ name }) => name === 'td' || name === 'th')) {
      skipHeld();
      const span = countIn(cell.attributes.colspan);
      row.push({ blocks: read(cell.children), head: cell.name === 'th', span });
      for (let column = 0; column < span; column += 1) next.push(countIn(cell.attributes.rowspan) - 1);
    }
    skipHeld();
    held = next;
    if (row.length > 0) rows.push(row);
  }
  const caption = parts.filter(({ name }) => name === 'caption').flatMap((part) => read([part]));
  // A single column is no table: editors put pictures into such ones to centre them.
  const words = rows.every((row) => row.length === 1);
  return [...caption, ...(words ? rows.flatMap((row) => row[0]!.blocks) : [{ kind: 'table' as const, rows }])];
}

/** How far a cell reaches; a slip of the pen makes no table of a million columns. */
const countIn = (written = '1') => Math.min(20, Math.max(1, Number.parseInt(written, 10) || 1));

/**
 * An address of one of the allowed kinds. One without a scheme ("//host/…") is taken over https; a browser knows the
 * host of a path, too.
 */
function address(value = '', allowed: RegExp): string | undefined {
  const full = value.trim().replace(/^\/\//, 'https://');
  return allowed.test(full) ? full : webAddress(full);
}
