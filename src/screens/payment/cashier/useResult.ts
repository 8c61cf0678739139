import { useRef } from 'react';

import { useLeft } from '../../../hooks/useLeft';
import type { Routes } from '../../../services/navigation/routes';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { openResult, ownPages } from '../../../services/payment/counterPayments';

type Result = NonNullable<Routes['OfflineCashierPayResult']>;

/** Leads from the cashier to the result of its payment, and from nowhere else: a cashier that was left opens nothing. */
export function useResult() {
  const navigation = useAppNavigation();
  const left = useLeft();
  const replaced = useRef(false);
  const wasLeft = () => left.current || replaced.current;
  /** WeChat and the platform may tell of the same order at once. */
  const isNews = ({ orderNo }: Result) => !wasLeft() && !ownPages.has(String(orderNo));

  return {
    wasLeft,

    /** The payment is settled, or was made elsewhere: there is no way back to the cashier. */
    replaceByResult: (result: Result) => {
      if (!isNews(result)) return;
      replaced.current = true;
      ownPages.add(String(result.orderNo));
      navigation.replace('OfflineCashierPayResult', result);
    },

    showResult: (result: Result) => {
      if (isNews(result)) openResult(result);
    },
  };
}

export type ResultScreen = ReturnType<typeof useResult>;
