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

const EMPTY_PAGE = { list: [], total: 0, page: 1, pageSize: 20 };
const refusal = { status: 409, body: { success: false, message: '库存不足', data: 'of the server' } };
const loadMaterials = () => getMyMaterials({ user_id: 7 });
const loadGoods = () => getMerchantGoodsList({ merchant_id: 7, pageSize: 50 });

test.each([
  [
    'a refusal in an answer stays as it is',
    { body: { success: false, message: '无权限' } },
    loadGoods,
    { message: '无权限' },
  ],
  ['an empty answer', { body: '' }, loadGoods, { message: '获取失败', data: EMPTY_PAGE, outcomeUnknown: true }],
  ['an error of a merchant’s call', refusal, loadGoods, { message: '库存不足', data: EMPTY_PAGE }],
  ['an error without a fallback', refusal, () => deleteMerchantGoods(4, 7), { message: '库存不足' }],
  ['an error of a public call', refusal, getMerchantMallCategories, { message: '库存不足', data: [] }],
  ['an error whose reason is not for users', refusal, getShopCategories, { message: '获取分类失败', data: [] }],
  [
    'an error whose reason may be that there are none',
    refusal,
    () => getShopCategoryQualifications([3]),
    { message: '库存不足', data: [] },
  ],
  ['no answer', { lost: true }, getShopCategories, { message: NO_ANSWER_MESSAGE, data: [], outcomeUnknown: true }],
  [
    'no answer to a merchant',
    { lost: true },
    loadGoods,
    { message: NO_ANSWER_MESSAGE, data: EMPTY_PAGE, outcomeUnknown: true },
  ],
  [
    'the end of the session',
    { status: 401, body: {} },
    loadGoods,
    { message: SESSION_ENDED_MESSAGE, data: EMPTY_PAGE, requiresLogin: true },
  ],
  [
    'an empty list of materials',
    { body: '' },
    loadMaterials,
    { message: '获取失败', data: EMPTY_PAGE, outcomeUnknown: true },
  ],
  ['a failed list of materials', refusal, loadMaterials, { message: '获取我的素材失败', data: EMPTY_PAGE }],
])('%s', async (_, answer, call, expected) => {
  sandbox.server.fakeReplies.add(answer);
  expect(await call()).toEqual({ success: false, ...expected });
});

test('a 401 ends the session only for calls that carried its token', async () => {
  sandbox.server.fakeReplies.add({ status: 401, body: { token: 'other' } });
  await getShopCategories();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('token');
  await loadGoods();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
});

test('an empty id reaches no other endpoint', async () => {
  expect(await removeMerchantMallCartItem('', 7)).toEqual({ success: false, message: '删除失败' });
  expect(sandbox.server.requests).toEqual([]);
});

test('no categories need no qualifications', async () => {
  expect(await getShopCategoryQualifications([])).toEqual({ success: true, message: '', data: [] });
  expect(sandbox.server.requests).toEqual([]);
});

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
])('the categories of a shop are read from %j', async (body, expected) => {
  sandbox.server.fakeReplies.add({ body });
  expect(await getShopGoodsCategoriesForDisplay(7)).toEqual(expected);
});

test('the sample of a qualification has one address, however it is written', () => {
  const address = getQualificationTemplateImageUrl('/samples/food.jpg');
  expect(address).toMatch(/^http:\/\/127\.0\.0\.1:\d+\/samples\/food\.jpg$/);
  expect(getQualificationTemplateImageUrl(' samples/food.jpg ')).toBe(address);
  expect(getQualificationTemplateImageUrl('https://cdn.example/food.jpg')).toBe('https://cdn.example/food.jpg');
  expect([null, 7, ' '].map(getQualificationTemplateImageUrl)).toEqual([null, null, null]);
});
