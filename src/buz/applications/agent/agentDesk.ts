import type { AgentApplicationRecord, AgentApplicationRow } from '../../../api/account/agentApplication';
import { apiService } from '../../../api/ApiService';
import { useScreenData } from '../../../hooks/useScreenData';
import type { ApplicationDesk } from '../common/applicationDesk';
import { recordSections } from './summary';

export const agentDesk: ApplicationDesk<AgentApplicationRecord, AgentApplicationRow> = {
  kind: 'agent_apply',
  letters: 'LMRAG',
  list: (query) => apiService.getAgentApplyList(query),
  detail: (id) => apiService.getAgentApplyDetail(id),
  sectionsOf: recordSections,
};

/** Whether somebody may apply: not while an application of theirs is open, or has been approved. */
export const useApplyCheck = () =>
  useScreenData(() => apiService.getAgentApplyCheck(), { shared: 'agent application check' });
