import type { ApiResult, Rows } from '../api/core/ApiResult';
import { readNumber, readRows, type PageOptions } from '../api/core/fields';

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

/** A list that has to be there whole, one page after the other. */
export async function loadAllPages<Row extends object>(
  read: (page: PageOptions) => Promise<ApiResult<Rows<Row>>>,
  { mostPages, needsTotal = false, pageSize = 50, isEnough = () => false }: Options<Row>,
): Promise<AllPages<Row>> {
  const rows: Row[] = [];
  for (let page = 1; page <= mostPages; page += 1) {
    const answer = await read({ page, page_size: pageSize });
    if (!answer.success || !Array.isArray(answer.data?.list)) return { rows, failure: { ...answer, success: false } };
    rows.push(...readRows(answer.data.list));
    const total = readNumber(answer.data.total) ?? 0;
    const isLast = answer.data.list.length < pageSize || (rows.length >= total && (total > 0 || needsTotal));
    if (isLast || isEnough(rows)) break;
  }
  return { rows };
}
