/*
 * Gathers what the shared application code needs to handle agent applications, so that views pass
 * one object to helpers such as sendApplication. The requests are wrapped in arrow functions,
 * which keeps apiService as their receiver and sends nothing on import.
 */
import type {
  AgentApplication,
  AgentApplicationRecord,
  AgentApplicationRow,
} from '../../../api/account/agentApplication';
import { apiService } from '../../../api/ApiService';
import type { ApplicationConfig } from '../common/applicationConfig';
import { getRecordSections } from './summary';

export const agentApplicationConfig: ApplicationConfig<AgentApplicationRecord, AgentApplicationRow, AgentApplication> =
  {
    kind: 'agent_apply',
    numberPrefix: 'LMRAG',
    check: () => apiService.getAgentApplyCheck(),
    list: (query) => apiService.getAgentApplyList(query),
    detail: (id) => apiService.getAgentApplyDetail(id),
    submit: (application) => apiService.submitAgentApplication(application),
    getSections: getRecordSections,
  };
