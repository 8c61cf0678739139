import type { ApiResult, Rows } from '../../api/core/ApiResult';
import type { PageOptions } from '../../api/core/fields';
import { parseToDate } from '../formats/displayDate';
import { loadAllPages } from '../loadAllPages';

const PAGE_SIZE = 20;
const MAX_PAGES = 50;

/**
 * Returns the newest rows first. Loads only the first page if the server already sorts the list that way, otherwise the
 * whole list.
 */
export async function loadNewestFirst<Row extends object>(
  loadPage: (page: PageOptions) => Promise<ApiResult<Rows<Row>>>,
  timeOf: (row: Row) => unknown,
): Promise<ApiResult<Row[]>> {
  const timeInMs = (row?: Row) => Number((row && parseToDate(timeOf(row))) ?? 0);
  const isNewestFirst = (rows: Row[]) => timeInMs(rows[0]) >= timeInMs(rows.at(-1));
  const { rows, failure } = await loadAllPages(loadPage, {
    maxPages: MAX_PAGES,
    pageSize: PAGE_SIZE,
    isEnough: isNewestFirst,
  });
  if (failure) return { ...failure, data: undefined };
  // Some times lack the seconds, and sorting doesn't change the order of rows with the same minute. So bring the rows
  // into the right order first.
  const newestFirst = isNewestFirst(rows) ? rows : rows.toReversed();
  return { success: true, data: newestFirst.toSorted((one, other) => timeInMs(other) - timeInMs(one)) };
}
