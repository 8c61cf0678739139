/*
 * Tests apiService and two functions of the mall against the sandbox's fake server. A test usually
 * registers the server's replies, makes one call, and then checks the result, the recorded
 * requests or both. The request checks matter where a call must be stopped before it reaches the
 * server, since a result alone doesn't show that.
 */
import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { apiService } from './ApiService';
import type { ApiResult } from './core/ApiResult';
import { getMerchantMallCart, getMerchantMallGoods } from './mall/merchantMall';

const sandbox = sandboxForEachTest();

/**
 * Reads the list at the time of the call, so a test sees the requests made up to that point.
 */
const getRequests = () => sandbox.server.requests;

// A refund takes two requests: the check, then the execution. The stage in the result tells which
// of them the answer comes from.
describe('refund of a payment at the counter', () => {
  const CHECK = '/user/buz/offline-orders/refund/check';
  const EXECUTE = '/user/buz/offline-orders/refund/execute';
  const refund = () => apiService.runBuzOfflineOrderRefund('LM1', '多付了');
  const fakeAnswer = (path: string, body: object) => sandbox.server.fakeReplies.add({ path, body });

  test('refunds the order after the server has allowed it', async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    fakeAnswer(EXECUTE, { success: true, data: { orderNo: 'LM1', refundSeqno: 'R1', refundedAmount: 8 } });
    expect(await refund()).toEqual({
      success: true,
      data: { stage: 'execute', canRefund: true, reason: 'OK', orderNo: 'LM1', refundSeqno: 'R1', refundedAmount: 8 },
    });
  });

  // Each row holds a title, the reply to the check and the expected fields besides success: false.
  // The server's own message wins over the default text, and a missing data object counts as a
  // refusal.
  test.each([
    ["the server can't check the order", { success: false }, { message: '退款资格校验失败', data: { stage: 'check' } }],
    [
      "the server doesn't allow it",
      { success: true, data: { canRefund: false, reason: 'LATE', message: '已超过退款期限' } },
      {
        message: '已超过退款期限',
        data: { stage: 'check', canRefund: false, reason: 'LATE', message: '已超过退款期限' },
      },
    ],
    [
      'the check returns no data',
      { success: true },
      { message: '当前订单不可退款', data: { stage: 'check', canRefund: false } },
    ],
  ])('requests no refund when %s', async (_, check, expected) => {
    fakeAnswer(CHECK, check);
    expect(await refund()).toEqual({ success: false, ...expected });
    // The path of the execution must be absent: no money may move unless the check has allowed it.
    expect(getRequests().map(({ path }) => path)).toEqual([CHECK]);
  });

  test("returns the server's message if it allows the refund at first, but then refuses it", async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    fakeAnswer(EXECUTE, { success: false, message: '余额不足' });
    // toEqual also rules out outcomeUnknown: true here, because a plain refusal is a definite
    // answer.
    expect(await refund()).toEqual({ success: false, message: '余额不足', data: { stage: 'execute' } });
  });

  test('after a server error, reports the outcome of the refund as unknown', async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    sandbox.server.fakeReplies.add({ path: EXECUTE, status: 500, body: { success: false, message: '渠道余额不足' } });
    // Unlike a refusal, a status of 500 leaves open whether the money was refunded. The server's
    // words are therefore expected in serverText.
    expect(await refund()).toMatchObject({ success: false, outcomeUnknown: true, serverText: '渠道余额不足' });
  });
});

// A longitude of 0 is a known coordinate and must be sent as '0', so a check for truthy values
// would break the first row. Blank strings count as unknown.
test.each([
  [
    'its coordinates if both are known',
    { city: '贵阳市', latitude: '26.5', longitude: 0 },
    { latitude: '26.5', longitude: '0' },
  ],
  ['its name if the coordinates are blank', { city: '贵阳市', latitude: '', longitude: '' }, { city: '贵阳市' }],
])('looks up a city by %s', async (_, place, query) => {
  await apiService.resolveCityId(place);
  expect(getRequests()[0]?.query).toEqual(query);
});

