import type { BuzWalletTransaction } from '../../../src/api/account/businessWallet';
import { isWithin, localTime } from '../../core/localTime';
import { signedIn, type Platform } from '../../core/Platform';
import { ok, pageAs } from '../../core/replies';
import { shopOwnedBy } from '../../shops/shopList';
import { ShopLedger, type ShopEntry } from '../ShopLedger';

/** How a shop's money came and went. */
export function shopWallet(platform: Platform): void {
  const shopLedger = platform.of(ShopLedger);

  platform.on<'getBuzWalletTransactions'>(
    'GET /user/buz/wallet-transactions',
    signedIn(({ person, query, headers }) =>
      ok(
        pageAs(
          shopLedger
            .of(shopOwnedBy(person.profile.uuid))
            .filter((entry) => isWithin(entry.at, query.startDate, query.endDate) && fits(entry, query)),
          query,
          (entry) => asTransaction(entry, `http://${headers.host}`),
        ),
      ),
    ),
  );
}

/** What people can filter by. */
const standingOf = ({ amount, category, order, withdrawal, isOpen }: ShopEntry) =>
  ({
    type: amount < 0 ? 'expense' : 'income',
    category,
    status: isOpen || withdrawal?.status === 'pending' ? 'pending' : order?.frozen ? 'frozen' : 'completed',
  }) as const;

function fits(entry: ShopEntry, { orderKeyword = '', ...query }: Record<string, string>): boolean {
  const standing = standingOf(entry);
  return (
    (['type', 'category', 'status'] as const).every(
      (field) => !query[field] || query[field] === 'all' || query[field] === standing[field],
    ) && (entry.order?.orderNo ?? '').includes(orderKeyword)
  );
}

function asTransaction(entry: ShopEntry, origin: string): BuzWalletTransaction {
  const { id, amount, at, order, shop, withdrawal, isOpen, ...words } = entry;
  return {
    ...words,
    ...standingOf(entry),
    id: String(id),
    amount: isOpen ? '核算中' : Math.abs(amount),
    time: localTime(at),
    remark: withdrawal?.reason,
    orderId: order?.orderNo,
    merchantId: shop.id,
    shopName: shop.row.name,
    shopAvatar: origin + shop.row.image,
    consumerNickname: order?.person.profile.nickname,
  };
}
