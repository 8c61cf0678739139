import type { TerminalProduct } from '../../services/mall/terminalGoods';

export type GoodsFilter = 'all' | 'recommend' | 'new';

/** What people look for among the goods that have come. */
export function filterGoods(
  goods: TerminalProduct[],
  { filter, words }: { filter: GoodsFilter; words: string },
): TerminalProduct[] {
  const wanted = words.trim().toLowerCase();
  return goods.filter(
    ({ is_recommend, is_new, name, description = '' }) =>
      (filter === 'all' || (filter === 'recommend' ? is_recommend : is_new) === 1) &&
      [name, description].some((text) => text.toLowerCase().includes(wanted)),
  );
}
