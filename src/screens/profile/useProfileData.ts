import { apiService } from '../../api/ApiService';
import { useLatest } from '../../hooks/useLatest';
import { applyMemberLevelServerConfig } from '../../services/membership/memberLevels';
import { useInFront } from '../../services/navigation/useInFront';
import { useAuth } from '../../services/session/AuthContext';
import { refreshConsumerAccount } from '../../services/session/consumerAccount';
import { refreshUserProfile } from '../../services/session/userProfile';
import { store } from '../../store/store';

/** Fills what the page shows whenever it comes to the front. What other screens keep fresh isn't asked for again. */
export function useProfileData(): { ownsPayingShop: boolean } {
  const { isLoggedIn, personKey, syncAuthStateFromStorage } = useAuth();
  const focused = useInFront();
  const visit = focused ? `${isLoggedIn} ${personKey}` : undefined;

  useLatest(visit, async (isCurrent) => {
    await syncAuthStateFromStorage();
    if (!isLoggedIn || !isCurrent()) return;
    if (!store.getState().user.profile) await refreshUserProfile();
    if (!store.getState().user.consumerAccount) await refreshConsumerAccount();
    const { success, data } = await apiService.getMemberLevelConfig();
    if (isCurrent() && success && data?.levels) applyMemberLevelServerConfig(data.levels);
  });

  const { latest: ownsPayingShop = false } = useLatest(visit, async () => {
    if (!isLoggedIn) return false;
    const [merchant, pools] = await Promise.all([
      apiService.getBuzMerchantStatus(),
      apiService.getBuzDividendRightRegionPools(),
    ]);
    return merchant.success && merchant.data?.isMerchant === true && pools.success && Boolean(pools.data?.list?.length);
  });

  return { ownsPayingShop: isLoggedIn && ownsPayingShop };
}
