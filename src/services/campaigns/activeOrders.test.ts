/*
 * Runs the loader of running group buys, the paging beneath it and the progress rules against
 * canned server answers. Spies on `apiService` supply the rows, so conversion, paging and the
 * choice of the newest order run for real. The loader remembers, by user key, who has ever had
 * joined groups, and that memory outlasts a single test. A test that needs it empty must therefore
 * use a key of its own.
 */
import { apiService } from '../../api/ApiService';
import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { loadAllPages } from '../loadAllPages';
import { currentUserKey } from '../session/perUserList';
import { cutOneProgress, isGroupBuyActiveForCatalog, loadTalentCatalogActiveGroupBuy } from './activeOrders';
import { cutOneOrderFromApi } from './cutOneOrder';
import { groupBuyOrderFromApi } from './groupBuyOrder';

jest.mock('../session/perUserList');

/**
 * Counts as running by default: without a `paymentStatus`, the conversion derives `paid` from
 * `ongoing`. `more` is spread last so that it can override each default.
 */
const createOrder = (orderId: number, more: TalentOrderRow = {}): TalentOrderRow => ({
  orderId,
  productId: 501,
  status: 'ongoing',
  groupCount: 3,
  participants: 2,
  ...more,
});
const createAnswer = (list: TalentOrderRow[], total?: number): ApiResult<Rows<TalentOrderRow>> => ({
  success: true,
  data: { list, total },
});

// Puts the real `apiService` methods back, but doesn't empty the loader's set of users with joined
// groups.
afterEach(() => jest.restoreAllMocks());

test('shows the newest active group buy of each product', async () => {
  // Order 70 has the highest id, yet its cancelled payment must keep it from hiding a running
  // order of product 501.
  jest
    .spyOn(apiService, 'getMyTalentGroupBuyOrders')
    .mockResolvedValue(
      createAnswer([createOrder(41), createOrder(70, { status: 'pending_payment', paymentStatus: 'cancelled' })]),
    );
  // Order 41 is in both lists. It counts as the user's own, so `joined` must contain only 57.
  const joined = jest
    .spyOn(apiService, 'getMyJoinedTalentGroupBuyOrders')
    .mockResolvedValue(createAnswer([createOrder(57), createOrder(41)]));
  const { data } = await loadTalentCatalogActiveGroupBuy();
  // 57 wins over 41 as the newer order, and 2 / 3 = 66.7 % is rounded to 67.
  expect(data?.entries).toEqual(new Map([[501, { orderId: 57, progressPct: 67, progressHint: '已拼 2/3 人' }]]));
  expect([...data!.joined.keys()]).toEqual([57]);

  // If the joined groups are missing, the user might start a second order for the same product.
  joined.mockResolvedValue({ success: false, message: '网络连接失败' });
  expect(await loadTalentCatalogActiveGroupBuy()).toMatchObject({ success: false, message: '网络连接失败' });
});

test('lets the user start a new group buy after they have left one', async () => {
  jest.spyOn(apiService, 'getMyTalentGroupBuyOrders').mockResolvedValue(createAnswer([]));
  // Rows are filtered one by one, not by order id. Order 57 appears twice, as after leaving and
  // joining again, and its paid row must survive the cancelled one. A pending payment still holds
  // a place, so product 502 stays blocked, while 501 has no entry left.
  jest
    .spyOn(apiService, 'getMyJoinedTalentGroupBuyOrders')
    .mockResolvedValue(
      createAnswer([
        createOrder(60, { participantPaymentStatus: 'cancelled' }),
        createOrder(59, { participantPaymentStatus: 'expired' }),
        createOrder(58, { productId: 502, participantPaymentStatus: 'pending' }),
        createOrder(57, { productId: 503, participantPaymentStatus: 'cancelled' }),
        createOrder(57, { productId: 503, participantPaymentStatus: 'paid' }),
      ]),
    );
  const { data } = await loadTalentCatalogActiveGroupBuy();
  expect([...data!.entries.keys()].toSorted()).toEqual([502, 503]);
});

test("shows the user's own group buy even if they have never joined another one", async () => {
  // The first tests have already recorded joined groups under the key they ran with. For such a
  // user, the "not found" answer below would be an error.
  jest.mocked(currentUserKey).mockReturnValue('a newcomer');
  const nothing = { success: false, message: '暂无参团记录' };
  const own = jest.spyOn(apiService, 'getMyTalentGroupBuyOrders').mockResolvedValue(createAnswer([createOrder(41)]));
  const joined = jest.spyOn(apiService, 'getMyJoinedTalentGroupBuyOrders').mockResolvedValue(nothing);
  expect((await loadTalentCatalogActiveGroupBuy()).data?.entries.get(501)?.orderId).toBe(41);

  // In each of these cases, an incomplete list could make the user pay for a second group buy.
  joined.mockResolvedValue({ success: false, message: '系统繁忙，请稍后再试' });
  expect(await loadTalentCatalogActiveGroupBuy()).toMatchObject({ success: false });
  own.mockResolvedValue(nothing);
  // This call fails because the user's own list has no "not found" exception. It still records the
  // newcomer as having joined a group, since that happens before the failures are checked.
  joined.mockResolvedValue(createAnswer([createOrder(57)]));
  expect(await loadTalentCatalogActiveGroupBuy()).toMatchObject({ success: false });
  own.mockResolvedValue(createAnswer([]));
  // The same answers for the joined list passed at the start of this test. They fail now because
  // the call before has listed order 57 for this user, so the order of these steps matters.
  joined.mockResolvedValue(nothing);
  expect(await loadTalentCatalogActiveGroupBuy()).toMatchObject({ success: false });
});

