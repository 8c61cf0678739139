import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** What several of the agent's pages show of the platform: each has one place for it. */

export const useAgentWallet = () =>
  useScreenData(async () => omitInvalidData(await apiService.getBuzAgentWallet()), {
    sharedKey: 'agent wallet',
    whenEmpty: {},
  });
