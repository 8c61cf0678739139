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

/** How far a refund got. */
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

    /** Refunds an order only after the platform has agreed to it, for which it may have been asked already. */
    runBuzOfflineOrderRefund: async (
      orderNo: string,
      reason?: string,
      asked = checkBuzOfflineOrderRefund(orderNo),
    ): Promise<ApiResult<RefundOutcome>> => {
      const check = await asked;
      if (!check.success) return stopped(check.message || '退款资格校验失败', { stage: 'check' }, check.requiresLogin);
      if (!readFlag(check.data?.canRefund)) {
        const { reason, message } = check.data ?? {};
        return stopped(message || '当前订单不可退款', { stage: 'check', canRefund: false, reason, message });
      }

      const refund = await executeBuzOfflineOrderRefund(orderNo, reason);
      if (!refund.success) {
        const failure = stopped(refund.message || '退款执行失败', { stage: 'execute' }, refund.requiresLogin);
        const { outcomeUnknown, serverText, mayBeDone } = refund;
        return { ...failure, ...(outcomeUnknown && { outcomeUnknown, serverText }), ...(mayBeDone && { mayBeDone }) };
      }
      return { success: true, data: { ...refund.data, stage: 'execute', canRefund: true, reason: 'OK' } };
    },
  };
};

/** An unanswered check has refunded nothing, so only the execution can leave its outcome open. */
const stopped = (message: string, data: RefundOutcome, requiresLogin?: boolean): ApiResult<RefundOutcome> => ({
  success: false,
  message,
  data,
  ...(requiresLogin && { requiresLogin }),
});
