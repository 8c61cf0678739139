import { readBlocks, type Block } from './readBlocks';

/** What people read of a text that came as HTML, for searching in it. */
export const wordsOf = (html: unknown): string => (typeof html === 'string' ? wordsIn(readBlocks(html)) : '');

/** Whether there is anything to read or to see: editors leave empty lines where all has been taken out again. */
export const hasContent = (html: unknown): boolean => typeof html === 'string' && showsAnything(readBlocks(html));

const showsAnything = (blocks: Block[]): boolean =>
  blocks.some((block) => ['words', 'picture'].includes(block.kind) || within(block).some(showsAnything));

const wordsIn = (blocks: Block[]): string => blocks.map(wordsInOne).join('\n').trim();

const wordsInOne = (block: Block): string =>
  block.kind === 'words' ? block.spans.map(({ text }) => text).join('') : within(block).map(wordsIn).join('\n');

/** The items of a list, what is quoted, or the cells of a table. */
function within(block: Block): Block[][] {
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
