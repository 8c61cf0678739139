import { log } from '../../platform/log';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from './ApiResult';
import type { HttpRequest } from './fetchJson';
import type { HttpClient } from './http';
import { isRefusedPath } from './path';

export interface RequestOptions extends Omit<HttpRequest, 'token' | 'signal'> {
  /** Another host than the account host. */
  baseURL?: string;
}

/** The generic server call. `Extra` names what an endpoint puts beside `data`, at the top of its reply. */
export type Request = <T = unknown, Extra extends object = object>(
  path: string,
  options?: RequestOptions,
) => Promise<ApiResult<T> & Partial<Extra>>;

/** The same call on another host. */
export const onHost =
  (request: Request, baseURL: string): Request =>
  (path, options) =>
    request(path, { ...options, baseURL });

/** One call of `httpClient` whose every outcome is a result record. */
export async function send(httpClient: HttpClient, path: string, options: RequestOptions = {}): Promise<ApiResult> {
  if (isRefusedPath(path)) return failure('参数错误，请稍后重试');
  try {
    const body = await httpClient(path, options);
    // An empty page, or the words of a gateway: they don't tell what became of the call.
    if (typeof body !== 'object' || !body) return { ...failure(REQUEST_FAILED_MESSAGE), unanswered: true };
    return body as ApiResult;
  } catch (error) {
    if (isResult(error)) return error;
    log.warn('API request error:', error);
    return failure(error instanceof Error && error.message ? error.message : REQUEST_FAILED_MESSAGE);
  }
}

const failure = (message: string): ApiResult => ({ success: false, message });

const isResult = (value: unknown): value is ApiResult =>
  typeof value === 'object' && value !== null && 'success' in value;
