import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../../api/ApiService';
import type { PayMerchant } from '../../../api/base/counterPayment';
import { useLatest } from '../../../hooks/useLatest';
import { useOnAppReturn } from '../../../hooks/useOnAppReturn';
import { useReloadAfterChange } from '../../../hooks/useReloadAfterChange';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { begunPayments, NAMELESS_SHOP, type BegunPayment } from '../../../services/payment/begunPayments';
import { pause } from '../../../services/payment/lookUntilKnown';
import { useAuth } from '../../../services/session/AuthContext';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { currentUserUuid } from '../../../services/session/userUuid';

export interface Counter {
  /** The phone number of the consumer who stands at it. */
  payer?: string | null;
  merchant: PayMerchant;
  /** "商家" for one without a name. */
  name: string;
  takesCoupons: boolean;
  /** Why nothing can be paid here. */
  blocked?: string;
  isOwnShop: boolean;
  /** What they had begun to pay when they came. */
  open: BegunPayment[];
}

/** How long the page waits for the balance, which decides what the page shows. */
const BALANCE_LIMIT_MS = 3000;

/** The merchant behind a collection code, or why there is none; and the consumer's balance, fresh each time they look. */
export function usePayMerchant(share?: string) {
  const { isLoggedIn, userKey: payer } = useAuth();
  const focused = useIsScreenVisible();

  const question = isLoggedIn ? { payer, share } : undefined;
  const { latest, loading, retry } = useLatest(question, async (asked): Promise<Counter | string> => {
    if (!asked.share) return '缺少付款参数';
    const [{ success, message, data }, uuid, open] = await Promise.all([
      apiService.getPayMerchantByShare(asked.share),
      currentUserUuid(),
      begunPayments.list(),
      Promise.race([refreshConsumerAccount(), pause(BALANCE_LIMIT_MS)]),
    ]);
    return success && data ? { payer: asked.payer, open, ...counterOf(data, uuid) } : message || '获取商家信息失败';
  });

  const counter = typeof latest === 'object' ? latest : undefined;
  const catchUp = () => {
    if (counter?.takesCoupons) void refreshConsumerAccount();
  };
  const onFocus = useEffectEvent(catchUp);
  useEffect(() => {
    if (focused) onFocus();
  }, [focused]);
  useOnAppReturn(catchUp);
  // The coupons that a payment has just kept may still have been there when the balance was asked for.
  useReloadAfterChange(Date.now, catchUp);

  return { counter, loading, failure: typeof latest === 'string' ? latest : undefined, retry };
}

const counterOf = (merchant: PayMerchant, uuid: string | null): Omit<Counter, 'open'> => ({
  merchant,
  name: merchant.store_name || NAMELESS_SHOP,
  takesCoupons: merchant.universal_exchange_coupon_enabled !== false,
  blocked:
    merchant.cashier_pay_allowed === false
      ? merchant.cashier_block_message || '该商家未配置线下积分比，暂无法收款'
      : undefined,
  isOwnShop: Boolean(uuid) && String(merchant.owner_uuid ?? '') === uuid,
});
