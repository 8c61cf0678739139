/*
 * Checks what the detail screen shows when its order isn't in the list that was loaded before.
 * Each case first loads a list with only EARLIER through the hook, then opens the screen and holds
 * back the second response. That makes it possible to look at the screen both before and after the
 * answer.
 */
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
/**
 * The same words as the empty state in OfflineOrderDetail. Change both together.
 */
const MISSING = '订单信息不存在';

// The two last failures differ only in their message: 获取订单失败 must appear as an error, while 暂无订单
// must end as a missing order.
test.each([
  [
    'the order was just paid',
    '2',
    { success: true, data: { list: [orderAt('2', '老陈牛肉粉'), EARLIER] } },
    '老陈牛肉粉',
  ],
  ["the order doesn't exist", '3', { success: true, data: { list: [EARLIER] } }, MISSING],
  ['the server is busy', '4', { success: false, message: '系统繁忙' }, '系统繁忙'],
  ["the server can't load the orders", '6', { success: false, message: '获取订单失败' }, '获取订单失败'],
  ['the server says that the user has no orders', '5', { success: false, message: '暂无订单' }, MISSING],
])("asks the server for an order that the loaded list doesn't contain: %s", async (_what, orderId, response, words) => {
  jest.mocked(useAppNavigation).mockReturnValue({} as never);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  // The user key is the order id, which differs in each case, so no two cases run as the same
  // user.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: orderId } as ReturnType<typeof useAuth>);
  jest.mocked(useParams).mockReturnValue({ orderId });
  const request = jest.spyOn(apiService, 'getMyOfflineOrders');
  request.mockResolvedValue({ success: true, data: { list: [EARLIER] } });
  const list = renderHook(useOfflineOrders);
  await waitFor(() => expect(list.result.current.data).toBeDefined());
  list.unmount();

  let sendResponse = (_answer: ApiResult<never>) => {};
  // The promise runs its callback at once, so sendResponse is the real resolver before the screen
  // renders.
  request.mockReturnValue(new Promise((resolve) => (sendResponse = resolve)));
  const page = render(<OfflineOrderDetail />);
  // Lets the effects and waiting promises run while the response is still held back.
  await act(async () => {});
  expect(page.queryByText(MISSING)).toBeNull();
  await act(async () => sendResponse(response as ApiResult<never>));
  expect(page.getByText(words)).toBeTruthy();
  // An error must not appear together with the missing-order text.
  expect(page.queryAllByText(MISSING)).toHaveLength(words === MISSING ? 1 : 0);
});
