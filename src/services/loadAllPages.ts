import { isExistenceUnknown, type ApiResult, type Rows } from '../api/core/ApiResult';
import { readNumber, readRows, type Numeric, type PageOptions } from '../api/core/fields';

type LoadPage<Row extends object> = (page: PageOptions) => Promise<ApiResult<Rows<Row>>>;

interface Options<Row> {
  maxPages: number;
  /** Set this to stop after the first page if the server sends no total. */
  stopsWithoutTotal?: boolean;
  pageSize?: number;
  /** Return true to stop loading before the last page. */
  isEnough?: (rows: Row[]) => boolean;
}

export interface AllPages<Row> {
  rows: Row[];
  /** The failed response, if some pages are missing. */
  failure?: ApiResult;
}

/** How many pages are requested at the same time. */
export const MAX_PARALLEL_PAGES = 5;

/**
 * Returns whether an empty page is an error, because the server has counted more rows than have arrived.
 *
 * The total may include rows that the server never lists. If the empty page repeats the total, only a difference of a
 * whole page or more is an error, and only after a full page.
 */
export function isPageMissing(
  page: { list?: object[] | null; total?: Numeric | null } | null | undefined,
  { received, expectedTotal, pageSize }: { received: number; expectedTotal: number | null; pageSize: number },
): boolean {
  if (received === 0 || readRows(page?.list).length > 0) return false;
  const newTotal = readNumber(page?.total);
  if (newTotal === null) return expectedTotal !== null && expectedTotal > received;
  return received % pageSize === 0 && newTotal - received >= pageSize;
}

/**
 * Loads the pages of a list until all rows have arrived. If a page fails, returns the rows so far and the failed
 * response. After a page with fewer rows than requested, an empty or missing page only means that the list has ended.
 */
export async function loadAllPages<Row extends object>(
  loadPage: LoadPage<Row>,
  { maxPages, stopsWithoutTotal = false, pageSize = 50, isEnough }: Options<Row>,
): Promise<AllPages<Row>> {
  const rows: Row[] = [];
  let expectedTotal: number | null = null;
  /** The latest page, if it had fewer rows than requested. */
  let shortPage: object[] | undefined;
  for (let page = 1; page <= maxPages;) {
    const expectedPageCount = Math.ceil((expectedTotal ?? 0) / pageSize);
    const last = Math.min(maxPages, page + MAX_PARALLEL_PAGES - 1, Math.max(page, expectedPageCount));
    const pages = Array.from({ length: last - page + 1 }, (_, index) => page + index);
    for (const response of await Promise.all(pages.map((each) => loadPage({ page: each, page_size: pageSize })))) {
      // An empty page that repeats the total is no error: the server has counted rows that it doesn't list.
      const repeatsTotal = readNumber(response.data?.total) !== null;
      const isMissing =
        !repeatsTotal && isPageMissing(response.data, { received: rows.length, expectedTotal, pageSize });
      const list = response.data?.list;
      const isFailure = !response.success || isMissing || !Array.isArray(list);
      // If nothing new follows a short page, the total was too high, and the short page was the last one.
      if (
        shortPage &&
        !isExistenceUnknown(response) &&
        (isFailure || JSON.stringify(list) === JSON.stringify(shortPage))
      )
        return { rows };
      if (isFailure) return { rows, failure: { ...response, success: false } };
      rows.push(...readRows(list));
      expectedTotal = readNumber(response.data?.total);
      const total = expectedTotal ?? 0;
      // The server may send fewer rows per page than requested. A short page isn't the last one then.
      shortPage = list.length < pageSize ? list : undefined;
      const isLast = list.length === 0 || (rows.length >= total && (total > 0 || stopsWithoutTotal || shortPage));
      if (isLast || isEnough?.(rows)) return { rows };
    }
    page = last + 1;
  }
  return { rows };
}
