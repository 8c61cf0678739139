import { MALL_API_HOST } from '../../config/settings';
import { apiService } from '../ApiService';
import type { ApiResult, List, PagedList } from '../core/ApiResult';
import { failureOf } from '../core/failureOf';
import { fetchJson, type HttpRequest } from '../core/fetchJson';
import type { HttpClient } from '../core/http';
import { sendRequest, type FailureOptions, type RequestOptions } from '../core/request';

/**
 * Requests for lists must set `fallbackData`. A successful response without data then returns an empty list as well.
 */
type MallOptions<T> = Omit<RequestOptions, 'baseURL' | 'defaultData'> &
  FailureOptions<T> &
  ([T] extends [List] ? { fallbackData: T } : unknown);

const TIMEOUT_MS = 10_000;

/** Sends a request for the signed-in merchant. */
export const callAsMerchant = <T = unknown>(path: string, options: MallOptions<T>) =>
  callMall(apiService.httpClient, path, options);

/**
 * Sends a request for the signed-in user. Unlike with `callAsMerchant`, the response can't end or renew the session,
 * because this server isn't responsible for it.
 */
export const callAsUser = <T = unknown>(path: string, options: MallOptions<T>) =>
  callMall(
    (address, request) => apiService.httpClient(address, { ...request, ignoresSessionChanges: true }),
    path,
    options,
  );

/**
 * Sends a request without a session token, which also works if nobody is signed in. The response can't end or renew the
 * session.
 */
export const callAsVisitor = <T = unknown>(path: string, options: MallOptions<T>) =>
  callMall(fetchAsVisitor, path, options);

export const emptyPage = <T>(): PagedList<T> => ({ list: [], total: 0, page: 1, pageSize: 20 });

/** Throws the same kind of error as `apiService.httpClient`, so that `sendRequest` can handle it. */
async function fetchAsVisitor(address: string, request?: HttpRequest): Promise<unknown> {
  const response = await fetchJson(address, request).catch(() => undefined);
  if (response?.ok) return response.body;
  throw failureOf(response);
}

const callMall = <T>(
  client: HttpClient,
  path: string,
  { failureMessage, emptyMessage, hidesServerMessage, fallbackData, ...options }: MallOptions<T>,
): Promise<ApiResult<T>> => {
  const failureOptions = { failureMessage, emptyMessage, hidesServerMessage, fallbackData };
  // Leave out the total: if the server hasn't sent one, the number of rows is unknown, not 0.
  const emptyData = fallbackData && (Array.isArray(fallbackData) ? fallbackData : { list: [] });
  return sendRequest(
    client,
    MALL_API_HOST + path,
    { timeout: TIMEOUT_MS, defaultData: emptyData ?? undefined, ...options },
    failureOptions,
  ) as Promise<ApiResult<T>>;
};
