/*
 * Refreshes the profile page's data and hands the page a shop flag, an error text and a reload
 * function. Two loads share one key, made of the login state and user key while the screen is in
 * front. The first syncs the stored session, refreshes profile and account, then looks in the
 * store for what is still missing. The second needs both a merchant flag and at least one pool.
 */
import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readFlag } from '../../api/core/fields';
import { useLatestResult } from '../../hooks/useLatestResult';
import { applyMemberLevelServerConfig } from '../../services/membership/memberLevels';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { refreshUserProfile } from '../../services/session/userProfile';
import { store } from '../../store/store';

/** Brings what the page shows up to date whenever it comes to the front. Only what is missing altogether fails in sight. */
export function useProfileData() {
  const { isLoggedIn, userKey, syncAuthStateFromStorage } = useAuth();
  const focused = useIsScreenVisible();
  const visit = focused ? { isLoggedIn, userKey } : undefined;

  const { latest: failure, run: reload } = useLatestResult(
    visit,
    async ({ isLoggedIn: mayAsk }, isCurrent) => {
      await syncAuthStateFromStorage();
      // The sync was awaited, so this run may be outdated by now; stopping here spares the
      // requests below.
      if (!mayAsk || !isCurrent()) return undefined;
      void loadMemberLevels(isCurrent);
      const [person, account] = await Promise.all([refreshUserProfile(), refreshConsumerAccount()]);
      const { profile, consumerAccount } = store.getState().user;
      // An entry is false if the store already holds the value. With a stored profile and no
      // account, the list is [false, account], so a failed profile refresh stays hidden.
      const missing = [!profile && person, !consumerAccount && account];
      return missing.find((answer) => answer && !answer.success && !answer.requiresLogin);
    },
    { autoReload: true },
  );

  const { latest: ownsPayingShop = false } = useLatestResult(
    visit,
    async ({ isLoggedIn: mayAsk }) => {
      if (!mayAsk) return false;
      const [merchant, pools] = await Promise.all([
        apiService.getBuzMerchantStatus(),
        apiService.getBuzDividendRightRegionPools(),
      ]);
      return (
        merchant.success && readFlag(merchant.data?.isMerchant) && pools.success && Boolean(pools.data?.list?.length)
      );
    },
    { autoReload: true },
  );

  return {
    ownsPayingShop: isLoggedIn && ownsPayingShop,
    /** Why the profile or the balances are missing. */
    failure: isLoggedIn && failure ? (failure.message ?? REQUEST_FAILED_MESSAGE) : undefined,
    reload: () => void reload(),
  };
}

async function loadMemberLevels(isCurrent: () => boolean): Promise<void> {
  const { success, data } = await apiService.getMemberLevelConfig();
  // Checked after the request, so the answer to an outdated run doesn't overwrite the levels.
  if (isCurrent() && success && data?.levels) applyMemberLevelServerConfig(data.levels);
}
