import { useState } from 'react';

import { readNumber } from '../../../api/core/fields';
import { cleanAmountText, readAmount, roundToCents, wholeCents } from '../../../services/formats/money';
import type { BegunPayment } from '../../../services/payment/begunPayments';
import { couponsOnOffer, makeBill } from '../../../services/payment/bill';
import { useAppSelector } from '../../../store/useAppSelector';

/** What is being paid, as far as it is typed, and how it can be paid beside what is `open`. */
export function useBill(takesCoupons: boolean, open: BegunPayment[], presetAmount?: number) {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const balance = couponsOnOffer(wholeCents(readNumber(account?.coupon_balance) ?? 0), open);
  const [amountText, setAmountText] = useState(() =>
    String((presetAmount && presetAmount > 0 && roundToCents(presetAmount)) || ''),
  );
  /** The coupons' share once the consumer has changed it; otherwise as much as possible. */
  const [couponText, setCouponText] = useState<string>();

  const wantedCoupons = couponText === undefined ? undefined : readAmount(couponText);
  const bill = makeBill({ amountText, balance, takesCoupons, wantedCoupons });
  if (bill.mode !== 'combined' && couponText !== undefined) setCouponText(undefined);
  /** What was typed gives way when there are fewer coupons, or since some were spent elsewhere. */
  const typedCoupons = wantedCoupons !== undefined && wantedCoupons <= bill.couponCap ? couponText : undefined;

  return {
    bill,
    /** Nobody has said yet how many coupons there are. */
    isBalanceMissing: !account && balance === 0,
    amountText,
    setAmountText,
    couponText: typedCoupons ?? String(bill.coupons || ''),
    changeCoupons: (typed: string) => setCouponText(cleanAmountText(typed)),
    handleUseAllCoupon: () => setCouponText(undefined),
  };
}
