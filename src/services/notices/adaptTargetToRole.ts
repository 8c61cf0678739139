import { apiService } from '../../api/ApiService';
import { defaultIfNotFound } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import type { BuzOnlyParamList } from '../navigation/businessRoutes';
import { createBuzTarget, type NavTarget } from './typeRouteMap';

/** Screens that exist for merchants and for agents: the merchant's screen → the agent's screen. */
const AGENT_SCREENS: Partial<Record<string, keyof BuzOnlyParamList>> = {
  BuzWallet: 'AgentWallet',
  BuzWithdrawAccount: 'BuzAgentWithdrawAccount',
};

/** How long the user waits at most after a press on a notice, before the screen opens. */
const ROLE_TIMEOUT_MS = 4000;

/**
 * Replaces a merchant's screen with the agent's one, if the user is an agent but not a merchant. The merchant's screen
 * would be empty.
 */
export async function adaptTargetToRole(target: NavTarget): Promise<NavTarget> {
  const { screen = '' } = (target.route === 'Buz' && target.params) || {};
  const agentScreen = AGENT_SCREENS[screen];
  if (!agentScreen) return target;
  const [merchant, agent] = await Promise.all([
    callWithTimeout(ROLE_TIMEOUT_MS, apiService.getBuzMerchantStatus()),
    callWithTimeout(ROLE_TIMEOUT_MS, apiService.getBuzAgentStatus()),
  ]);
  const isMerchant = defaultIfNotFound(merchant, { isMerchant: false }).data?.isMerchant ?? true;
  const isAgentAlone = readFlag(agent.data?.isAgent) && !readFlag(isMerchant);
  return isAgentAlone ? createBuzTarget(agentScreen) : target;
}
