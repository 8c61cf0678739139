import type { ApiResult, Rows } from '../../api/core/ApiResult';
import type { PageOptions } from '../../api/core/fields';
import { parseToDate } from '../formats/displayDate';
import { loadAllPages } from '../loadAllPages';

const PAGE_SIZE = 20;
const MOST_PAGES = 50;

/** The newest first, also of a list that begins with the oldest: only that one is read to its end. */
export async function loadNewest<Row extends object>(
  read: (page: PageOptions) => Promise<ApiResult<Rows<Row>>>,
  timeOf: (row: Row) => unknown,
): Promise<ApiResult<Row[]>> {
  const at = (row?: Row) => Number((row && parseToDate(timeOf(row))) ?? 0);
  const isNewestFirst = (rows: Row[]) => at(rows[0]) >= at(rows.at(-1));
  const { rows, failure } = await loadAllPages(read, {
    mostPages: MOST_PAGES,
    pageSize: PAGE_SIZE,
    isEnough: isNewestFirst,
  });
  if (failure) return { ...failure, data: undefined };
  // Some times are told without their seconds.
  const inOrder = isNewestFirst(rows) ? rows : rows.toReversed();
  return { success: true, data: inOrder.toSorted((one, other) => at(other) - at(one)) };
}
