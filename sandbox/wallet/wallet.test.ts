/*
 * Checks that money is neither lost nor created when it moves through the wallet: by dividends,
 * counter orders, withdrawals, refunds and commissions. The tests act through `apiService` as the
 * signed-in user, or directly on the state of the sandbox's server. Many then compare the balance
 * stored in the account with the sum of the ledger, because the two are kept separately and must
 * agree. The expected figures build on the demo data, in which 林晓雨 starts with 268.5.
 */
import { apiService } from '../../src/api/ApiService';
import { TOKEN_KEY } from '../../src/api/core/sessionKeys';
import { secureStorage } from '../../src/platform/storage/secureStorage';
import { roundToCents } from '../../src/services/formats/money';
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../tests/testShops';
import { Chat } from '../chat/Chat';
import { CounterOrders } from '../payment/CounterOrders';
import { findShopByOwner } from '../shops/shopList';
import { TalentEarnings } from '../talents/TalentEarnings';
import { BankCards } from './BankCards';
import { CouponLedger } from './CouponLedger';
import { getDividendTotal, getInstalments, getUnpaidDividend, INSTALMENT_COUNT, payNextInstalment } from './dividends';

const sandbox = sandboxForEachTest();
/**
 * Looks the user up at each call, so that it reads from the server that the sandbox holds at that
 * moment.
 */
const lin = () => sandbox.server.users.findByPhone('13800000001')!;
/** Coupons that a refund couldn't take back from 林晓雨. Her next dividends pay them off. */
const LINS_DEBT = 3.6;
/**
 * Rounds because decimals don't add up exactly in binary: 0.1 + 0.2 gives 0.30000000000000004, and
 * `toBe` would reject it.
 */
const sum = (amounts: number[]) => roundToCents(amounts.reduce((total, amount) => total + amount, 0));

// Signs 林晓雨 in before each test. The arrow function returns the promise, so the test waits until
// the token is stored.
beforeEach(() => secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(lin())));

/** Returns the sum of all entries, which must equal the balance. */
const sumLedger = (user = lin()) =>
  sum(
    sandbox.server
      .getState(CouponLedger)
      .entriesOf(user)
      .map(({ amount }) => amount),
  );

test("each demo user's coupon balance equals the sum of their ledger", () => {
  for (const user of sandbox.server.users.all()) expect(user.account.coupon_balance).toBe(sumLedger(user));
});

test('pays out exactly the dividends that were announced', async () => {
  const { data } = await apiService.getDividendRightRegionPools();
  const promised = sum(data!.list!.map(({ expectedDividend }) => Number(expectedDividend)));
  // An empty list would add up to 0, so this makes sure that dividends were announced at all.
  expect(promised).toBeGreaterThan(0);
  // Read the promise and the balance before the event, because the payout changes the balance.
  const before = sumLedger();
  sandbox.server.triggerEvent('分红到账');
  expect(sumLedger()).toBe(sum([before, promised, -LINS_DEBT]));
});

test('the coupon balance equals the sum of the ledger after a cancelled and a paid order', () => {
  const counterOrders = sandbox.server.getState(CounterOrders);
  const open = (id: string) =>
    counterOrders.create(
      { customer: lin(), shop: testShops.takesCoupons, amount: 40.1, coupons: 20.07, method: 'combined' },
      id,
    );
  expect(sumLedger()).toBe(268.5);

  counterOrders.close(open('cancelled'));
  // Closing the unpaid order must leave all 20.07 coupons with the customer.
  expect([lin().account.coupon_balance, sumLedger()]).toEqual([268.5, 268.5]);

  const paid = open('paid');
  counterOrders.pay(paid);
  // Pays every instalment of the order, each under its own period number, until nothing is owed.
  for (let period = 0; period < INSTALMENT_COUNT; period += 1)
    payNextInstalment(sandbox.server, paid, { poolPeriod: period });
  expect(getUnpaidDividend(paid)).toBe(0);
  // The instalments must add up to the total to the cent, even if it can't be divided evenly.
  expect(sum(getInstalments(paid))).toBe(getDividendTotal(paid));
  // 268.5 less 20.07 in coupons, plus 20.05 that comes back, is 268.48. The debt of 3.6 reduces
  // this to 264.88.
  const balance = sum([268.48, -LINS_DEBT]);
  expect([lin().account.coupon_balance, sumLedger()]).toEqual([balance, balance]);
});

test('charges the customer once if the same payment request arrives twice', async () => {
  const pay = () => apiService.payOfflineWithCoupon(getPayLinkToken(testShops.takesCoupons), 8.5, 'the same request');
  // The second call starts after the first has finished, so this covers a repeat and not two
  // simultaneous requests.
  const [first, second] = [await pay(), await pay()];
  // The server either returns the first order again, or refuses the second request as a repeat.
  expect([first.data!.order_no, undefined]).toContain(second.data?.order_no);
  // One charge leaves 268.5 − 8.5 = 260. A second would leave 251.5.
  expect([lin().account.coupon_balance, sumLedger()]).toEqual([260, 260]);
});

