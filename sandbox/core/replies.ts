import type { PagedList } from '../../src/api/core/ApiResult';

/** What a handler answers when it is more than a JSON record with status 200. */
export class Reply {
  constructor(
    readonly status: number,
    readonly body: unknown,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** `extra` stands beside the data, at the top of the reply. */
export const ok = <T, Extra extends object = object>(data: T, extra?: Extra) => ({
  success: true,
  data,
  ...(extra as NoInfer<Extra>),
});

/** For what screens report in the server's own words. */
export const done = <T>(message: string, data?: T) => ok(data, { message });

/** A wrong password, a spent code: the platform answers 200 and says no. */
export const refuse = <T = undefined>(message: string, data?: T) => ({ success: false, message, data });

export const unauthorized = () => new Reply(401, refuse('登录已过期，请重新登录'));

export const notFound = (message: string) => new Reply(404, refuse(message));

export const text = (body: string | Buffer, type: string) => new Reply(200, body, { 'Content-Type': type });

/** One page of `rows`, by the query fields that an endpoint's clients send: `pageSize` or `page_size`. */
export function page<T>(rows: T[], query: Record<string, string>): PagedList<T> {
  const number = Number(query.page) || 1;
  const pageSize = Number(query.pageSize ?? query.page_size) || 20;
  const start = (number - 1) * pageSize;
  return { list: rows.slice(start, start + pageSize), total: rows.length, page: number, pageSize };
}

/** The same where a long list is kept in other records than it is sent in: only the page's own rows are written out. */
export function pageAs<T, Row>(rows: T[], query: Record<string, string>, as: (row: T) => Row): PagedList<Row> {
  const { list, ...rest } = page(rows, query);
  return { ...rest, list: list.map((row) => as(row)) };
}
