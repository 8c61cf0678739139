import { useEffect, useRef } from 'react';

import type { RootStackParamList } from '../../../services/navigation/routes';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

type Result = NonNullable<RootStackParamList['OfflineCashierPayResult']>;

/** Leads from the cashier to the result of its payment, and from nowhere else: a cashier that was left opens nothing. */
export function useResult() {
  const navigation = useAppNavigation();
  const left = useRef(false);

  useEffect(() => {
    left.current = false;
    return () => {
      left.current = true;
    };
  }, []);

  return {
    wasLeft: () => left.current,

    /** The payment is settled, or was made elsewhere: there is no way back to the cashier. */
    replaceByResult: (result: Result) => {
      if (left.current) return;
      left.current = true;
      navigation.replace('OfflineCashierPayResult', result);
    },

    showResult: (result: Result) => {
      if (!left.current) navigation.push('OfflineCashierPayResult', result);
    },
  };
}

export type ResultScreen = ReturnType<typeof useResult>;
