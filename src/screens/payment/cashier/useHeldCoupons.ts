import { useEffect, useRef, useState } from 'react';

import { onForeground } from '../../../platform/device/foreground';
import { useInFront } from '../../../services/navigation/useInFront';
import { counterPayments } from '../../../services/payment/counterPayments';
import { findHeldCoupons, offerCouponsBack, type HeldCoupons } from '../../../services/payment/heldCoupons';

/**
 * The unpaid payments that keep coupons, for as long as they do. People are asked about each once while the page stands;
 * from then on it offers the way back itself.
 */
export function useHeldCoupons(): HeldCoupons[] {
  const inFront = useInFront();
  const [held, setHeld] = useState<HeldCoupons[]>([]);
  const askedAbout = useRef(new Set<string>());

  useEffect(
    () =>
      counterPayments.onEnd(({ requestId }) =>
        setHeld((known) => known.filter(({ begun }) => begun.requestId !== requestId)),
      ),
    [],
  );
  useEffect(() => {
    if (!inFront) return undefined;
    let isHere = true;
    const lookAround = async () => {
      const found = await findHeldCoupons();
      if (isHere) setHeld(found);
      return found;
    };
    void lookAround().then(async (found) => {
      for (const each of found) {
        if (!isHere || askedAbout.current.has(each.begun.requestId)) continue;
        askedAbout.current.add(each.begun.requestId);
        await offerCouponsBack(each);
      }
    });
    // What has just been paid in the other app may take a moment to appear: nobody is asked whether to cancel that.
    const stopListening = onForeground(() => void lookAround());
    return () => {
      isHere = false;
      stopListening();
    };
  }, [inFront]);

  return held;
}
