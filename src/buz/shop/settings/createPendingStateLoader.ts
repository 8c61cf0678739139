import { defaultIfNotFound, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag, type Flag } from '../../../api/core/fields';

/**
 * Creates the function that finds out whether an application has reached the server. The server accepts only one
 * application at a time. It shows whether an application is pending, but not what it contains.
 *
 * So the function returns "pending", not `true`: `sendExactlyOnce` would always count `true` as done. If another
 * application was already pending before, the result doesn't change, and the outcome stays unknown.
 */
export const createPendingStateLoader = (ask: () => Promise<ApiResult<{ hasPending: Flag }>>) => async () => {
  const { data, ...response } = defaultIfNotFound(await ask(), { hasPending: false });
  return { ...response, data: readFlag(data?.hasPending) && 'pending' };
};
