import { useState } from 'react';

import { readNumber } from '../../../api/core/fields';
import { cleanAmountText, floorToCents, parseAmount, roundToCents } from '../../../services/formats/money';
import { calculateBill } from '../../../services/payment/bill';
import { useAppSelector } from '../../../store/useAppSelector';

/** Holds the typed amount, and calculates how the user can pay it. */
export function useBill(takesCoupons: boolean, presetAmount?: number) {
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const balance = floorToCents(readNumber(account?.coupon_balance) ?? 0);
  const [amountText, setAmountText] = useState(() =>
    String((presetAmount && presetAmount > 0 && roundToCents(presetAmount)) || ''),
  );
  /** The coupon amount that the user typed. Undefined: use as many coupons as possible. */
  const [couponText, setCouponText] = useState<string>();

  const wantedCoupons = couponText === undefined ? undefined : parseAmount(couponText);
  const bill = calculateBill({ amountText, balance, takesCoupons, wantedCoupons });
  if (bill.mode !== 'combined' && couponText !== undefined) setCouponText(undefined);
  /**
   * Ignore the typed coupon amount if it is more than the available coupons: the user may have spent some on another
   * device since.
   */
  const typedCoupons = wantedCoupons !== undefined && wantedCoupons <= bill.couponCap ? couponText : undefined;

  return {
    bill,
    /** Whether the balance is still unknown, which doesn't mean that it is zero. */
    isBalanceMissing: !account,
    amountText,
    setAmountText,
    couponText: typedCoupons ?? String(bill.coupons || ''),
    changeCoupons: (typed: string) => setCouponText(cleanAmountText(typed)),
    handleUseAllCoupon: () => setCouponText(undefined),
  };
}
