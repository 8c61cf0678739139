/*
 * Runs the real useReceiverChoice and useMerchantAccount hooks against stubbed API calls to check
 * what a user is told when the shop can't receive the order. In each case the first request for
 * the identity card fails in its own way, and later ones succeed. The last column therefore tells
 * whether tapping the shop option loaded the data again, or only reported a missing name.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { presentAlert } from '../../../platform/alerts/alert';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { useMerchantAccount } from '../../common/useMerchantAccount';
import { useReceiverChoice } from './useReceiverChoice';

jest.mock('../../../hooks/useChooserScreen', () => ({ useChooserScreen: () => () => {} }));
jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

/**
 * Matches only the start of the hint, because the advice that follows the missing details is the
 * same whichever are missing.
 */
const NAME_MISSING = /^缺少实名姓名/;
const SHOP = { merchant_id: 7, store_address: '青云路 8 号' };
const CHEN = { uuid: 'chen', phone: '13800000002' };

test.each<[string, Partial<ApiResult<never>>, string | RegExp, boolean]>([
  ['the server is busy', { message: '系统繁忙，请稍后再试' }, '系统繁忙，请稍后再试', true],
  ['too many requests', { message: '请求过于频繁', notProcessed: true }, '请求过于频繁', true],
  ['no response', { message: '网络连接失败', outcomeUnknown: true }, '网络连接失败', true],
  ['the merchant has no verified name', { message: '未找到记录' }, NAME_MISSING, false],
  ['the server gives no reason', {}, NAME_MISSING, false],
])("explains why an order can't be delivered to the shop yet: %s", async (what, response, hint, isLoadedAgain) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The case title doubles as the user key, so no two cases share a signed-in user.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: what } as ReturnType<typeof useAuth>);
  jest.spyOn(apiService, 'getMerchantAccount').mockResolvedValue({ success: true, data: SHOP });
  jest.spyOn(apiService, 'getUserProfile').mockResolvedValue({ success: true, data: CHEN });
  const card = jest.spyOn(apiService, 'getRealnameIdCardForMerchant');
  // Only the first load gets this failure. Any later request falls through to the successful
  // response below, so the real name can appear only after a reload.
  card.mockResolvedValueOnce({ success: false, ...response });
  card.mockResolvedValue({ success: true, data: { realName: '陈建国', idCard: '' } });
  const { result } = renderHook(() => useReceiverChoice(useMerchantAccount()));
  await waitFor(() => expect(result.current.isLoading).toBe(false));

  // applyShopAddress starts the reload without returning its promise, so the async act gives the
  // mocked responses time to reach the hook's state.
  await act(async () => result.current.applyShopAddress());
  expect(presentAlert).toHaveBeenLastCalledWith('提示', expect.stringMatching(hint));
  // A refusal that leaves open whether a card exists triggers a reload, which brings the name.
  // "未找到记录" counts as an answer, so the name stays empty.
  expect(result.current.shop?.name).toBe(isLoadedAgain ? '陈建国' : '');
});
