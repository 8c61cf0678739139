import { MALL_API_HOST } from '../../config/settings';
import { secureStorage } from '../../platform/storage/secureStorage';
import { apiService } from '../ApiService';
import { NO_ANSWER_MESSAGE, type ApiResult, type PagedList } from '../core/ApiResult';
import { fetchJson, type HttpRequest } from '../core/fetchJson';
import type { HttpClient } from '../core/http';
import { isRefusedPath } from '../core/path';
import type { RequestOptions } from '../core/request';
import { TOKEN_KEY } from '../core/sessionKeys';

interface MallOptions<T> extends Omit<RequestOptions, 'baseURL'> {
  /** What the user reads when there is no reason to show. */
  failed: string;
  /** The same for an empty reply. */
  empty?: string;
  /** The mall's reasons are not for users here. */
  hideReason?: boolean;
  /** Stands in `data` of a failure, so that a screen can draw it without asking. */
  otherwise?: T;
}

const TIMEOUT_MS = 10_000;

/** A call in the name of the signed-in merchant. */
export const callAsMerchant = <T = unknown>(path: string, options: MallOptions<T>) =>
  call(apiService.httpClient, path, options);

/** A call for what belongs to the user, on a host that doesn't decide about the session. */
export const callAsOwner = <T = unknown>(path: string, options: MallOptions<T>) =>
  call(
    async (address, request) => send(address, { ...request, token: await secureStorage.getItem(TOKEN_KEY) }),
    path,
    options,
  );

/** A call that anybody may make. It sends no token and never touches the session. */
export const callAsVisitor = <T = unknown>(path: string, options: MallOptions<T>) => call(send, path, options);

export const emptyPage = <T>(): PagedList<T> => ({ list: [], total: 0, page: 1, pageSize: 20 });

/** Rejects with a failure record, as the merchant's client does. */
async function send(address: string, request?: HttpRequest): Promise<unknown> {
  const reply = await fetchJson(address, request).catch(() => undefined);
  if (reply?.ok) return reply.body;
  const reason = reply ? (reply.body as Partial<ApiResult> | null)?.message : NO_ANSWER_MESSAGE;
  return Promise.reject({ message: reason, unanswered: !reply });
}

async function call<T>(
  client: HttpClient,
  path: string,
  { failed, empty = failed, hideReason = false, otherwise, ...options }: MallOptions<T>,
): Promise<ApiResult<T>> {
  const failure = (message: string): ApiResult<T> => ({
    success: false,
    message,
    ...(otherwise !== undefined && { data: otherwise }),
  });
  if (isRefusedPath(path)) return failure(failed);
  try {
    const body = await client(MALL_API_HOST + path, { timeout: TIMEOUT_MS, ...options });
    return (body as ApiResult<T> | null | '') || failure(empty);
  } catch (error) {
    const { message, unanswered } = error as Partial<ApiResult>;
    return failure((!hideReason || unanswered) && message ? message : failed);
  }
}
