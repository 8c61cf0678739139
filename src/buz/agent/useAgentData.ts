import { apiService } from '../../api/ApiService';
import { requireRecord } from '../../api/core/ApiResult';
import { useScreenData } from '../../hooks/useScreenData';

/** What several of the agent's pages show of the platform: each has one place for it. */

export const useAgentWallet = () =>
  useScreenData(async () => requireRecord(await apiService.getBuzAgentWallet()), { shared: 'agent wallet', none: {} });
