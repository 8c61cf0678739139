import { useEffect } from 'react';

import type { MemberCenterData } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { readFlag, readNumber } from '../../../api/core/fields';
import { useTodayInChina } from '../../../hooks/useNow';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { applyMemberLevelServerConfig, useMemberLevel } from '../../../services/membership/memberLevels';
import { store } from '../../../store/store';
import { useAppSelector } from '../../../store/useAppSelector';
import { updateConsumerAccount } from '../../../store/user';

/** Other screens show the same figures. What didn't come changes none of them. */
function share({ vip_exp, diamond_balance }: Partial<MemberCenterData>): void {
  const known = Object.entries({ vip_exp, diamond_balance }).flatMap(([field, value]) => {
    const number = readNumber(value);
    return number === null ? [] : [[field, number]];
  });
  store.dispatch(updateConsumerAccount(Object.fromEntries(known)));
}

/** How the member stands, and today's check-in, which is one of the tasks, too. */
export function useMemberCenter(reloadTasks: () => Promise<void>) {
  // At midnight another check-in is open.
  const center = useScreenData(
    { today: useTodayInChina() },
    async () => {
      const [answer, levels] = await Promise.all([apiService.getMemberCenter(), apiService.getMemberLevelConfig()]);
      if (levels.success && levels.data?.levels) applyMemberLevelServerConfig(levels.data.levels);
      return answer;
    },
    { whenEmpty: 'failed' },
  );
  const { data } = center;
  useEffect(() => {
    if (data) share(data);
  }, [data]);

  const account = useAppSelector(({ user }) => user.consumerAccount);
  /** What the platform leaves out of a new member's record is 0. */
  const atFirst = data ? 0 : null;
  const exp = readNumber(account?.vip_exp ?? data?.vip_exp) ?? atFirst;
  const { busy: checkingIn, run } = useOneAtATime();

  const handleCheckin = () =>
    run(async () => {
      const answer = await apiService.memberCheckin('7day_checkin');
      // Once the platform tells of it, its own figures are newer.
      const checkIn = (held: MemberCenterData) =>
        readFlag(held.checkin_status?.today_checked)
          ? held
          : { ...held, ...answer.data, checkin_status: { today_checked: true } };
      if (answer.success) center.setData(checkIn);
      // Also after a failure: it may have been carried out.
      await Promise.all([center.reload(), reloadTasks()]);
    });

  return {
    center,
    exp,
    diamonds: readNumber(account?.diamond_balance ?? data?.diamond_balance) ?? atFirst,
    standing: useMemberLevel(exp ?? 0),
    target: readNumber(data?.next_level_exp),
    /** Unknown until the platform has told. */
    checkedIn: data && readFlag(data.checkin_status?.today_checked),
    checkingIn,
    handleCheckin,
  };
}

export type MemberStanding = ReturnType<typeof useMemberCenter>;
