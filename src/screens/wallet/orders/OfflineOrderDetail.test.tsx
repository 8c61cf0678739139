import { act, render, renderHook, waitFor } from '@testing-library/react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { OfflineOrderDetail } from './OfflineOrderDetail';
import { useOfflineOrders } from './useOfflineOrders';

jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/navigation/useParams');
jest.mock('../../../services/session/AuthContext');

const orderAt = (id: string, shopName: string): OfflineOrder => ({
  id,
  shopName,
  amount: 28,
  status: 'finished',
  createdAt: '2026-12-30 12:00:00',
});
const EARLIER = orderAt('1', '慢时光咖啡');
const MISSING = '订单信息不存在';

test.each([
  ['that was just paid', '2', { success: true, data: { list: [orderAt('2', '老陈牛肉粉'), EARLIER] } }, '老陈牛肉粉'],
  ['that does not exist', '3', { success: true, data: { list: [EARLIER] } }, MISSING],
  ['of which nobody tells', '4', { success: false, message: '系统繁忙' }, '系统繁忙'],
  ['that the platform fails to list', '6', { success: false, message: '获取订单失败' }, '获取订单失败'],
  ['of somebody who is told that they have none', '5', { success: false, message: '暂无订单' }, MISSING],
])('an order %s is looked for before anything is said of it', async (_what, orderId, answer, words) => {
  jest.mocked(useAppNavigation).mockReturnValue({} as never);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: orderId } as ReturnType<typeof useAuth>);
  jest.mocked(useParams).mockReturnValue({ orderId });
  const ask = jest.spyOn(apiService, 'getMyOfflineOrders');
  ask.mockResolvedValue({ success: true, data: { list: [EARLIER] } });
  const list = renderHook(useOfflineOrders);
  await waitFor(() => expect(list.result.current.data).toBeDefined());
  list.unmount();

  let say = (_answer: ApiResult<never>) => {};
  ask.mockReturnValue(new Promise((resolve) => (say = resolve)));
  const page = render(<OfflineOrderDetail />);
  await act(async () => {});
  expect(page.queryByText(MISSING)).toBeNull();
  await act(async () => say(answer as ApiResult<never>));
  expect(page.getByText(words)).toBeTruthy();
  expect(page.queryAllByText(MISSING)).toHaveLength(words === MISSING ? 1 : 0);
});
