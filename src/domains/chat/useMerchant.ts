import { useLatestResult } from '../../hooks/useLatestResult';
import { getMerchantInfo, loadMerchants } from '../../services/chat/merchantCache';

/** The shop of somebody who may be a merchant: they go by its name and picture. */
export const useMerchant = (userId?: string) =>
  useLatestResult(userId, async (id) => {
    await loadMerchants([id]);
    return getMerchantInfo(id);
  });
