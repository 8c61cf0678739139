import type { CouponLedgerRecord } from '../../../src/api/account/coupons';
import { roundToCents } from '../../../src/services/formats/money';
import { localTime } from '../../core/localTime';
import { signedIn, type Platform } from '../../core/Platform';
import { ok, page } from '../../core/replies';
import { CouponLedger, type CouponEntry } from '../CouponLedger';

/** The coupons that people hold, and how they came and went. */
export function coupons(platform: Platform): void {
  const couponLedger = platform.of(CouponLedger);

  platform.on<'getCouponLedger'>(
    'GET /user/coupon-ledger',
    signedIn(({ person, query }) => {
      const rows = couponLedger.of(person).map(asRecord);
      return ok(
        page(
          rows.filter(({ type }) => !query.type || query.type === 'all' || type === query.type),
          query,
        ),
      );
    }),
  );

  platform.on<'getCouponClawbackDebtSummary'>(
    'GET /user/coupon-clawback-debt-summary',
    signedIn(({ person }) => {
      const debts = couponLedger.debtsOf(person);
      const total = (read: (debt: (typeof debts)[number]) => number) =>
        roundToCents(debts.reduce((sum, debt) => sum + read(debt), 0));
      const open = debts.filter(({ owed, recovered }) => owed > recovered);
      return ok({
        debtAmountTotal: total(({ owed }) => owed),
        recoveredAmountTotal: total(({ recovered }) => recovered),
        remainingAmountTotal: total(({ owed, recovered }) => owed - recovered),
        openCount: open.length,
        list: open.map(({ id, orderNo, owed, recovered }) => ({
          id,
          sourceOrderNo: orderNo,
          remainingAmount: roundToCents(owed - recovered),
        })),
      });
    }),
  );
}

function asRecord({
  id,
  amount,
  owed,
  description,
  at,
  bizType,
  orderNo,
  order,
  person,
}: CouponEntry): CouponLedgerRecord {
  const shop = order?.shop;
  return {
    id,
    type: owed ? 'pending' : amount < 0 ? 'expense' : 'income',
    amount: owed ?? Math.abs(amount),
    description,
    time: localTime(at),
    bizType,
    orderNo: order?.orderNo ?? orderNo,
    ...(shop && {
      merchantId: shop.id,
      shopName: shop.row.name,
      shopAddress: shop.row.address,
      cityName: shop.city.name,
      regionName: shop.area.name,
      consumerNickname: person.profile.nickname,
    }),
  };
}
