import type { BuzWalletTransaction } from '../../../src/api/account/businessWallet';
import { isWithin, localTime } from '../../core/localTime';
import { signedIn, type Platform } from '../../core/Platform';
import { ok, page } from '../../core/replies';
import { shopOwnedBy } from '../../shops/shopList';
import { ShopLedger, type ShopEntry } from '../ShopLedger';

/** How a shop's money came and went. */
export function shopWallet(platform: Platform): void {
  const shopLedger = platform.of(ShopLedger);

  platform.on<'getBuzWalletTransactions'>(
    'GET /user/buz/wallet-transactions',
    signedIn(({ person, query, headers }) =>
      ok(
        page(
          shopLedger
            .of(shopOwnedBy(person.profile.uuid))
            .filter(({ at }) => isWithin(at, query.startDate, query.endDate))
            .map((entry) => asTransaction(entry, `http://${headers.host}`))
            .filter(fitting(query)),
          query,
        ),
      ),
    ),
  );
}

const fitting =
  ({ orderKeyword = '', ...query }: Record<string, string>) =>
  (row: BuzWalletTransaction) =>
    (['type', 'category', 'status'] as const).every(
      (field) => !query[field] || query[field] === 'all' || query[field] === row[field],
    ) && String(row.orderId ?? '').includes(orderKeyword);

function asTransaction(entry: ShopEntry, origin: string): BuzWalletTransaction {
  const { id, amount, at, order, shop, withdrawal, isOpen, ...words } = entry;
  return {
    ...words,
    id: String(id),
    type: amount < 0 ? 'expense' : 'income',
    amount: isOpen ? '核算中' : Math.abs(amount),
    status: isOpen || withdrawal?.status === 'pending' ? 'pending' : order?.frozen ? 'frozen' : 'completed',
    time: localTime(at),
    remark: withdrawal?.reason,
    orderId: order?.orderNo,
    merchantId: shop.id,
    shopName: shop.row.name,
    shopAvatar: origin + shop.row.image,
    consumerNickname: order?.person.profile.nickname,
  };
}
