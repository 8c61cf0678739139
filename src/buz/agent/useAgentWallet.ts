import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** Loads the agent's wallet. All pages that use this hook share the data. */
export const useAgentWallet = () =>
  useScreenData(async () => omitInvalidData(await apiService.getBuzAgentWallet()), {
    sharedKey: 'agent wallet',
    whenEmpty: {},
  });
