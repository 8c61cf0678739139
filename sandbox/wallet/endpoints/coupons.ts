/*
 * Shows a user's coupon history and sums up what refunds still have to take back from them. Both
 * endpoints read the same `CouponLedger` and change nothing in it. Ledger entries first become
 * records for the app, with a type derived from their amounts, and are then filtered and paged.
 */
import type { CouponLedgerRecord } from '../../../src/api/account/coupons';
import { roundToCents } from '../../../src/services/formats/money';
import { formatDateTime } from '../../core/dates';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, paginate } from '../../core/replies';
import { CouponLedger, type CouponEntry } from '../CouponLedger';

/**
 * Adds the endpoints for the history of a user's coupon balance, and for amounts that refunds couldn't take back yet.
 */
export function addCouponEndpoints(server: LocalServer): void {
  const couponLedger = server.getState(CouponLedger);

  server.addEndpoint<'getCouponLedger'>(
    'GET /user/coupon-ledger',
    requireSignIn(({ user, query }) => {
      // Entries are converted before filtering because `type` isn't stored: `asRecord` works it
      // out.
      const rows = couponLedger.entriesOf(user).map(asRecord);
      return ok(
        paginate(
          rows.filter(({ type }) => !query.type || query.type === 'all' || type === query.type),
          query,
        ),
      );
    }),
  );

  server.addEndpoint<'getCouponClawbackDebtSummary'>(
    'GET /user/coupon-clawback-debt-summary',
    requireSignIn(({ user }) => {
      const debts = couponLedger.getDebts(user);
      // Rounds once, after adding up, so that floating-point remainders don't reach the reply.
      // Debts of 8.40 (recovered in full) and 7.20 (3.60 recovered) give totals of 15.60, 12.00
      // and 3.60, and one open debt.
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

/**
 * Turns signed ledger amounts into a type and an amount without sign: -2.4 becomes an expense of
 * 2.4. An entry that books 0 but has 8.4 owed becomes pending with 8.4, as `owed` takes precedence
 * over `amount`.
 */
function asRecord({
  id,
  amount,
  owed,
  description,
  at,
  bizType,
  orderNo,
  order,
  user,
}: CouponEntry): CouponLedgerRecord {
  // Entries without an order have no shop. Spreading `undefined` below adds nothing, so the shop
  // fields are then absent instead of empty.
  const shop = order?.shop;
  return {
    id,
    type: owed ? 'pending' : amount < 0 ? 'expense' : 'income',
    amount: owed ?? Math.abs(amount),
    description,
    time: formatDateTime(at),
    bizType,
    orderNo: order?.orderNo ?? orderNo,
    ...(shop && {
      merchantId: shop.id,
      shopName: shop.row.name,
      shopAddress: shop.row.address,
      cityName: shop.city.name,
      regionName: shop.area.name,
      consumerNickname: user.profile.nickname,
    }),
  };
}
