/*
 * Combines two requests into one status: whether the referrer can be changed, and whether there
 * are records of changes. Until data arrives, both answers are false. After a successful change,
 * `onRebound` sets the new status locally without asking the server again.
 */
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readFlag, readNumber } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { currentUserUuid } from '../../../services/session/userUuid';
import { useAppSelector } from '../../../store/useAppSelector';

interface RebindMeta {
  /** The user may still move to another talent. */
  canRebind: boolean;
  hasRecords: boolean;
}

/** Whether the referrer can be changed, or was. */
export function useReferrerRebind() {
  const uuid = useAppSelector(({ user }) => user.profile?.uuid);
  const { data, coming, change } = useScreenData({ uuid }, loadRebindMeta, { none: 'failed' });
  return {
    ...(data ?? NEITHER),
    /** Nobody knows yet. */
    isOpen: coming,
    onRebound: () => change(() => ({ canRebind: false, hasRecords: true })),
  };
}

const NEITHER: RebindMeta = { canRebind: false, hasRecords: false };

async function loadRebindMeta(): Promise<ApiResult<RebindMeta>> {
  // Without a user there is nothing to ask the server, so this counts as a successful answer.
  if (!(await currentUserUuid())) return { success: true, data: NEITHER };
  const [eligibility, records] = await Promise.all([
    apiService.getReferrerRebindEligibility(),
    apiService.getReferrerRebindRecords({ page: 1, pageSize: 1 }),
  ]);
  if (!eligibility.success) return { ...eligibility, data: undefined };
  const canRebind = readFlag(eligibility.data?.canRebind);
  // Missing records matter only if the user can't rebind. With `canRebind` true and failed
  // records, the result is still a success, with `hasRecords` false.
  if (!records.success && !canRebind) return { ...records, data: undefined };
  return { success: true, data: { canRebind, hasRecords: (readNumber(records.data?.total) ?? 0) > 0 } };
}
