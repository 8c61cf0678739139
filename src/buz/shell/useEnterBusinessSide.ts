import { useState } from 'react';

import { NO_REALNAME_AUTH } from '../../api/account/realName';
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

/** The roles that users can choose when they enter the business side. */
export type SelectableRole = 'merchant' | 'agent';

const loadRoleStatus = async (role: SelectableRole): Promise<ApiResult<boolean>> => {
  if (role === 'merchant') {
    const { data, ...response } = await apiService.getBuzMerchantStatus();
    return { ...response, data: readFlag(data?.isMerchant) };
  }
  const { data, ...response } = await apiService.getBuzAgentStatus();
  return { ...response, data: readFlag(data?.isAgent) };
};

const ROLE_NAMES: Record<SelectableRole, string> = { merchant: '商家', agent: '代理商' };

/**
 * Lets the user enter the business side as a merchant or an agent. Opens the application form if the user doesn't have
 * this role yet.
 */
export function useEnterBusinessSide() {
  const navigation = useAppNavigation();
  const { setRole } = useBuzRole();
  const { busy, run } = useOneAtATime();
  const [pressedRole, setPressedRole] = useState<SelectableRole>();
  const merchant = useScreenData(() => loadRoleStatus('merchant'), { whenEmpty: 'failed', whenRefused: false });
  const agent = useScreenData(() => loadRoleStatus('agent'), { whenEmpty: 'failed', whenRefused: false });

  const roles = { merchant, agent };

  /**
   * Waits for the response and returns its data. Returns undefined if the request has failed, after telling the user
   * why, or if the user has left the page.
   */
  const waitForData = async <T>(origin: DialogOrigin, request: Promise<ApiResult<T>>): Promise<T | undefined> => {
    const { success, data, message, requiresLogin } = await request;
    if (requiresLogin || !navigation.isFocused()) return undefined;
    if (success && data !== undefined) return data;
    showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
    return undefined;
  };

  const enter = (role: SelectableRole) =>
    run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: ROLE_NAMES[role] };
      setPressedRole(role);
      const roleResponse = roles[role].loadNow();
      const realName = await waitForData(
        origin,
        apiService.getRealnameAuthStatus().then((response) => defaultIfNotFound(response, NO_REALNAME_AUTH)),
      );
      if (!realName) return;
      if (realName.status !== 'success') return showRealNameRequired(origin);
      const hasRole = await waitForData(origin, roleResponse);
      if (hasRole === undefined) return;
      if (!hasRole) return navigation.navigate(role === 'merchant' ? 'MerchantApply' : 'AgentApply');
      setRole(role);
      navigation.resetTo('BuzMainTabs');
    });

  return {
    /** For each role, whether the user has it. */
    roles,
    /** The role that the user has pressed, while it is being checked. */
    roleBeingChecked: busy ? pressedRole : undefined,
    enterRole: (role: SelectableRole) => void enter(role),
  };
}

async function showRealNameRequired(origin: DialogOrigin): Promise<void> {
  const reason = '商家和代理商入驻需要先完成实名认证，请先完成实名认证后再申请入驻。';
  if (await showConfirm(origin, '需要实名认证', reason, { yes: '去认证', no: '取消' })) openRoute('RealNameAuth');
}
