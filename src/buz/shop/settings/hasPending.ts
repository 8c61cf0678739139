import type { ApiResult } from '../../../api/core/ApiResult';

/** The trace of an application: the platform takes one at a time, and tells that it waits for its review. */
export const hasPending = (ask: () => Promise<ApiResult<{ hasPending: boolean }>>) => async () => {
  const { data, ...answer } = await ask();
  return { ...answer, data: data?.hasPending };
};
