import type { PagedList } from '../../src/api/core/ApiResult';

/**
 * A reply with its own status, headers or content type. Handlers that return plain data send it as JSON with status
 * 200.
 */
export class Reply {
  constructor(
    readonly status: number,
    readonly body: unknown,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** Returns a successful result. The fields of `extra` stand next to `data`. */
export const ok = <T, Extra extends object = object>(data: T, extra?: Extra) => ({
  success: true,
  data,
  ...(extra as NoInfer<Extra>),
});

/** Returns a successful result with a message that the app shows to the user. */
export const okWithMessage = <T>(message: string, data?: T) => ok(data, { message });

/** Returns a failed result, such as for a wrong password. Its HTTP status is usually 200. */
export const refuse = <T = undefined>(message: string, data?: T) => ({ success: false, message, data });

export const unauthorized = () => new Reply(401, refuse('登录已过期，请重新登录'));

export const notFound = (message: string) => new Reply(404, refuse(message));

export const textReply = (body: string | Buffer, type: string) => new Reply(200, body, { 'Content-Type': type });

/** Returns one page of `rows`. Clients send the size of a page as `pageSize` or `page_size`. */
export function paginate<T>(rows: T[], query: Record<string, string>): PagedList<T> {
  const number = Number(query.page) || 1;
  const pageSize = Number(query.pageSize ?? query.page_size) || 20;
  const start = (number - 1) * pageSize;
  return { list: rows.slice(start, start + pageSize), total: rows.length, page: number, pageSize };
}

/** Returns one page of a long list, and only converts the rows of this page. */
export function paginateAs<T, Row>(rows: T[], query: Record<string, string>, toRow: (row: T) => Row): PagedList<Row> {
  const { list, ...rest } = paginate(rows, query);
  return { ...rest, list: list.map((row) => toRow(row)) };
}
