import { addMerchantGoods, getMerchantGoodsList } from '../../../api/mall/merchantGoods';
import { ask } from '../../../platform/alerts/ask';
import { storage } from '../../../platform/storage/storage';
import { login } from '../../../services/session/session';
import { addGoods, isAnotherWanted } from './addGoods';
import { draftOf, EMPTY } from './goodsForm';

jest.mock('../../../api/mall/merchantGoods');
jest.mock('../../../platform/alerts/ask', () => ({ ask: jest.fn() }));

const goods = draftOf({ ...EMPTY, goods_name: '酸汤料包', price: '19.9' }, 7, false);
const corrected = { ...goods, price: 18.9 };

beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000002' });
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('an article that may have come in is not followed by another one before its merchant was asked', async () => {
  jest
    .mocked(getMerchantGoodsList)
    .mockResolvedValue({ success: true, data: { list: [], total: 0, page: 1, pageSize: 200 } });
  jest.mocked(addMerchantGoods).mockResolvedValue({ success: false, unanswered: true });
  const adding = addGoods(goods);
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await adding).toMatchObject({ outcome: 'unknown' });

  jest.mocked(ask).mockResolvedValue(false);
  expect(await isAnotherWanted(corrected)).toBe(false);
  expect(ask).toHaveBeenCalledWith('提示', expect.stringContaining('「酸汤料包」'), expect.anything());

  // No platform works on it for so long.
  jest.advanceTimersByTime(3 * 60_000);
  expect(await isAnotherWanted(corrected)).toBe(true);
  expect(ask).toHaveBeenCalledTimes(1);
});
