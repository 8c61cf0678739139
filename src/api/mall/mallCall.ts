import { MALL_API_HOST } from '../../config/settings';
import { apiService } from '../ApiService';
import type { ApiResult, List, PagedList } from '../core/ApiResult';
import { failureOf } from '../core/failureOf';
import { fetchJson, type HttpRequest } from '../core/fetchJson';
import type { HttpClient } from '../core/http';
import { sendRequest, type FailureOptions, type RequestOptions } from '../core/request';

/** What a failure leaves to draw where a list was asked for is also what a yes without data means. */
type MallOptions<T> = Omit<RequestOptions, 'baseURL' | 'defaultData'> &
  FailureOptions<T> &
  ([T] extends [List] ? { fallbackData: T } : unknown);

const TIMEOUT_MS = 10_000;

/** A call in the name of the signed-in merchant. */
export const callAsMerchant = <T = unknown>(path: string, options: MallOptions<T>) =>
  call(apiService.httpClient, path, options);

/** A call for what belongs to the user, on a host that doesn't decide about the session. */
export const callAsOwner = <T = unknown>(path: string, options: MallOptions<T>) =>
  call(
    (address, request) => apiService.httpClient(address, { ...request, ignoresSessionChanges: true }),
    path,
    options,
  );

/** A call that anybody may make. It sends no token and never touches the session. */
export const callAsVisitor = <T = unknown>(path: string, options: MallOptions<T>) => call(ask, path, options);

export const emptyPage = <T>(): PagedList<T> => ({ list: [], total: 0, page: 1, pageSize: 20 });

/** Rejects with a failure record, as the merchant's client does. */
async function ask(address: string, request?: HttpRequest): Promise<unknown> {
  const reply = await fetchJson(address, request).catch(() => undefined);
  if (reply?.ok) return reply.body;
  throw failureOf(reply);
}

const call = <T>(
  client: HttpClient,
  path: string,
  { failureMessage, emptyMessage, hidesServerMessage, fallbackData, ...options }: MallOptions<T>,
): Promise<ApiResult<T>> => {
  const wording = { failureMessage, emptyMessage, hidesServerMessage, fallbackData };
  // A page that tells no total hasn't counted anything.
  const none = fallbackData && (Array.isArray(fallbackData) ? fallbackData : { list: [] });
  return sendRequest(
    client,
    MALL_API_HOST + path,
    { timeout: TIMEOUT_MS, defaultData: none ?? undefined, ...options },
    wording,
  ) as Promise<ApiResult<T>>;
};
