import { apiService } from '../../../api/ApiService';
import { useScreenData } from '../../../hooks/useScreenData';
import type { ApplicationDesk } from '../common/sendApplication';

export const agentDesk: ApplicationDesk = {
  what: 'apply as an agent',
  list: (query) => apiService.getAgentApplyList(query),
  detail: (id) => apiService.getAgentApplyDetail(id),
};

/** Whether somebody may apply: not while an application of theirs is open, or has been approved. */
export const useApplyCheck = () =>
  useScreenData(() => apiService.getAgentApplyCheck(), { shared: 'agent application check' });
