import type { ApiResult, Rows } from '../api/core/ApiResult';
import { readNumber, readRows, type PageOptions } from '../api/core/fields';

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

/** For a list that people look through: an answer without one means that there is none. */
export const orNone =
  <Row extends object>(read: ReadPage<Row>): ReadPage<Row> =>
  async (page) => {
    const { data, ...answer } = await read(page);
    return { ...answer, data: { ...data, list: data?.list ?? [] } };
  };

/** So many pages are asked for together. */
export const PAGES_AT_ONCE = 5;

/** A list that has to be there whole. */
export async function loadAllPages<Row extends object>(
  read: ReadPage<Row>,
  { mostPages, needsTotal = false, pageSize = 50, isEnough }: Options<Row>,
): Promise<AllPages<Row>> {
  const rows: Row[] = [];
  let pagesTold = 1;
  for (let page = 1; page <= mostPages;) {
    const last = Math.min(mostPages, page + PAGES_AT_ONCE - 1, Math.max(page, pagesTold));
    const pages = Array.from({ length: last - page + 1 }, (_, index) => page + index);
    for (const answer of await Promise.all(pages.map((each) => read({ page: each, page_size: pageSize })))) {
      if (!answer.success || !Array.isArray(answer.data?.list)) return { rows, failure: { ...answer, success: false } };
      rows.push(...readRows(answer.data.list));
      const total = readNumber(answer.data.total) ?? 0;
      const isLast = answer.data.list.length < pageSize || (rows.length >= total && (total > 0 || needsTotal));
      if (isLast || isEnough?.(rows)) return { rows };
      pagesTold = Math.ceil(total / pageSize);
    }
    page = last + 1;
  }
  return { rows };
}
