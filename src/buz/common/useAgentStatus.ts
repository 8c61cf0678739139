import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** Whether whoever is signed in is an agent, and for which region. */
export const useAgentStatus = () =>
  useScreenData(async () => omitInvalidData(await apiService.getBuzAgentStatus()), {
    sharedKey: 'agent status',
    whenEmpty: { isAgent: false },
    whenRefused: { isAgent: false },
  });
