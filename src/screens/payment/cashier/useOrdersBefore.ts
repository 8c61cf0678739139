import { useEffect, useEffectEvent, useRef } from 'react';

import { orderNumbersBefore } from '../../../services/payment/findPayment';

/** The numbers of the newest orders, asked for while people type, since they are needed as soon as a payment leaves. */
export function useOrdersBefore() {
  const latest = useRef<Promise<string[] | undefined>>(undefined);

  const look = () => {
    const former = latest.current;
    // On a line that has just broken, those of a moment ago serve as well.
    latest.current = orderNumbersBefore().then((numbers) => numbers ?? former);
  };
  const lookFirst = useEffectEvent(look);
  useEffect(() => lookFirst(), []);

  return { look, known: () => latest.current };
}
