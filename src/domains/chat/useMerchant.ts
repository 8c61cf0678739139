import { useLatest } from '../../hooks/useLatest';
import { getMerchantInfo, learnMerchants } from '../../services/chat/merchantCache';

/** The shop of somebody who may be a merchant: they go by its name and picture. */
export const useMerchant = (userId?: string) =>
  useLatest(userId, async (id) => {
    await learnMerchants([id]);
    return getMerchantInfo(id);
  });
