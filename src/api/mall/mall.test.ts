/*
 * Checks what callers of the mall API receive when the sandbox server refuses, sends nothing or
 * answers in an unusual format. Most tests queue a fake reply, make a call and compare the whole
 * result, including the fallback data and the flags. Others check that a call is answered without
 * any request, or that a stored token survives. The token is stored again before each test,
 * because an expired session removes it.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { secureStorage } from '../../platform/storage/secureStorage';
import { NO_ANSWER_MESSAGE } from '../core/ApiResult';
import { TOKEN_KEY } from '../core/sessionKeys';
import { getQualificationTemplateImageUrl, getShopCategories, getShopCategoryQualifications } from './categories';
import { getMyMaterials } from './materials';
import { deleteMerchantGoods, getMerchantGoodsList } from './merchantGoods';
import { getMerchantMallCategories, removeMerchantMallCartItem } from './merchantMall';
import { getShopGoodsCategoriesForDisplay } from './shopGoods';

const sandbox = sandboxForEachTest();
beforeEach(() => secureStorage.setItem(TOKEN_KEY, 'token'));

/**
 * This is the fixed page from `emptyPage`. Its size stays 20 even though `loadGoods` asks for 50
 * and `loadMaterials` for 100 by default.
 */
const EMPTY_PAGE = { list: [], total: 0, page: 1, pageSize: 20 };
/**
 * The text in `data` must not reach the caller: the expected results contain the fallback data
 * instead, or no data when deleting.
 */
const refusal = { status: 409, body: { success: false, message: '库存不足', data: 'of the server' } };
const loadMaterials = () => getMyMaterials({ user_id: 7 });
const loadGoods = () => getMerchantGoodsList({ merchant_id: 7, pageSize: 50 });

// The same refusal gives different messages. The list of products shows the server's text, but
// `getShopCategories` and `getMyMaterials` set `hidesServerMessage` and show their own. For an
// empty response, materials use `emptyMessage`, which differs from their message for an HTTP
// error. `outcomeUnknown` is expected only if the response was empty or lost, since a refusal is a
// definite answer.
test.each([
  ['refusal with a message', { body: { success: false, message: '无权限' } }, loadGoods, { message: '无权限' }],
  ['empty response', { body: '' }, loadGoods, { message: '获取失败', data: EMPTY_PAGE, outcomeUnknown: true }],
  ['HTTP error for a list of products', refusal, loadGoods, { message: '库存不足', data: EMPTY_PAGE }],
  ['HTTP error when deleting a product', refusal, () => deleteMerchantGoods(4, 7), { message: '库存不足' }],
  ['HTTP error for public data', refusal, getMerchantMallCategories, { message: '库存不足', data: [] }],
  ['HTTP error for the categories of a shop', refusal, getShopCategories, { message: '获取分类失败', data: [] }],
  [
    'HTTP error for the required licences',
    refusal,
    () => getShopCategoryQualifications([3]),
    { message: '库存不足', data: [] },
  ],
  [
    'no response for public data',
    { lost: true },
    getShopCategories,
    { message: NO_ANSWER_MESSAGE, data: [], outcomeUnknown: true },
  ],
  [
    'no response for a list of products',
    { lost: true },
    loadGoods,
    { message: NO_ANSWER_MESSAGE, data: EMPTY_PAGE, outcomeUnknown: true },
  ],
  [
    'expired session',
    { status: 401, body: {} },
    loadGoods,
    { message: SESSION_ENDED_MESSAGE, data: EMPTY_PAGE, requiresLogin: true },
  ],
  [
    'empty response for materials',
    { body: '' },
    loadMaterials,
    { message: '获取失败', data: EMPTY_PAGE, outcomeUnknown: true },
  ],
  ['HTTP error for materials', refusal, loadMaterials, { message: '获取我的素材失败', data: EMPTY_PAGE }],
])(
  'after a failed request to the mall, returns a message that users can understand: %s',
  async (_, response, call, expected) => {
    // Must come before the call, which would otherwise get the sandbox's normal answer.
    sandbox.server.fakeReplies.add(response);
    // `toEqual` treats an undefined field like a missing one, but an unexpected flag such as
    // `requiresLogin: true` fails the row.
    expect(await call()).toEqual({ success: false, ...expected });
  },
);

test("a 401 response to a request without a token doesn't sign the user out", async () => {
  // The other token in the body would show up below if the response to a visitor could renew the
  // session.
  sandbox.server.fakeReplies.add({ status: 401, body: { token: 'other' } });
  await getShopCategories();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('token');
  // Has to come second, because this call is made for the merchant and does remove the token. It
  // shows that the first check doesn't pass merely because tokens are never removed.
  await loadGoods();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
});

test('refuses to remove a cart item without an id', async () => {
  expect(await removeMerchantMallCartItem('', 7)).toEqual({ success: false, message: '删除失败' });
  // Proves that the failure above was produced in the app, without reaching the server.
  expect(sandbox.server.requests).toEqual([]);
});

test("doesn't ask the server for required licences before the shop has chosen a category", async () => {
  expect(await getShopCategoryQualifications([])).toEqual({ success: true, message: '', data: [] });
  expect(sandbox.server.requests).toEqual([]);
});

// Text ids become numbers, `id` stands in for a missing `category_id`, and a category without a
// name is called 未分类. An object instead of a list counts as an empty list, but null counts as a
// failure.
test.each([
  [
    { data: [{ category_id: '3', category_name: '面食' }, { id: 4 }] },
    {
      success: true,
      message: 'ok',
      data: [
        { id: 3, name: '面食' },
        { id: 4, name: '未分类' },
      ],
    },
  ],
  [
    { success: true, data: {} },
    { success: true, data: [] },
  ],
  [{ data: null }, { success: false, data: [] }],
])('reads the categories of a shop from responses in different formats: %j', async (body, expected) => {
  sandbox.server.fakeReplies.add({ body });
  expect(await getShopGoodsCategoriesForDisplay(7)).toEqual(expected);
});

test('builds the full URL of the sample picture for a required licence', () => {
  const address = getQualificationTemplateImageUrl('/samples/food.jpg');
  // The pattern leaves the port open and requires exactly one slash between host and path.
  expect(address).toMatch(/^http:\/\/127\.0\.0\.1:\d+\/samples\/food\.jpg$/);
  // Surrounding spaces and a missing leading slash make no difference to the address.
  expect(getQualificationTemplateImageUrl(' samples/food.jpg ')).toBe(address);
  expect(getQualificationTemplateImageUrl('https://cdn.example/food.jpg')).toBe('https://cdn.example/food.jpg');
  // Values that aren't text, and text that is blank after trimming, give null rather than the bare
  // host address.
  expect([null, 7, ' '].map(getQualificationTemplateImageUrl)).toEqual([null, null, null]);
});
