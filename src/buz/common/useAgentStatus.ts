import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** Loads whether the user is an agent, and for which region. */
export const useAgentStatus = () =>
  useScreenData(async () => omitInvalidData(await apiService.getBuzAgentStatus()), {
    sharedKey: 'agent status',
    whenEmpty: { isAgent: false },
    whenRefused: { isAgent: false },
  });