const PAGE = Array.from({ length: 50 }, (_, index) => createOrder(index + 1));
// The pages hold 50, 50 and 20 rows. A total of 120 takes three reads and a total of 50 takes one.
// Without a total, reading goes on until the short page, unless `stopsWithoutTotal` ends it after
// the first, even a full one.
test.each([
  [{ total: 120, stopsWithoutTotal: true }, 3],
  [{ total: undefined, stopsWithoutTotal: true }, 1],
  [{ total: undefined }, 3],
  [{ total: 50 }, 1],
])('stops loading a list after its last page: %j', async ({ total, ...rule }, pages) => {
  const read = jest.fn(async ({ page = 1 }) => createAnswer(page < 3 ? PAGE : PAGE.slice(0, 20), total));
  await loadAllPages(read, { maxPages: 8, ...rule });
  expect(read).toHaveBeenCalledTimes(pages);
});

test('keeps the rows that were loaded before a page failed', async () => {
  const read = jest.fn(async ({ page = 1 }) =>
    page === 1 ? createAnswer(PAGE, 120) : { success: false, message: '超时' },
  );
  const { rows, failure } = await loadAllPages<TalentOrderRow>(read, { maxPages: 8 });
  // The caller gets both the rows and the failure, and must check `failure` before treating the
  // rows as complete.
  expect([rows.length, failure?.message]).toEqual([50, '超时']);
});

test("returns all rows even if the server's total is too high", async () => {
  // The empty second page repeats the total of 100. It counts as the end of the list, so no
  // failure is reported for the other 50.
  const read = async ({ page = 1 }) => createAnswer(page === 1 ? PAGE : [], 100);
  expect(await loadAllPages<TalentOrderRow>(read, { maxPages: 8 })).toEqual({ rows: PAGE });
});

test('reports that rows are missing if a later page is empty', async () => {
  // Here the empty page carries no total, while page 1 announced 120 rows. The 70 absent rows must
  // be reported, or 50 would pass for the full list.
  const read = async ({ page = 1 }) => (page === 1 ? createAnswer(PAGE, 120) : { success: true, data: { list: [] } });
  expect(await loadAllPages<TalentOrderRow>(read, { maxPages: 8 })).toMatchObject({
    rows: { length: 50 },
    failure: { success: false },
  });
});

// Heads are capped at the target, so 12 of 10 shows 10/10. At 0.49 yuan, 98.51 / 99 would round to
// 100 %, but something is left to pay, so 99 is shown. The chained subtraction can leave a tiny
// floating-point remainder that must count as 0 yuan. Equal prices must not lead to a division by
// zero.
test.each([
  [
    { targetHelpHeads: 10, helpHeadSum: 12 },
    { pct: 100, hint: '已砍 10/10 人头' },
  ],
  [
    { originalPrice: 100, targetPrice: 0, currentPrice: '65.00' },
    { pct: 35, hint: '已砍 35%' },
  ],
  [
    { originalPrice: 99, targetPrice: 0, currentPrice: '0.49' },
    { pct: 99, hint: '已砍 99%' },
  ],
  [
    { originalPrice: 99, targetPrice: 0, currentPrice: 99 - 33.3 - 33.3 - 32.4 },
    { pct: 100, hint: '已砍 100%' },
  ],
  [
    { originalPrice: 9, targetPrice: 9, currentPrice: 9 },
    { pct: 100, hint: '已可下单' },
  ],
  [
    { originalPrice: null, targetPrice: 0, currentPrice: 5 },
    { pct: 0, hint: '砍价中' },
  ],
])('shows how far the price has been bargained down: %j', (row, progress) => {
  expect(cutOneProgress(cutOneOrderFromApi(row))).toEqual(progress);
});

// Both the group's status and the payment must allow it: a refunded or expired payment frees the
// product even if the status still looks active.
test.each([
  [{ status: 'pending_payment' }, true],
  [{ status: 'ongoing' }, true],
  [{ status: 'success' }, false],
  [{ status: 'success', paymentStatus: 'refunded' }, false],
  [{ status: 'pending_payment', paymentStatus: 'expired' }, false],
  [{ status: 'ongoing', paymentStatus: 'refunded' }, false],
])('blocks a second group buy only while the first one is active: %j', (row, isActive) =>
  expect(isGroupBuyActiveForCatalog(groupBuyOrderFromApi(row))).toBe(isActive),
);
