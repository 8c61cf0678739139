import type { ApiResult } from '../core/ApiResult';
import { readFlag, trimmed, type Flag } from '../core/fields';
import type { Request } from '../core/request';

export interface RefundCheck {
  canRefund: Flag;
  reason?: string;
  message?: string;
}

export interface Refund {
  orderNo: string;
  refundSeqno: string;
  refundedAmount: number;
}

/** The last refund step that was reached ("check" or "execute"), and its result. */
export type RefundOutcome = { stage: 'check' | 'execute' } & Partial<RefundCheck & Refund>;

export const shopRefundsApi = (request: Request) => {
  const checkBuzOfflineOrderRefund = (orderNo: string) =>
    request<RefundCheck>('/user/buz/offline-orders/refund/check', {
      method: 'POST',
      data: { orderNo: trimmed(orderNo) },
    });

  const executeBuzOfflineOrderRefund = (orderNo: string, reason?: string) =>
    request<Refund>('/user/buz/offline-orders/refund/execute', {
      method: 'POST',
      data: { orderNo: trimmed(orderNo), reason: trimmed(reason) },
    });

  return {
    checkBuzOfflineOrderRefund,

    applyBuzOfflineOrderRefund: (orderNo: string, reason?: string) =>
      request('/user/buz/offline-orders/refund/apply', {
        method: 'POST',
        data: { orderNo: trimmed(orderNo), reason: trimmed(reason) },
      }),

    executeBuzOfflineOrderRefund,

    /**
     * Checks whether an order can be refunded, and then refunds it. Pass `checkRequest` if the check is already
     * running.
     */
    runBuzOfflineOrderRefund: async (
      orderNo: string,
      reason?: string,
      checkRequest = checkBuzOfflineOrderRefund(orderNo),
    ): Promise<ApiResult<RefundOutcome>> => {
      const check = await checkRequest;
      if (!check.success)
        return createRefundFailure(check.message || '退款资格校验失败', { stage: 'check' }, check.requiresLogin);
      if (!readFlag(check.data?.canRefund)) {
        const { reason, message } = check.data ?? {};
        return createRefundFailure(message || '当前订单不可退款', {
          stage: 'check',
          canRefund: false,
          reason,
          message,
        });
      }

      const refund = await executeBuzOfflineOrderRefund(orderNo, reason);
      if (!refund.success) {
        const failure = createRefundFailure(
          refund.message || '退款执行失败',
          { stage: 'execute' },
          refund.requiresLogin,
        );
        const { outcomeUnknown, serverText, mayBeDone } = refund;
        return { ...failure, ...(outcomeUnknown && { outcomeUnknown, serverText }), ...(mayBeDone && { mayBeDone }) };
      }
      return { success: true, data: { ...refund.data, stage: 'execute', canRefund: true, reason: 'OK' } };
    },
  };
};

/**
 * Returns a failed refund. Doesn't set `outcomeUnknown`, because a failed check refunds nothing. The caller sets this
 * field if the refund request itself got no response.
 */
const createRefundFailure = (
  message: string,
  data: RefundOutcome,
  requiresLogin?: boolean,
): ApiResult<RefundOutcome> => ({
  success: false,
  message,
  data,
  ...(requiresLogin && { requiresLogin }),
});
