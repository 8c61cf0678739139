import { apiService } from '../../api/ApiService';
import { withNoneFallback } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import type { BuzOwnParamList } from '../navigation/businessRoutes';
import { toBuz, type NavTarget } from './typeRouteMap';

/** What merchants and agents have alike, each in a place of their own. */
const OF_AGENTS: Partial<Record<string, keyof BuzOwnParamList>> = {
  BuzWallet: 'AgentWallet',
  BuzWithdrawAccount: 'BuzAgentWithdrawAccount',
};

/** Nobody waits longer for the way that a notice leads. */
const LIMIT_MS = 4000;

/** Where it leads for this person: whoever is an agent and no merchant would find a merchant's empty page. */
export async function targetForPerson(target: NavTarget): Promise<NavTarget> {
  const { screen = '' } = (target.route === 'Buz' && target.params) || {};
  const ofAgents = OF_AGENTS[screen];
  if (!ofAgents) return target;
  const [merchant, agent] = await Promise.all([
    callWithTimeout(LIMIT_MS, apiService.getBuzMerchantStatus()),
    callWithTimeout(LIMIT_MS, apiService.getBuzAgentStatus()),
  ]);
  const isMerchant = withNoneFallback(merchant, { isMerchant: false }).data?.isMerchant ?? true;
  const isAgentAlone = readFlag(agent.data?.isAgent) && !readFlag(isMerchant);
  return isAgentAlone ? toBuz(ofAgents) : target;
}
