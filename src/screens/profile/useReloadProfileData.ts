/*
 * Keeps the profile page's data fresh and reports what the page can't read from the store: whether
 * the user has a shop with dividend pools, and why data is missing. Both loads take the same
 * query, which is undefined while the screen is hidden. The refreshed profile and account aren't
 * returned, because the first load looks them up in the store once both requests are done.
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

/**
 * Reloads the data of the profile page each time the page becomes visible. A failed request is only reported if there
 * is no older data to show.
 */
export function useReloadProfileData() {
  const { isLoggedIn, userKey, syncAuthStateFromStorage } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const query = isScreenVisible ? { isLoggedIn, userKey } : undefined;

  const { data: failure, run: reload } = useLatestResult(
    query,
    async ({ isLoggedIn: canLoad }, isCurrent) => {
      await syncAuthStateFromStorage();
      if (!canLoad || !isCurrent()) return undefined;
      // Not awaited, so slow member levels don't delay the profile or its error message.
      void loadMemberLevels(isCurrent);
      const [profileResult, accountResult] = await Promise.all([refreshUserProfile(), refreshConsumerAccount()]);
      const { profile, consumerAccount } = store.getState().user;
      const failedResults = [!profile && profileResult, !consumerAccount && accountResult];
      // An answer that requires a login isn't reported as a failure. If both requests failed and
      // nothing is stored, the profile's answer wins because it comes first.
      return failedResults.find((response) => response && !response.success && !response.requiresLogin);
    },
    { autoReload: true },
  );

  const { data: ownsShopWithDividends = false } = useLatestResult(
    query,
    async ({ isLoggedIn: canLoad }) => {
      if (!canLoad) return false;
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

  // Both values are tied to isLoggedIn again, so a result from before a logout isn't shown
  // afterwards.
  return {
    ownsShopWithDividends: isLoggedIn && ownsShopWithDividends,
    /** Error message if the profile or the account balances are missing. */
    failure: isLoggedIn && failure ? (failure.message ?? REQUEST_FAILED_MESSAGE) : undefined,
    reload: () => void reload(),
  };
}

async function loadMemberLevels(isCurrent: () => boolean): Promise<void> {
  const { success, data } = await apiService.getMemberLevelConfig();
  if (isCurrent() && success && data?.levels) applyMemberLevelServerConfig(data.levels);
}
