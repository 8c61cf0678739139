import { useEffect, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import { extractAlipayPayload, launchAlipayNativePay } from '../../../services/payment/alipay';
import { requestPayment } from '../../../services/payment/requestPayment';
import { beginPayment, handPaymentOver, type CounterPayment } from '../../../services/payment/unsettledPayments';
import { reportFailure } from './reportFailure';
import type { ResultScreen } from './useResult';

const closeOrder = (orderNo: string) => void apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);

/** Payments that Alipay takes, wholly or after the coupons. */
export function useAlipayPayment(merchantName: string | undefined, { wasLeft, showResult }: ResultScreen) {
  /** An order that Alipay was not opened for: nobody can pay it any more once the cashier is left. */
  const unopened = useRef<string>(undefined);

  useEffect(
    () => () => {
      if (unopened.current) closeOrder(unopened.current);
    },
    [],
  );

  /** True once Alipay is open. `failure` is said when there are no better words. */
  return async (
    payment: CounterPayment,
    failure: string,
    proof: Parameters<typeof requestPayment>[1],
  ): Promise<boolean> => {
    const answer = await requestPayment(payment, proof);
    const orderNo = String(answer.data?.order_no ?? '');
    if (!answer.success || !orderNo) return reportFailure(answer, failure);
    if (wasLeft()) {
      closeOrder(orderNo);
      return false;
    }
    const payload = extractAlipayPayload(answer.data?.lianlian);
    if (!payload) return reportFailure({ message: '未获取到支付宝支付参数，请稍后重试' });

    unopened.current = orderNo;
    const open = await handPaymentOver(await beginPayment(payment), orderNo);
    try {
      await launchAlipayNativePay(payload);
    } catch (error) {
      await handPaymentOver(open);
      return reportFailure(error as Error, failure);
    }
    unopened.current = undefined;
    showResult({ orderNo, merchantName, amount: payment.amount });
    return true;
  };
}
