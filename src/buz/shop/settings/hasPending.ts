import { defaultIfNotFound, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag, type Flag } from '../../../api/core/fields';

/**
 * The trace of an application: the platform takes one at a time, and tells that one waits for its review, but not what it
 * asks for. So it is a word, and no plain yes: where another one is open, too, it tells of neither.
 */
export const hasPending = (ask: () => Promise<ApiResult<{ hasPending: Flag }>>) => async () => {
  const { data, ...answer } = defaultIfNotFound(await ask(), { hasPending: false });
  return { ...answer, data: readFlag(data?.hasPending) && 'pending' };
};
