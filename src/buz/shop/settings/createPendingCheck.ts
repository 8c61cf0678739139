import { defaultIfNotFound, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag, type Flag } from '../../../api/core/fields';

/**
 * Creates the `loadServerState` of an application. The server accepts one application at a time, and only shows that
 * one is pending, not what it contains.
 *
 * So the result is "pending" and not `true`, which would always count as done. If another application was pending
 * before, the result doesn't change, and the outcome stays unknown.
 */
export const createPendingCheck = (ask: () => Promise<ApiResult<{ hasPending: Flag }>>) => async () => {
  const { data, ...answer } = defaultIfNotFound(await ask(), { hasPending: false });
  return { ...answer, data: readFlag(data?.hasPending) && 'pending' };
};
