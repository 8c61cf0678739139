/*
 * Runs `addGoods` twice with nearly the same product while `addMerchantGoods` reports that its
 * outcome is unknown. The mocked product list, stored session and fake clock let the test decide
 * what the app can find out and how much time has passed. The second attempt must first wait for
 * the user's answer, and later go through without a question.
 */
import { addMerchantGoods, getMerchantGoodsList, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../../platform/alerts/dialogs';
import { storage } from '../../../platform/storage/storage';
import { login } from '../../../services/session/session';
import { addGoods } from './addGoods';
import { EMPTY_GOODS_FORM, toGoodsRequestBody } from './goodsForm';

jest.mock('../../../api/mall/merchantGoods');
jest.mock('../../../platform/alerts/dialogs', () => ({ showYesNoDialog: jest.fn() }));

const goods = toGoodsRequestBody({ ...EMPTY_GOODS_FORM, goods_name: '酸汤料包', price: '19.9' }, 7, false);
/**
 * Only `price` differs. `original_price` stays 19.9, because `toGoodsRequestBody` filled the empty
 * former price from the first price.
 */
const corrected = { ...goods, price: 18.9 };

const add = async (draft: MerchantGoodsDraft) => {
  // Not awaited yet: the clock must move first, or any wait inside `addGoods` would never end.
  const added = addGoods(draft, (result) => result, createDialogOrigin());
  await jest.advanceTimersByTimeAsync(30_000);
  return added;
};

beforeEach(async () => {
  await storage.clear();
  await login('token', { phone: '13800000002' });
  // Fake timers start after the storage and login steps, so those still run on the real clock.
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('asks before adding a product again if no response arrived the first time', async () => {
  // With an empty list, `loadNewestMatch` finds no product, so the lookup can't confirm the first
  // request.
  jest
    .mocked(getMerchantGoodsList)
    .mockResolvedValue({ success: true, data: { list: [], total: 0, page: 1, pageSize: 200 } });
  jest.mocked(addMerchantGoods).mockResolvedValue({ success: false, outcomeUnknown: true });
  expect(await add(goods)).toMatchObject({ outcome: 'unknown' });

  jest.mocked(showYesNoDialog).mockResolvedValue(false);
  expect(await add(corrected)).toEqual({ outcome: 'heldBack' });
  expect(showYesNoDialog).toHaveBeenCalledWith(
    expect.anything(),
    '上一次提交还没有结果',
    expect.stringContaining('「酸汤料包」'),
    expect.anything(),
  );
  expect(addMerchantGoods).toHaveBeenCalledTimes(1);

  // After three minutes, the server can't still be processing the first request.
  jest.advanceTimersByTime(3 * 60_000);
  // The dialog count stays at 1 while the request count rises to 2, so this attempt was sent
  // without asking.
  await add(corrected);
  expect(showYesNoDialog).toHaveBeenCalledTimes(1);
  expect(addMerchantGoods).toHaveBeenCalledTimes(2);
});
