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

const NAMELESS = /^缺少实名姓名/;
const SHOP = { merchant_id: 7, store_address: '青云路 8 号' };
const CHEN = { uuid: 'chen', phone: '13800000002' };

test.each<[string, Partial<ApiResult<never>>, string | RegExp, boolean]>([
  ['is busy', { message: '系统繁忙，请稍后再试' }, '系统繁忙，请稍后再试', true],
  ['takes no more calls', { message: '请求过于频繁', notProcessed: true }, '请求过于频繁', true],
  ['does not answer', { message: '网络连接失败', outcomeUnknown: true }, '网络连接失败', true],
  ['says that there is none', { message: '未找到记录' }, NAMELESS, false],
  ['refuses without a word', {}, NAMELESS, false],
])('where the platform %s when it is asked for the real name', async (what, answer, hint, asksAgain) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: what } as ReturnType<typeof useAuth>);
  jest.spyOn(apiService, 'getMerchantAccount').mockResolvedValue({ success: true, data: SHOP });
  jest.spyOn(apiService, 'getUserProfile').mockResolvedValue({ success: true, data: CHEN });
  const card = jest.spyOn(apiService, 'getRealnameIdCardForMerchant');
  card.mockResolvedValueOnce({ success: false, ...answer });
  card.mockResolvedValue({ success: true, data: { realName: '陈建国', idCard: '' } });
  const { result } = renderHook(() => useReceiverChoice(useMerchantAccount()));
  await waitFor(() => expect(result.current.isLoading).toBe(false));

  await act(async () => result.current.applyShopAddress());
  expect(presentAlert).toHaveBeenLastCalledWith('提示', expect.stringMatching(hint));
  expect(result.current.shop?.name).toBe(asksAgain ? '陈建国' : '');
});
