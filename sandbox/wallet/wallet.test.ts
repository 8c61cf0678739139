import { apiService } from '../../src/api/ApiService';
import { TOKEN_KEY } from '../../src/api/core/sessionKeys';
import { secureStorage } from '../../src/platform/storage/secureStorage';
import { roundToCents } from '../../src/services/formats/money';
import { counters, shareOf } from '../../tests/counters';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { Chat } from '../chat/Chat';
import { CounterOrders } from '../payment/CounterOrders';
import { shopOwnedBy } from '../shops/shopList';
import { Earnings } from '../talents/Earnings';
import { BankCards } from './BankCards';
import { CouponLedger } from './CouponLedger';
import { dividendOf, instalmentsOf, payInstalment, PERIODS, unpaidOf } from './dividends';

const sandbox = sandboxForEachTest();
const lin = () => sandbox.platform.people.withPhone('13800000001')!;
const sum = (amounts: number[]) => roundToCents(amounts.reduce((total, amount) => total + amount, 0));

beforeEach(() => secureStorage.setItem(TOKEN_KEY, sandbox.platform.people.signIn(lin())));

/** What the ledger says must be in the purse. */
const written = (person = lin()) =>
  sum(
    sandbox.platform
      .of(CouponLedger)
      .of(person)
      .map(({ amount }) => amount),
  );

test('whoever is there from the start has what their ledger adds up to', () => {
  for (const person of sandbox.platform.people.all()) expect(person.account.coupon_balance).toBe(written(person));
});

test('the pools pay what they promise', async () => {
  const { data } = await apiService.getDividendRightRegionPools();
  const promised = sum(data!.list!.map(({ expectedDividend }) => Number(expectedDividend)));
  expect(promised).toBeGreaterThan(0);
  const before = written();
  sandbox.platform.happen('分红到账');
  expect(written()).toBe(sum([before, promised]));
});

test('the balance is what the ledger adds up to, whatever happens to an order', () => {
  const counterOrders = sandbox.platform.of(CounterOrders);
  const open = (id: string) =>
    counterOrders.open(
      { person: lin(), shop: counters.takesCoupons, amount: 40.1, coupons: 20.07, method: 'combined' },
      id,
    );
  expect(written()).toBe(268.5);

  counterOrders.close(open('cancelled'));
  expect([lin().account.coupon_balance, written()]).toEqual([268.5, 268.5]);

  const paid = open('paid');
  counterOrders.pay(paid);
  for (let period = 0; period < PERIODS; period += 1) payInstalment(sandbox.platform, paid, { poolPeriod: period });
  expect(unpaidOf(paid)).toBe(0);
  expect(sum(instalmentsOf(paid))).toBe(dividendOf(paid));
  expect([lin().account.coupon_balance, written()]).toEqual([268.48, 268.48]);
});

test('a payment that is sent twice is made once', async () => {
  const pay = () => apiService.payOfflineWithCoupon(shareOf(counters.takesCoupons), 8.5, 'the same request');
  const [first, second] = [await pay(), await pay()];
  // The second may be refused as a repeat.
  expect([first.data!.order_no, undefined]).toContain(second.data?.order_no);
  expect([lin().account.coupon_balance, written()]).toEqual([260, 260]);
});

test('a withdrawal leaves the balance at once, and comes back when it is refused', async () => {
  const [card] = sandbox.platform.of(BankCards).of(lin());
  const apply = (amount: number, paymentPassword = '123456') =>
    apiService.applyWithdrawUnified({ role: 'consumer', amount, bankCardId: card!.id, paymentPassword });
  expect(await apply(268.51)).toMatchObject({ success: false, message: '可提现余额不足' });
  expect(await apply(100, '000000')).toMatchObject({ success: false, message: '支付密码错误' });
  expect(await apply(100.1)).toMatchObject({ success: true });
  expect([lin().account.coupon_balance, written()]).toEqual([168.4, 168.4]);

  sandbox.platform.happen('最新的提现被拒绝');
  expect([lin().account.coupon_balance, written()]).toEqual([268.5, 268.5]);
});

test('a shop has one purse: what comes and goes at its counter is what it can withdraw', async () => {
  const { platform } = sandbox;
  const chen = platform.people.withPhone('13800000002')!;
  await secureStorage.setItem(TOKEN_KEY, platform.people.signIn(chen));
  const counterOrders = platform.of(CounterOrders);
  const shop = shopOwnedBy(chen.profile.uuid)!;
  const look = async () => {
    const { data: account } = await apiService.getMerchantAccount();
    const { data: context } = await apiService.getWithdrawUnifiedContext('merchant');
    const { data: ledger } = await apiService.getBuzWalletTransactions({ pageSize: 10_000 });
    const rows = ledger!.list!.filter(({ amount }) => typeof amount === 'number');
    const { coupon_balance, order_sales_total } = account!;
    expect(context!.availableAmount).toBe(coupon_balance);
    expect(sum(rows.map(({ type, amount }) => (type === 'income' ? 1 : -1) * Number(amount)))).toBe(coupon_balance);
    return [coupon_balance, order_sales_total].map(Number);
  };
  const [balance, sales] = await look();

  const paid = counterOrders.open({ person: lin(), shop, amount: 100, coupons: 40, method: 'combined' }, 'lunch');
  counterOrders.pay(paid);
  // 15 % of the coupons are points, and the provider's fee for the rest comes back.
  expect(await look()).toEqual([sum([balance!, 34, 0.36]), sum([sales!, 100])]);
  counterOrders.refund(paid);
  expect(await look()).toEqual([balance, sales]);
});

test('a refund takes back the talent’s part and the sum of orders, and tells the consumer', () => {
  const { people } = sandbox.platform;
  const talent = people.withUuid('person-azhe')!;
  const consumer = people.all().find(({ recommender }) => recommender === talent.profile.uuid)!;
  const figures = () => [
    consumer.account.consumed_amount,
    talent.account.coupon_balance,
    sandbox.platform.of(Earnings).figuresOf(talent),
  ];
  const before = figures();
  const counterOrders = sandbox.platform.of(CounterOrders);
  const order = { person: consumer, shop: counters.takesCoupons, amount: 80, coupons: 0, method: 'alipay' } as const;
  const paid = counterOrders.open(order, 'refunded later');
  counterOrders.pay(paid);
  expect(figures()).not.toEqual(before);
  counterOrders.refund(paid);
  expect(figures()).toEqual(before);
  const [told] = sandbox.platform.of(Chat).history(consumer.profile.uuid, 'c2c_vaxo_orders', 1);
  expect(JSON.stringify(told)).toContain('订单已退款');
});
