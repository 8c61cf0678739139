import type {
  AgentApplication,
  AgentApplicationRecord,
  AgentApplicationRow,
} from '../../../api/account/agentApplication';
import { apiService } from '../../../api/ApiService';
import { useScreenData } from '../../../hooks/useScreenData';
import type { ApplicationDesk } from '../common/applicationDesk';
import { recordSections } from './summary';

export const agentDesk: ApplicationDesk<AgentApplicationRecord, AgentApplicationRow, AgentApplication> = {
  kind: 'agent_apply',
  letters: 'LMRAG',
  list: (query) => apiService.getAgentApplyList(query),
  detail: (id) => apiService.getAgentApplyDetail(id),
  submit: (application) => apiService.submitAgentApplication(application),
  sectionsOf: recordSections,
};

/** Whether somebody may apply: not while an application of theirs is open, or has been approved. */
export const useApplyCheck = () =>
  useScreenData(() => apiService.getAgentApplyCheck(), { shared: 'agent application check' });