test('returns the money to the balance when a withdrawal is rejected', async () => {
  const [card] = sandbox.server.getState(BankCards).findByUser(lin());
  const apply = (amount: number, paymentPassword = '123456') =>
    apiService.applyWithdrawUnified({ role: 'consumer', amount, bankCardId: card!.id, paymentPassword });
  // One cent more than the balance, the smallest amount that must be refused.
  expect(await apply(268.51)).toMatchObject({ success: false, message: '可提现余额不足' });
  // The balance covers 100, so only the password can be the cause of this refusal.
  expect(await apply(100, '000000')).toMatchObject({ success: false, message: '支付密码错误' });
  expect(await apply(100.1)).toMatchObject({ success: true });
  // The money leaves the balance on application, before any review: 268.5 − 100.1 = 168.4. The two
  // refused attempts took nothing.
  expect([lin().account.coupon_balance, sumLedger()]).toEqual([168.4, 168.4]);

  sandbox.server.triggerEvent('最新的提现被拒绝');
  expect([lin().account.coupon_balance, sumLedger()]).toEqual([268.5, 268.5]);
});

test('a payment at the counter increases the amount that the shop can withdraw', async () => {
  const { server } = sandbox;
  const chen = server.users.findByPhone('13800000002')!;
  // Replaces the token from `beforeEach`, so that the following API calls act for the merchant.
  await secureStorage.setItem(TOKEN_KEY, server.users.createToken(chen));
  const counterOrders = server.getState(CounterOrders);
  const shop = findShopByOwner(chen.profile.uuid)!;
  // Besides returning the balance and the sales, this checks at each call that the account, the
  // withdrawal screen and the ledger agree on the balance.
  const loadBalances = async () => {
    const { data: account } = await apiService.getMerchantAccount();
    const { data: context } = await apiService.getWithdrawUnifiedContext('merchant');
    // The large page is meant to bring the whole ledger in one reply, since a partial one wouldn't
    // add up to the balance.
    const { data: ledger } = await apiService.getBuzWalletTransactions({ pageSize: 10_000 });
    const rows = ledger!.list!.filter(({ amount }) => typeof amount === 'number');
    const { coupon_balance, order_sales_total } = account!;
    expect(context!.availableAmount).toBe(coupon_balance);
    // The rows hold amounts without a sign, so the type decides whether each is added or
    // subtracted.
    expect(sum(rows.map(({ type, amount }) => (type === 'income' ? 1 : -1) * Number(amount)))).toBe(coupon_balance);
    return [coupon_balance, order_sales_total].map(Number);
  };
  const [balance, sales] = await loadBalances();

  const paid = counterOrders.create({ customer: lin(), shop, amount: 100, coupons: 40, method: 'combined' }, 'lunch');
  counterOrders.pay(paid);
  // The shop gets 34 of the 40 yuan in coupons, because it gives 15 % in points. It also gets the provider's fee back.
  expect(await loadBalances()).toEqual([sum([balance!, 34, 0.36]), sum([sales!, 100])]);
  // The refund must undo the 34 in coupons, the 0.36 and the 100 in sales.
  counterOrders.refund(paid);
  expect(await loadBalances()).toEqual([balance, sales]);
});

test('after a refund, takes back the commission of the person who recommended the customer', () => {
  const { users } = sandbox.server;
  const talent = users.findByUuid('person-azhe')!;
  const consumer = users.all().find(({ recommenderId }) => recommenderId === talent.profile.uuid)!;
  const getTotals = () => [
    consumer.account.consumed_amount,
    talent.account.coupon_balance,
    sandbox.server.getState(TalentEarnings).getTotals(talent),
  ];
  const before = getTotals();
  const counterOrders = sandbox.server.getState(CounterOrders);
  const order = { customer: consumer, shop: testShops.takesCoupons, amount: 80, coupons: 0, method: 'alipay' } as const;
  const paid = counterOrders.create(order, 'refunded later');
  counterOrders.pay(paid);
  // Proves that the payment changed the totals. Otherwise the comparison after the refund could
  // pass without anything having been taken back.
  expect(getTotals()).not.toEqual(before);
  counterOrders.refund(paid);
  expect(getTotals()).toEqual(before);
  const [told] = sandbox.server.getState(Chat).getHistory(consumer.profile.uuid, 'c2c_vaxo_orders', 1);
  // Searches the message as JSON, so the test doesn't depend on which field holds the text.
  expect(JSON.stringify(told)).toContain('订单已退款');
});
