import type { ApiResult, Rows } from '../api/core/ApiResult';
import { readNumber, readRows, type Numeric, type PageOptions } from '../api/core/fields';

type ReadPage<Row extends object> = (page: PageOptions) => Promise<ApiResult<Rows<Row>>>;

interface Options<Row> {
  mostPages: number;
  /** Without a total, a full page is taken for the only one. */
  needsTotal?: boolean;
  pageSize?: number;
  /** What has come does for now. */
  isEnough?: (rows: Row[]) => boolean;
}

export interface AllPages<Row> {
  rows: Row[];
  /** Why some are missing. */
  failure?: ApiResult;
}

/** So many pages are asked for together. */
export const PAGES_AT_ONCE = 5;

/**
 * Whether a later page without rows is none at all, since the platform has counted more than have come. It may count some
 * that it lists nowhere: where it tells their number along with the empty page, only a whole page of them is missed, and
 * none after a page that wasn't full.
 */
export function isPageMissing(
  page: { list?: object[] | null; total?: Numeric | null } | null | undefined,
  { received, counted, pageSize }: { received: number; counted: number | null; pageSize: number },
): boolean {
  if (received === 0 || readRows(page?.list).length > 0) return false;
  const told = readNumber(page?.total);
  if (told === null) return counted !== null && counted > received;
  return received % pageSize === 0 && told - received >= pageSize;
}

/** A list that has to be there whole. */
export async function loadAllPages<Row extends object>(
  read: ReadPage<Row>,
  { mostPages, needsTotal = false, pageSize = 50, isEnough }: Options<Row>,
): Promise<AllPages<Row>> {
  const rows: Row[] = [];
  let counted: number | null = null;
  for (let page = 1; page <= mostPages;) {
    const pagesTold = Math.ceil((counted ?? 0) / pageSize);
    const last = Math.min(mostPages, page + PAGES_AT_ONCE - 1, Math.max(page, pagesTold));
    const pages = Array.from({ length: last - page + 1 }, (_, index) => page + index);
    for (const answer of await Promise.all(pages.map((each) => read({ page: each, page_size: pageSize })))) {
      // One that is empty and tells the number again is the platform's own word: it has counted what it lists nowhere.
      const isTold = readNumber(answer.data?.total) !== null;
      const isMissing = !isTold && isPageMissing(answer.data, { received: rows.length, counted, pageSize });
      if (!answer.success || isMissing || !Array.isArray(answer.data?.list))
        return { rows, failure: { ...answer, success: false } };
      rows.push(...readRows(answer.data.list));
      counted = readNumber(answer.data.total);
      const total = counted ?? 0;
      const isLast = answer.data.list.length < pageSize || (rows.length >= total && (total > 0 || needsTotal));
      if (isLast || isEnough?.(rows)) return { rows };
    }
    page = last + 1;
  }
  return { rows };
}
