import { useState } from 'react';

import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { showAlert } from '../../platform/alerts/alert';
import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useBuzRole } from '../common/useBuzRole';

/** Those that people choose themselves. */
export type ChosenRole = 'merchant' | 'agent';

const hasRole = async (role: ChosenRole): Promise<ApiResult<boolean>> => {
  if (role === 'merchant') {
    const { data, ...answer } = await apiService.getBuzMerchantStatus();
    return { ...answer, data: data?.isMerchant === true };
  }
  const { data, ...answer } = await apiService.getBuzAgentStatus();
  return { ...answer, data: data?.isAgent === true };
};

/** Leads into a role, or to the application for it. */
export function useRoleEntry() {
  const navigation = useAppNavigation();
  const { setRole } = useBuzRole();
  const { busy, run } = useOneAtATime();
  const [checked, setChecked] = useState<ChosenRole>();
  const merchant = useScreenData(() => hasRole('merchant'), { none: 'failed' });
  const agent = useScreenData(() => hasRole('agent'), { none: 'failed' });

  /** What the platform says, or nothing when people have been told that it doesn't, or have gone on. */
  const ask = async <T>(question: Promise<ApiResult<T>>): Promise<T | undefined> => {
    const { success, data, message, requiresLogin } = await question;
    if (requiresLogin || !navigation.isFocused()) return undefined;
    if (success && data !== undefined) return data;
    showAlert('提示', message || REQUEST_FAILED_MESSAGE);
    return undefined;
  };

  const enter = (role: ChosenRole) =>
    run(async () => {
      setChecked(role);
      const realName = await ask(apiService.getRealnameAuthStatus());
      if (!realName) return;
      if (realName.status !== 'success') return askForRealName();
      const isIn = await ask(hasRole(role));
      if (isIn === undefined) return;
      if (!isIn) return navigation.navigate(role === 'merchant' ? 'MerchantApply' : 'AgentApply');
      setRole(role);
      navigation.startWith('BuzMainTabs');
    });

  return {
    /** Whether the user has each role. */
    roles: { merchant, agent },
    /** The role that is being checked. */
    checking: busy ? checked : undefined,
    enter: (role: ChosenRole) => void enter(role),
  };
}

const askForRealName = () =>
  showAlert('需要实名认证', '商家和代理商入驻需要先完成实名认证，请先完成实名认证后再申请入驻。', [
    { text: '取消', style: 'cancel' },
    { text: '去认证', onPress: () => openRoute('RealNameAuth') },
  ]);
