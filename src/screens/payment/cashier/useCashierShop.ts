import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../../api/ApiService';
import type { PayMerchant } from '../../../api/base/counterPayment';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOnAppReturn } from '../../../hooks/useOnAppReturn';
import { useReloadAfterChange } from '../../../hooks/useReloadAfterChange';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { getCouponReturns, startClosingAbandonedOrders } from '../../../services/payment/closeOrder';
import { pause } from '../../../services/payment/pollInForeground';
import {
  DEFAULT_SHOP_NAME,
  unconfirmedPayments,
  type UnconfirmedPayment,
} from '../../../services/payment/unconfirmedPayments';
import { useAuth } from '../../../services/session/AuthContext';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { currentUserUuid } from '../../../services/session/userUuid';
import { store } from '../../../store/store';

export interface CashierShop {
  /** The signed-in user. When another user signs in, the cashier starts anew. */
  userKey?: string | null;
  merchant: PayMerchant;
  /** Falls back to "商家" (merchant) if the shop has no name. */
  name: string;
  takesCoupons: boolean;
  blockedReason?: string;
  isOwnShop: boolean;
  /** The payments whose result the user hadn't read yet when the cashier was loaded. */
  earlierPayments: UnconfirmedPayment[];
}

/** How long the cashier waits for the coupon balance, which decides which payment buttons it shows. */
const BALANCE_TIMEOUT_MS = 3000;

/**
 * How long the cashier keeps the known balance while it waits for the coupons of abandoned orders. If the server doesn't
 * answer, the user must learn that these coupons aren't available: a payment with them would be refused.
 */
const RETURNS_TIMEOUT_MS = 10_000;

/**
 * Returns the running cancellations for which the cashier keeps the known balance. A new balance would lack their
 * coupons, and the cashier would only offer to pay the full price.
 */
const getAwaitedReturns = () => (store.getState().user.consumerAccount ? getCouponReturns() : []);

async function refreshBalance(): Promise<void> {
  await Promise.race([Promise.all(getAwaitedReturns()), pause(RETURNS_TIMEOUT_MS)]);
  await refreshConsumerAccount();
}

/** Returns the shop behind a payment code, or the reason why it can't be loaded. */
async function loadShop({ userKey, share }: Pick<CashierShop, 'userKey'> & { share?: string }) {
  if (!share) return '缺少付款参数';
  const [{ success, message, data }, uuid, earlierPayments] = await Promise.all([
    apiService.getPayMerchantByShare(share),
    currentUserUuid(),
    // If the phone can't read them, the user is told when they press a payment button.
    unconfirmedPayments.list().catch(() => []),
    Promise.race([refreshBalance(), pause(getAwaitedReturns().length > 0 ? 0 : BALANCE_TIMEOUT_MS)]),
  ]);
  return success && data ? { userKey, earlierPayments, ...toCashierShop(data, uuid) } : message || '获取商家信息失败';
}

/**
 * Loads the shop behind a payment code, or the reason why it can't be loaded. If the shop takes coupons, refreshes the
 * coupon balance whenever the screen becomes visible.
 */
export function useCashierShop(share?: string) {
  const { isLoggedIn, userKey } = useAuth();
  const focused = useIsScreenVisible();

  const query = isLoggedIn ? { userKey, share } : undefined;
  const { data: latest, isLoading: loading, run, reload: retry } = useLatestResult(query, loadShop);

  const shop = typeof latest === 'object' ? latest : undefined;
  const closeOrdersAndRefreshBalance = () => {
    if (shop?.takesCoupons) void startClosingAbandonedOrders().then(refreshBalance);
  };
  const onFocus = useEffectEvent(closeOrdersAndRefreshBalance);
  useEffect(() => {
    if (focused) onFocus();
  }, [focused]);
  useOnAppReturn(closeOrdersAndRefreshBalance);
  // Load the shop and the balance again a moment after each payment: the shop may have refused coupons, and the server may
  // subtract them late. If this fails, keep the known shop. Don't close orders here: each attempt counts as a change, so
  // an order that can't be closed would cause endless requests.
  useReloadAfterChange(Date.now, () => {
    if (!query || !shop?.takesCoupons) return;
    void run(async () => {
      const reloaded = await loadShop(query);
      return typeof reloaded === 'object' ? reloaded : shop;
    });
  });

  return { shop, loading, failure: typeof latest === 'string' ? latest : undefined, retry };
}

const toCashierShop = (merchant: PayMerchant, uuid: string | null): Omit<CashierShop, 'earlierPayments'> => ({
  merchant,
  name: merchant.store_name || DEFAULT_SHOP_NAME,
  takesCoupons: merchant.universal_exchange_coupon_enabled !== false,
  blockedReason:
    merchant.cashier_pay_allowed === false
      ? merchant.cashier_block_message || '该商家未配置线下积分比，暂无法收款'
      : undefined,
  isOwnShop: Boolean(uuid) && String(merchant.owner_uuid ?? '') === uuid,
});
