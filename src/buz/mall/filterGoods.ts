/*
 * Narrows the goods to those that pass both the chosen filter and the search text, keeping their
 * order.
 */
import type { TerminalProduct } from '../../services/mall/terminalGoods';

export type GoodsFilter = 'all' | 'recommend' | 'new';

export function filterGoods(
  goods: TerminalProduct[],
  { filter, searchText }: { filter: GoodsFilter; searchText: string },
): TerminalProduct[] {
  // A blank search becomes an empty string, which every name contains, so nothing is filtered out.
  const wanted = searchText.trim().toLowerCase();
  return goods.filter(
    ({ is_recommend, is_new, name, description = '' }) =>
      (filter === 'all' || (filter === 'recommend' ? is_recommend : is_new) === 1) &&
      [name, description].some((text) => text.toLowerCase().includes(wanted)),
  );
}
