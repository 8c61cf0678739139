import { useLatestResult } from '../../hooks/useLatestResult';
import { ensureMerchantsLoaded, getMerchantInfo } from '../../services/chat/merchantCache';

/** Loads the shop of a user, if they are a merchant. In chats, merchants appear with their shop's name and logo. */
export const useMerchantShop = (userId?: string) =>
  useLatestResult(userId, async (id) => {
    await ensureMerchantsLoaded([id]);
    return getMerchantInfo(id);
  });