// The calls are wrapped in functions, so that they run inside the test and not while the table is
// built. The card number has only five digits once its spaces are removed, which is no error: the
// result is a success with null.
test.each([
  [
    'a province without a city',
    () => apiService.resolveCityId({ province: '贵州省' }),
    { success: false, data: { id: null } },
  ],
  ['only the first digits of a bank card', () => apiService.getBankCardBin('62 22 0'), { success: true, data: null }],
  ['empty ids of shop owners', () => apiService.getMerchantInfoByOwnerUuids(['', '']), { success: true, data: {} }],
])('sends no request if the input is incomplete: %s', async (_, call, expected) => {
  expect(await call()).toMatchObject(expected);
  expect(getRequests()).toEqual([]);
});

// Some methods are passed detached from apiService, so they have to work without it as their
// receiver.
test.each<[string, unknown, () => Promise<ApiResult>, unknown]>([
  ['list', null, apiService.getMyOfflineOrders, { list: [] }],
  ['list with a total', { list: null, total: 0 }, apiService.getMyOfflineOrders, { list: [], total: 0 }],
  ['list without a record around it', [], apiService.getMyOfflineOrders, { list: [] }],
  ['addresses', undefined, apiService.getAddresses, []],
  ['products of the mall', null, () => getMerchantMallGoods(), { list: [] }],
  ['cart of the mall', null, () => getMerchantMallCart(7), []],
  ['user profile', null, apiService.getUserProfile, null],
])('returns empty data if a successful response contains none: %s', async (_, data, call, expected) => {
  sandbox.server.fakeReplies.add({ body: { success: true, data } });
  // The empty value depends on the call: a record with an empty list, a plain empty array, or null
  // for the profile. A total sent by the server is kept, even if it is 0.
  expect((await call()).data).toEqual(expected);
});

test('requests at most 50 merchants at once', async () => {
  await apiService.getMerchantInfoByOwnerUuids(Array.from({ length: 60 }, (_, index) => `u${index}`));
  expect(getRequests()[0]?.query.uuids?.split(',')).toHaveLength(50);
});

test("ignores the date filter of a shop's orders if the end date is missing", async () => {
  await apiService.getMyShopOfflineOrders({ startDate: '2026-01-01', endDate: ' ', page: 1.5, pageSize: 20 });
  // The blank end date removes the start date as well. The page 1.5 is dropped because it isn't a
  // whole number.
  expect(getRequests()[0]?.query).toEqual({ pageSize: '20' });
});

test('gives each payment its own request id', async () => {
  const payment = { share: 's1', amount: 8, payChannel: 'alipay' };
  await apiService.payOfflineAggregate(payment);
  await apiService.payOfflineAggregate(payment);
  // The payments are identical, so only the generated id can tell the two requests apart.
  const [first, second] = getRequests().map(({ body }) => (body as { request_id: string }).request_id);
  expect(first).toMatch(/^offline_aggregate_/);
  expect(second).not.toBe(first);
});

test("an empty id doesn't delete the whole browsing history", async () => {
  expect(await apiService.deleteHistory('')).toMatchObject({ success: false });
  expect(getRequests()).toEqual([]);
});

test('refuses a promotion page whose key is a path to another address on the server', async () => {
  await apiService.getMarketingPromoPage();
  await apiService.getMarketingPromoPage('..');
  // The single path belongs to the call without a key; the call with '..' must not add a second
  // one.
  expect(getRequests().map(({ path }) => path)).toEqual(['/api/public/marketing-promo-pages/']);
});

test('shortens a long search text without cutting an emoji in half', async () => {
  // The emoji takes up two UTF-16 units, here the 64th and 65th. A cut after 64 units would leave
  // half of it, so the whole emoji has to go.
  await apiService.getTalentGroupBuyProducts({ q: `${'杯'.repeat(63)}😀` });
  expect(getRequests()[0]?.query.q).toBe('杯'.repeat(63));
});
