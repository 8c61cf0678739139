/*
 * Describes agent applications to shared code that works with an ApplicationDesk, from the check
 * before applying to the sections of a stored record. Each request waits in an arrow function
 * until it is called, with apiService as its receiver.
 */
import type {
  AgentApplication,
  AgentApplicationRecord,
  AgentApplicationRow,
} from '../../../api/account/agentApplication';
import { apiService } from '../../../api/ApiService';
import type { ApplicationDesk } from '../common/applicationDesk';
import { recordSections } from './summary';

export const agentDesk: ApplicationDesk<AgentApplicationRecord, AgentApplicationRow, AgentApplication> = {
  kind: 'agent_apply',
  letters: 'LMRAG',
  check: () => apiService.getAgentApplyCheck(),
  list: (query) => apiService.getAgentApplyList(query),
  detail: (id) => apiService.getAgentApplyDetail(id),
  submit: (application) => apiService.submitAgentApplication(application),
  sectionsOf: recordSections,
};
