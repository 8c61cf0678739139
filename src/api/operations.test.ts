import { sandboxForEachTest } from '../../tests/sandboxForEachTest';
import { apiService } from './ApiService';
import type { ApiResult } from './core/ApiResult';
import { getMerchantMallCart, getMerchantMallGoods } from './mall/merchantMall';

const sandbox = sandboxForEachTest();

const getRequests = () => sandbox.server.requests;

describe('a refund', () => {
  const CHECK = '/user/buz/offline-orders/refund/check';
  const EXECUTE = '/user/buz/offline-orders/refund/execute';
  const refund = () => apiService.runBuzOfflineOrderRefund('LM1', '多付了');
  const fakeAnswer = (path: string, body: object) => sandbox.server.fakeReplies.add({ path, body });

  test('is carried out once the platform has agreed', async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    fakeAnswer(EXECUTE, { success: true, data: { orderNo: 'LM1', refundSeqno: 'R1', refundedAmount: 8 } });
    expect(await refund()).toEqual({
      success: true,
      data: { stage: 'execute', canRefund: true, reason: 'OK', orderNo: 'LM1', refundSeqno: 'R1', refundedAmount: 8 },
    });
  });

  test.each([
    ['the check fails', { success: false }, { message: '退款资格校验失败', data: { stage: 'check' } }],
    [
      'the order may not be refunded',
      { success: true, data: { canRefund: false, reason: 'LATE', message: '已超过退款期限' } },
      {
        message: '已超过退款期限',
        data: { stage: 'check', canRefund: false, reason: 'LATE', message: '已超过退款期限' },
      },
    ],
    [
      'the check says nothing',
      { success: true },
      { message: '当前订单不可退款', data: { stage: 'check', canRefund: false } },
    ],
  ])('stops when %s', async (_, check, expected) => {
    fakeAnswer(CHECK, check);
    expect(await refund()).toEqual({ success: false, ...expected });
    expect(getRequests().map(({ path }) => path)).toEqual([CHECK]);
  });

  test('tells that it failed after the check', async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    fakeAnswer(EXECUTE, { success: false, message: '余额不足' });
    expect(await refund()).toEqual({ success: false, message: '余额不足', data: { stage: 'execute' } });
  });

  test('tells why it broke off, without calling it refused', async () => {
    fakeAnswer(CHECK, { success: true, data: { canRefund: true } });
    sandbox.server.fakeReplies.add({ path: EXECUTE, status: 500, body: { success: false, message: '渠道余额不足' } });
    expect(await refund()).toMatchObject({ success: false, outcomeUnknown: true, serverText: '渠道余额不足' });
  });
});

test.each([
  ['a point before a name', { city: '贵阳市', latitude: '26.5', longitude: 0 }, { latitude: '26.5', longitude: '0' }],
  ['a name when the point is blank', { city: '贵阳市', latitude: '', longitude: '' }, { city: '贵阳市' }],
])('a city is looked up by %s', async (_, place, query) => {
  await apiService.resolveCityId(place);
  expect(getRequests()[0]?.query).toEqual(query);
});

test.each([
  ['a province alone', () => apiService.resolveCityId({ province: '贵州省' }), { success: false, data: { id: null } }],
  ['the first digits of a card', () => apiService.getBankCardBin('62 22 0'), { success: true, data: null }],
  ['no owners', () => apiService.getMerchantInfoByOwnerUuids(['', '']), { success: true, data: {} }],
])('%s is answered without a request', async (_, call, expected) => {
  expect(await call()).toMatchObject(expected);
  expect(getRequests()).toEqual([]);
});

test.each<[string, unknown, () => Promise<ApiResult>, unknown]>([
  ['rows', null, apiService.getMyOfflineOrders, { list: [] }],
  [
    'rows that are left out beside their number',
    { list: null, total: 0 },
    apiService.getMyOfflineOrders,
    { list: [], total: 0 },
  ],
  ['rows alone, in place of a record with them', [], apiService.getMyOfflineOrders, { list: [] }],
  ['a bare list', undefined, apiService.getAddresses, []],
  ['rows of the mall', null, () => getMerchantMallGoods(), { list: [] }],
  ['a bare list of the mall', null, () => getMerchantMallCart(7), []],
  ['a record', null, apiService.getUserProfile, null],
])('a yes without data: %s', async (_, data, call, expected) => {
  sandbox.server.fakeReplies.add({ body: { success: true, data } });
  expect((await call()).data).toEqual(expected);
});

test('fifty merchants at most are looked up at once', async () => {
  await apiService.getMerchantInfoByOwnerUuids(Array.from({ length: 60 }, (_, index) => `u${index}`));
  expect(getRequests()[0]?.query.uuids?.split(',')).toHaveLength(50);
});

test('half a range of dates filters no orders', async () => {
  await apiService.getMyShopOfflineOrders({ startDate: '2026-01-01', endDate: ' ', page: 1.5, pageSize: 20 });
  expect(getRequests()[0]?.query).toEqual({ pageSize: '20' });
});

test('each payment without an id of its own gets a fresh one', async () => {
  const payment = { share: 's1', amount: 8, payChannel: 'alipay' };
  await apiService.payOfflineAggregate(payment);
  await apiService.payOfflineAggregate(payment);
  const [first, second] = getRequests().map(({ body }) => (body as { request_id: string }).request_id);
  expect(first).toMatch(/^offline_aggregate_/);
  expect(second).not.toBe(first);
});

test('an empty id deletes nothing instead of everything', async () => {
  expect(await apiService.deleteHistory('')).toMatchObject({ success: false });
  expect(getRequests()).toEqual([]);
});

test('a promotion page without a key is still asked for, but no key leads to another endpoint', async () => {
  await apiService.getMarketingPromoPage();
  await apiService.getMarketingPromoPage('..');
  expect(getRequests().map(({ path }) => path)).toEqual(['/api/public/marketing-promo-pages/']);
});

test('a search that is cut within an emoji is sent without it', async () => {
  await apiService.getTalentGroupBuyProducts({ q: `${'杯'.repeat(63)}😀` });
  expect(getRequests()[0]?.query.q).toBe('杯'.repeat(63));
});
