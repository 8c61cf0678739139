/*
 * Tests the order sheet as a user sees it: the order request is answered by a mock, and the tests
 * look for a row or the empty text. One test also presses the row and checks what onChoose
 * receives.
 */
import { fireEvent, render } from '@testing-library/react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { apiService } from '../../../api/ApiService';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { OrderPickerSheet } from './OrderPickerSheet';

// Jest moves these calls above the imports, so the sheet already gets the mocked hooks. They
// return undefined until beforeEach gives them values.
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

beforeEach(() => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
});

// The first two cases have the same status, which shows that a refund takes precedence over it.
test.each([
  [{ status: 'finished' }, '已支付'],
  [{ status: 'finished', isRefunded: 1 }, '已退款'],
  [{ status: 'cancelled' }, '已关闭'],
])('sends an order with its status to a group chat: %j → %s', async (fields, word) => {
  const order: OfflineOrder = {
    id: '7',
    shopName: '老陈牛肉粉',
    amount: 28,
    createdAt: '2026-12-30 12:00:00',
    ...fields,
  };
  jest.spyOn(apiService, 'getMyOfflineOrders').mockResolvedValue({ success: true, data: { list: [order] } });
  const choose = jest.fn();
  const { findByText } = render(<OrderPickerSheet visible onClose={() => {}} onChoose={choose} />);
  fireEvent.press(await findByText('老陈牛肉粉'));
  expect(choose).toHaveBeenCalledWith(expect.objectContaining({ status: word }));
});

test('shows 暂无订单 instead of an error to users without orders', async () => {
  // A refusal with this message is how a user without orders is represented here, so it must not
  // end in an error page.
  jest.spyOn(apiService, 'getMyOfflineOrders').mockResolvedValue({ success: false, message: '暂无消费记录' });
  const { findByText } = render(<OrderPickerSheet visible onClose={() => {}} onChoose={() => {}} />);
  await findByText('暂无订单');
});
