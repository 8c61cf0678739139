/*
 * Takes the user into the business side as merchant or agent, or to the application form for that
 * role. An attempt passes two checks in order, the real-name status and then the role itself, and
 * ends at the first one that fails. Both roles share one runner and its busy flag, so the role
 * being checked has to be remembered separately.
 */
import { useState } from 'react';

import { NO_RECORD } from '../../api/account/realName';
import { apiService } from '../../api/ApiService';
import { defaultIfNotFound, REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useBuzRole } from '../common/useBuzRole';

/** Those that people choose themselves. */
export type ChosenRole = 'merchant' | 'agent';

/**
 * Replaces the data of either response with a plain flag and keeps its other fields. The flag is
 * computed even for a failed request, so success has to be checked before data.
 */
const hasRole = async (role: ChosenRole): Promise<ApiResult<boolean>> => {
  if (role === 'merchant') {
    const { data, ...answer } = await apiService.getBuzMerchantStatus();
    return { ...answer, data: readFlag(data?.isMerchant) };
  }
  const { data, ...answer } = await apiService.getBuzAgentStatus();
  return { ...answer, data: readFlag(data?.isAgent) };
};

const ROLE_NAMES: Record<ChosenRole, string> = { merchant: '商家', agent: '代理商' };

/** Leads into a role, or to the application for it. */
export function useRoleEntry() {
  const navigation = useAppNavigation();
  const { setRole } = useBuzRole();
  const { busy, run } = useOneAtATime();
  const [checked, setChecked] = useState<ChosenRole>();
  const merchant = useScreenData(() => hasRole('merchant'), { whenEmpty: 'failed', whenRefused: false });
  const agent = useScreenData(() => hasRole('agent'), { whenEmpty: 'failed', whenRefused: false });

  const roles = { merchant, agent };

  /** What the platform says, or nothing when people have been told that it doesn't, or have gone on. */
  const learn = async <T>(origin: DialogOrigin, question: Promise<ApiResult<T>>): Promise<T | undefined> => {
    const { success, data, message, requiresLogin } = await question;
    // Comes before the alert, so that no error message pops up for a user who has left the page or
    // has to log in.
    if (requiresLogin || !navigation.isFocused()) return undefined;
    if (success && data !== undefined) return data;
    showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
    return undefined;
  };

  const enter = (role: ChosenRole) =>
    run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: ROLE_NAMES[role] };
      setChecked(role);
      // Not awaited here, so the role can load while the real-name status is being fetched. Its
      // result is read only once the real name is confirmed.
      const entered = roles[role].loadNow();
      const realName = await learn(
        origin,
        apiService.getRealnameAuthStatus().then((answer) => defaultIfNotFound(answer, NO_RECORD)),
      );
      if (!realName) return;
      // Stops even users who already have the role if their real-name status is anything but
      // 'success'.
      if (realName.status !== 'success') return askForRealName(origin);
      const isIn = await learn(origin, entered);
      // Undefined means that learn has already dealt with the problem, whereas false is a real
      // answer and opens the application form.
      if (isIn === undefined) return;
      if (!isIn) return navigation.navigate(role === 'merchant' ? 'MerchantApply' : 'AgentApply');
      // Set before the tabs open, so that they start with the new role.
      setRole(role);
      navigation.resetTo('BuzMainTabs');
    });

  return {
    /** Whether the user has each role. */
    roles,
    /** The role that is being checked. */
    checking: busy ? checked : undefined,
    enter: (role: ChosenRole) => void enter(role),
  };
}

async function askForRealName(origin: DialogOrigin): Promise<void> {
  const reason = '商家和代理商入驻需要先完成实名认证，请先完成实名认证后再申请入驻。';
  if (await showConfirm(origin, '需要实名认证', reason, { yes: '去认证', no: '取消' })) openRoute('RealNameAuth');
}
