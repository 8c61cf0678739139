import { useState } from 'react';

import { readNumber } from '../../../api/core/fields';
import { cleanAmountText, readAmount, roundToCents, withoutDust } from '../../../services/formats/money';
import { makeBill } from '../../../services/payment/bill';
import { useAppSelector } from '../../../store/useAppSelector';

/** What is being paid, as far as it is typed, and how it can be paid. */
export function useBill(takesCoupons: boolean, presetAmount?: number) {
  const known = useAppSelector(({ user }) => readNumber(user.consumerAccount?.coupon_balance));
  const latestBalance = withoutDust(known ?? 0);
  const [heldBalance, setHeldBalance] = useState<number>();
  // Some may have come back since.
  const balance = Math.max(heldBalance ?? 0, latestBalance);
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
    isBalanceMissing: known === null && heldBalance === undefined,
    amountText,
    setAmountText,
    couponText: typedCoupons ?? String(bill.coupons || ''),
    changeCoupons: (typed: string) => setCouponText(cleanAmountText(typed)),
    /** What an unpaid order keeps, or a payment without an answer may have taken, stays on offer for the next try. */
    holdBalance: (isOpen: boolean) => setHeldBalance(isOpen ? balance : undefined),
    handleUseAllCoupon: () => setCouponText(undefined),
  };
}

export type BillState = ReturnType<typeof useBill>;
