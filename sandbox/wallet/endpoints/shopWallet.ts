/*
 * Lists the wallet transactions of a merchant's shop, filtered and paged. Entries come from
 * `ShopLedger` for the shop that the user owns, pass the date range and the other filters, and are
 * then turned into what the app expects. Filtering and display share the same derived fields, so a
 * transaction is shown with the type and status by which it was found.
 */
import type { BuzWalletTransaction } from '../../../src/api/account/businessWallet';
import { formatDateTime, isInDateRange } from '../../core/dates';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, paginateAs } from '../../core/replies';
import { findShopByOwner } from '../../shops/shopList';
import { ShopLedger, type ShopEntry } from '../ShopLedger';

export function addShopWalletEndpoints(server: LocalServer): void {
  const shopLedger = server.getState(ShopLedger);

  server.addEndpoint<'getBuzWalletTransactions'>(
    'GET /user/buz/wallet-transactions',
    requireSignIn(({ user, query, headers }) =>
      ok(
        paginateAs(
          shopLedger
            .entriesOf(findShopByOwner(user.profile.uuid))
            .filter((entry) => isInDateRange(entry.at, query.startDate, query.endDate) && fits(entry, query)),
          query,
          (entry) => asTransaction(entry, `http://${headers.host}`),
        ),
      ),
    ),
  );
}

/** Returns the fields by which merchants can filter the list. */
const getFilterFields = ({ amount, category, order, withdrawal, hasNoAmountYet }: ShopEntry) =>
  ({
    type: amount < 0 ? 'expense' : 'income',
    category,
    status: hasNoAmountYet || withdrawal?.status === 'pending' ? 'pending' : order?.freeze ? 'frozen' : 'completed',
  }) as const;

/**
 * An empty filter or `all` restricts nothing. Entries without an order count as having an empty
 * order number, so any keyword excludes them. For the status, pending comes before frozen, and
 * frozen before completed.
 */
function fits(entry: ShopEntry, { orderKeyword = '', ...query }: Record<string, string>): boolean {
  const filterFields = getFilterFields(entry);
  return (
    (['type', 'category', 'status'] as const).every(
      (field) => !query[field] || query[field] === 'all' || query[field] === filterFields[field],
    ) && (entry.order?.orderNo ?? '').includes(orderKeyword)
  );
}

function asTransaction(entry: ShopEntry, origin: string): BuzWalletTransaction {
  // Objects and raw values are taken out so that `words` carries just the remaining fields into
  // the reply. Those assigned after the spreads win over fields of the same name.
  const { id, amount, at, order, shop, withdrawal, hasNoAmountYet, ...words } = entry;
  // The amount loses its sign, and `type` tells income from expense: -50 is sent as 50 with
  // `expense`. While the amount isn't known, a text takes its place.
  return {
    ...words,
    ...getFilterFields(entry),
    id: String(id),
    amount: hasNoAmountYet ? '核算中' : Math.abs(amount),
    time: formatDateTime(at),
    remark: withdrawal?.reason,
    orderId: order?.orderNo,
    merchantId: shop.id,
    shopName: shop.row.name,
    shopAvatar: new URL(shop.row.image!, origin).href,
    consumerNickname: order?.customer.profile.nickname,
  };
}
