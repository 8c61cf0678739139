import { parseHtmlBlocks, type Block } from './parseHtmlBlocks';

/** Returns the visible text of HTML, so that it can be searched. */
export const htmlToText = (html: unknown): string => (typeof html === 'string' ? getText(parseHtmlBlocks(html)) : '');

/** Returns whether HTML contains any text or image. Editors leave empty elements behind when everything is deleted. */
export const hasHtmlContent = (html: unknown): boolean =>
  typeof html === 'string' && hasVisibleBlock(parseHtmlBlocks(html));

const hasVisibleBlock = (blocks: Block[]): boolean =>
  blocks.some((block) => ['words', 'picture'].includes(block.kind) || getNestedBlocks(block).some(hasVisibleBlock));

const getText = (blocks: Block[]): string => blocks.map(getBlockText).join('\n').trim();

const getBlockText = (block: Block): string =>
  block.kind === 'words'
    ? block.spans.map(({ text }) => text).join('')
    : getNestedBlocks(block).map(getText).join('\n');

/** Returns the blocks inside a list, a quote or a table, grouped by item or cell. */
function getNestedBlocks(block: Block): Block[][] {
  switch (block.kind) {
    case 'list':
      return block.items;
    case 'quote':
      return [block.blocks];
    case 'table':
      return block.rows.flatMap((row) => row.map(({ blocks }) => blocks));
    default:
      return [];
  }
}
