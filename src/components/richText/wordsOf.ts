import { readBlocks, type Block } from './readBlocks';

/** What people read of a text that came as HTML: for searching in it, and for telling whether it says anything. */
export const wordsOf = (html: unknown): string => (typeof html === 'string' ? wordsIn(readBlocks(html)) : '');

const wordsIn = (blocks: Block[]): string => blocks.map(wordsInOne).join('\n').trim();

function wordsInOne(block: Block): string {
  switch (block.kind) {
    case 'words':
      return block.spans.map(({ text }) => text).join('');
    case 'list':
      return block.items.map(wordsIn).join('\n');
    case 'quote':
      return wordsIn(block.blocks);
    case 'table':
      return block.rows.flatMap((row) => row.map((cell) => wordsIn(cell.blocks))).join('\n');
    default:
      return '';
  }
}
