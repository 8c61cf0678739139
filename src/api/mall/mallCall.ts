import { create, isAxiosError, type AxiosInstance } from 'axios';

import { MALL_API_HOST } from '../../config/settings';
import { secureStorage } from '../../platform/secureStorage';
import { apiService } from '../ApiService';
import { NO_ANSWER_MESSAGE, type ApiResult, type PagedList } from '../core/ApiResult';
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

/** Sends no token and never touches the session. */
const visitor = create();

/** Says who asks, but its replies never touch the session, either. */
const owner = create();
owner.interceptors.request.use(async (config) => {
  const token = await secureStorage.getItem(TOKEN_KEY);
  if (token) config.headers.set('Authorization', `Bearer ${token}`);
  return config;
});

/** A call in the name of the signed-in merchant. */
export const callAsMerchant = <T = unknown>(path: string, options: MallOptions<T>) =>
  call(apiService.httpClient, path, options);

/** A call for what belongs to the user, on a host that doesn't decide about the session. */
export const callAsOwner = <T = unknown>(path: string, options: MallOptions<T>) => call(owner, path, options);

/** A call that anybody may make. */
export const callAsVisitor = <T = unknown>(path: string, options: MallOptions<T>) => call(visitor, path, options);

export const emptyPage = <T>(): PagedList<T> => ({ list: [], total: 0, page: 1, pageSize: 20 });

async function call<T>(
  client: AxiosInstance,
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
    const url = MALL_API_HOST + path;
    const { data } = await client.request<ApiResult<T> | null | ''>({ timeout: TIMEOUT_MS, ...options, url });
    return data || failure(empty);
  } catch (error) {
    return failure(reasonOf(error, hideReason) || failed);
  }
}

function reasonOf(error: unknown, hideReason: boolean): string | undefined {
  // The merchant's client has turned its errors into result records already.
  if (!isAxiosError<Partial<ApiResult> | undefined>(error)) return (error as Partial<ApiResult>).message;
  if (!error.response) return NO_ANSWER_MESSAGE;
  return hideReason ? undefined : error.response.data?.message;
}
