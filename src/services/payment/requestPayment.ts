import { apiService } from '../../api/ApiService';
import type { OfflinePayment } from '../../api/base/counterPayment';
import { NO_ANSWER_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { generateRequestId } from '../../api/core/requestId';
import { sessionState } from '../session/session';

/** What a consumer pays at a counter through the platform. Amounts in yuan. */
export type CounterPayment = {
  /** The token of the merchant's collection code. */
  share: string;
  amount: number;
} & (
  | { kind: 'coupon' }
  /** `couponAmount` from coupons, the rest through Alipay */
  | { kind: 'combined'; couponAmount: number }
  /** The whole amount through Alipay */
  | { kind: 'aggregate' }
);

interface OpenRequest {
  payment: CounterPayment;
  phone?: string;
  requestId: string;
  sentAt: number;
}

/** The request that has had no answer yet: it may have been carried out. */
let open: OpenRequest | undefined;

/** Whoever pays the same at the same counter much later means a new payment. */
const REPEAT_MS = 10 * 60 * 1000;

/**
 * Asks the platform for the payment. When no answer came at all and the same payment is asked for again, it goes out
 * under the same request id, so that the platform takes the money only once.
 */
export async function requestPayment(payment: CounterPayment, smsCode?: string): Promise<ApiResult<OfflinePayment>> {
  const requestId = requestIdFor(payment);
  const result = await send(payment, requestId, smsCode);
  if (result.message !== NO_ANSWER_MESSAGE && open?.requestId === requestId) forgetUnansweredPayment();
  return result;
}

/** What the signed-in user lately began to pay at this counter without learning how it ended. */
export function unansweredPayment(share: string): OpenRequest | undefined {
  const isTheirs = open?.phone === sessionState().userInfo?.phone && open?.payment.share === share;
  return isTheirs && open && Date.now() - open.sentAt < REPEAT_MS ? open : undefined;
}

/** It is known now how the payment ended: the same once more would be another one. */
export const forgetUnansweredPayment = () => {
  open = undefined;
};

function requestIdFor(payment: CounterPayment): string {
  const unanswered = unansweredPayment(payment.share);
  const isRepeat = JSON.stringify(unanswered?.payment) === JSON.stringify(payment);
  const requestId = isRepeat && unanswered ? unanswered.requestId : generateRequestId(`offline_${payment.kind}`);
  open = { payment, phone: sessionState().userInfo?.phone, requestId, sentAt: Date.now() };
  return requestId;
}

function send(payment: CounterPayment, requestId: string, smsCode?: string) {
  const { share, amount } = payment;
  const byAlipay = { share, amount, payChannel: 'alipay', requestId, smsCode };
  switch (payment.kind) {
    case 'coupon':
      return apiService.payOfflineWithCoupon(share, amount, requestId, smsCode);
    case 'combined':
      return apiService.payOfflineCombined({ ...byAlipay, couponAmount: payment.couponAmount });
    case 'aggregate':
      return apiService.payOfflineAggregate(byAlipay);
  }
}
