import { useEffect, useEffectEvent } from 'react';

import { useLatest } from '../../../hooks/useLatest';
import { onForeground } from '../../../platform/device/foreground';
import { useInFront } from '../../../services/navigation/useInFront';
import { begunPayments, isUnpayable, type BegunPayment } from '../../../services/payment/begunPayments';
import { counterPayments } from '../../../services/payment/counterPayments';
import { ONE_VISIT_MS } from '../../../services/payment/outsidePayment';
import { ageOf } from '../../../services/settle/unsettled';

/** What was begun at counters and has no known end. Whenever people see this page, it is looked for. */
export function useOpenPayments(share: string, known: BegunPayment[]) {
  const inFront = useInFront();
  const { latest: open = known, run: readOpen } = useLatest({ inFront }, () => begunPayments.list());
  const readAgain = useEffectEvent(() => void readOpen());

  useEffect(() => counterPayments.onEnd(() => readAgain()), []);
  useEffect(() => {
    if (!inFront) return undefined;
    void counterPayments.lookAround();
    return onForeground(() => void counterPayments.lookAround());
  }, [inFront]);

  const inWechat = open.find(({ thing }) => thing.payment.share === share && thing.payment.kind === 'wechat');
  const isRecent = inWechat && !isUnpayable(inWechat) && ageOf(inWechat) < ONE_VISIT_MS;
  useEffect(() => {
    if (!isRecent) return undefined;
    const timer = setTimeout(() => readAgain(), ONE_VISIT_MS);
    return () => clearTimeout(timer);
  }, [isRecent]);

  return {
    open,
    readOpen,
    /** People may have just come back from there with it. */
    inWechat: isRecent ? inWechat : undefined,
  };
}
