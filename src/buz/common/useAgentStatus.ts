import { apiService } from '../../api/ApiService';
import { requireRecord } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** Whether whoever is signed in is an agent, and for which region. */
export const useAgentStatus = () =>
  useScreenData(async () => requireRecord(await apiService.getBuzAgentStatus()), {
    shared: 'agent status',
    none: { isAgent: false },
    refused: { isAgent: false },
  });
