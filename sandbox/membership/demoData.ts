/*
 * Gives one demo user a past in the diamond ledger, with the exchanges that belong to it. The
 * wallet's demo data goes in first, then her balance is set to zero and built up again from dated
 * entries, ending where it began. Exchanges are stored apart from the entries, so their prices and
 * times have to agree with those in `moves`.
 */
import type { MemberOrder } from '../../src/api/account/membership';
import { daysAgo, formatDateTime } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { CounterOrders } from '../payment/CounterOrders';
import { addDemoData as addWalletDemoData } from '../wallet/demoData';
import { DiamondLedger } from './DiamondLedger';

/** Adds the diamonds that 林晓雨 earned and spent, and what she got for them. */
export function addDemoData(server: LocalServer): void {
  server.addDemoDataOnce(addWalletDemoData);
  const { users } = server;
  const diamonds = server.getState(DiamondLedger);
  const lin = users.findByPhone('13800000001')!;
  const { diamond_balance: balance } = lin.account;
  lin.account.diamond_balance = 0;

  // The `!` needs at least one counter order of hers by now. Its time dates the payment reward
  // below.
  const lastPayment = server
    .getState(CounterOrders)
    .listAll()
    .find(({ customer }) => customer === lin)!;
  // The check-ins run from 42 days ago to yesterday, so today's is still open to her.
  const moves: [amount: number, title: string, at: Date][] = [
    ...Array.from({ length: 42 }, (_, index): [number, string, Date] => [
      index % 7 === 6 ? 60 : 10,
      index % 7 === 6 ? '连续签到 7 天奖励' : '每日签到',
      daysAgo(42 - index, '08:05:00'),
    ]),
    [-420, '兑换 视频会员月卡', daysAgo(18, '21:16:00')],
    [-760, '兑换 当季混合花束', daysAgo(12, '10:22:00')],
    [-20, '幸运抽奖', daysAgo(5, '21:07:00')],
    [20, '完成一次线下付款', lastPayment.createdAt],
    [-380, '兑换 慢时光手冲咖啡券', daysAgo(3, '15:40:00')],
  ];
  // The check-ins give 36 × 10 + 6 × 60 = 720 and the other five moves -1560, so the sum is -840.
  // The opening entry is then the balance plus 840.
  const sum = moves.reduce((total, [amount]) => total + amount, 0);
  diamonds.addEntry(lin, balance - sum, '历史钻石结转', daysAgo(60));
  // `moves` is not in date order: the check-ins reach yesterday, past the exchanges listed after
  // them.
  for (const [amount, title, at] of moves.toSorted((a, b) => Number(a[2]) - Number(b[2])))
    diamonds.addEntry(lin, amount, title, at);

  const shipping_address = {
    receiver_name: '林晓雨',
    mobile: '13800000001',
    full_address: '贵州省贵阳市观山湖区云栖路 8 号 3 栋 1202',
  };
  const exchange = (days: number, time: string, order: Omit<MemberOrder, 'created_at'>) => {
    const at = daysAgo(days, time);
    diamonds.exchanges.push({ user: lin, at, order: { ...order, created_at: formatDateTime(at) } });
  };
  // Without a product_uuid, this exchange counts towards no product's limit.
  exchange(18, '21:16:00', {
    uuid: 'b70d5a91-3e64-4c88-8f12-6a9e04c7d233',
    product_name: '视频会员月卡',
    status: 'completed',
    diamond_price: '420',
    extra: { type: 'link', url: 'https://www.example.com/claim/5f20c1e8a7d94b', remark: '请在 30 天内领取' },
  });
  exchange(12, '10:22:00', {
    uuid: '4c1f08e2-71aa-4f0b-9c36-02d58be7a915',
    product_name: '当季混合花束',
    product_uuid: 'good-3',
    status: 'success',
    diamond_price: 760,
    extra: { type: 'logistics', shipping_address, company: '同城专送', tracking_no: 'TC88014720651' },
  });
  exchange(3, '15:40:00', {
    uuid: '9a3d7714-0c52-4b1e-8e6f-51b2c8f0aa07',
    product_name: '慢时光手冲咖啡券',
    product_uuid: 'good-1',
    status: 'completed',
    diamond_price: 380,
    extra: { type: 'code', code: 'MSG-7K2P-91QD' },
  });
}
