import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readFlag, readNumber } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { currentUserUuid } from '../../../services/session/userUuid';
import { useAppSelector } from '../../../store/useAppSelector';

/**
 * Returns whether the user can change the referrer, and whether there are earlier changes. Both are loaded separately:
 * if one request fails, the other result is still used.
 */
export function useReferrerRebindStatus() {
  const uuid = useAppSelector(({ user }) => user.profile?.uuid);
  const eligibility = useScreenData({ uuid }, loadCanRebind, { whenEmpty: false });
  const records = useScreenData({ uuid }, loadHasRecords, { whenEmpty: false });
  const canRebind = eligibility.data ?? false;
  return {
    canRebind,
    hasRecords: records.data ?? false,
    /** False as soon as `canRebind` is true, because `hasRecords` doesn't matter then. */
    isLoading: eligibility.isLoading || (!canRebind && records.isLoading),
    onRebound: () => {
      eligibility.setData(() => false);
      records.setData(() => true);
      if (records.failure) void records.reload();
    },
  };
}

async function loadCanRebind(): Promise<ApiResult<boolean>> {
  if (!(await currentUserUuid())) return { success: true, data: false };
  const { data, ...response } = await apiService.getReferrerRebindEligibility();
  return { ...response, data: readFlag(data?.canRebind) };
}

async function loadHasRecords(): Promise<ApiResult<boolean>> {
  if (!(await currentUserUuid())) return { success: true, data: false };
  const { data, ...response } = await apiService.getReferrerRebindRecords({ page: 1, pageSize: 1 });
  return { ...response, data: (readNumber(data?.total) ?? 0) > 0 };
}
