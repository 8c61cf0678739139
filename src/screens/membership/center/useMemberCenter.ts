import { useEffect } from 'react';

import type { MemberCenterData } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { readFlag, readNumber } from '../../../api/core/fields';
import { useTodayInChina } from '../../../hooks/useNow';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { applyMemberLevelServerConfig, useMemberLevelProgress } from '../../../services/membership/memberLevels';
import { store } from '../../../store/store';
import { useAppSelector } from '../../../store/useAppSelector';
import { updateConsumerAccount } from '../../../store/user';

/**
 * Updates the numbers in the global store, because other screens show them, too. Missing numbers keep their old value.
 */
function updateStoredAccount({ vip_exp, diamond_balance }: Partial<MemberCenterData>): void {
  const known = Object.entries({ vip_exp, diamond_balance }).flatMap(([field, value]) => {
    const number = readNumber(value);
    return number === null ? [] : [[field, number]];
  });
  store.dispatch(updateConsumerAccount(Object.fromEntries(known)));
}

/**
 * Returns the member's level, diamonds and growth points, and today's check-in. The check-in is also a task, so the
 * tasks are reloaded after it.
 */
export function useMemberCenter(reloadTasks: () => Promise<void>) {
  // Reload at midnight, because the next check-in is possible then.
  const center = useScreenData(
    { today: useTodayInChina() },
    async () => {
      const [response, levels] = await Promise.all([apiService.getMemberCenter(), apiService.getMemberLevelConfig()]);
      if (levels.success && levels.data?.levels) applyMemberLevelServerConfig(levels.data.levels);
      return response;
    },
    { whenEmpty: 'failed' },
  );
  const { data } = center;
  useEffect(() => {
    if (data) updateStoredAccount(data);
  }, [data]);

  const account = useAppSelector(({ user }) => user.consumerAccount);
  /**
   * The server leaves out numbers that are 0 for a new member. So a missing number counts as 0 as soon as the data is
   * loaded.
   */
  const defaultValue = data ? 0 : null;
  const exp = readNumber(account?.vip_exp ?? data?.vip_exp) ?? defaultValue;
  const levelProgress = useMemberLevelProgress(exp ?? 0);
  const { busy: isCheckingIn, run } = useOneAtATime();

  const handleCheckin = () =>
    run(async () => {
      const response = await apiService.memberCheckin('7day_checkin');
      // Add the check-in to the loaded data. If that data already contains the check-in, keep it, because its numbers
      // are newer than those in this response.
      const addCheckin = (known: MemberCenterData) =>
        readFlag(known.checkin_status?.today_checked)
          ? known
          : { ...known, ...response.data, checkin_status: { today_checked: true } };
      if (response.success) center.setData(addCheckin);
      // Reload after an error, too: the server may have saved the check-in although no response arrived.
      await Promise.all([center.reload(), reloadTasks()]);
    });

  return {
    center,
    exp,
    diamonds: readNumber(account?.diamond_balance ?? data?.diamond_balance) ?? defaultValue,
    levelProgress,
    /** Taken from the table of levels until the data has loaded. */
    nextLevelExp: readNumber(data ? data.next_level_exp : levelProgress.nextLevel?.requiredExp),
    /** Undefined until the data has loaded. */
    isCheckedIn: data && readFlag(data.checkin_status?.today_checked),
    isCheckingIn,
    handleCheckin,
  };
}

export type MemberCenterState = ReturnType<typeof useMemberCenter>;
