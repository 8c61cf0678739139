/*
 * Checks that `useOpenRequestedOrder` loads the list again when the order named in the route
 * parameters is missing from the data it already has. The test first fills the shared data with an
 * empty list, then changes the server's answer and starts the hook.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { useOfflineOrders } from './useOfflineOrders';
import { useOpenRequestedOrder } from './useOpenRequestedOrder';

jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/navigation/useParams');
jest.mock('../../../services/session/AuthContext');

test("opens a new order that the loaded list doesn't contain yet", async () => {
  const navigation = { navigate: jest.fn(), setParams: jest.fn() };
  jest.mocked(useAppNavigation).mockReturnValue(navigation as never);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoading: false, isLoggedIn: true, userKey: 'lin' } as never);
  jest.mocked(useParams).mockReturnValue({ openOfflineOrderId: '7' } as never);
  const list = jest.spyOn(apiService, 'getMyOfflineOrders').mockResolvedValue({ success: true, data: { list: [] } });
  // Loads the outdated list under the shared key. Without waiting for it, the hook could receive
  // the order with the first load, and the second load would go untested.
  const { result } = renderHook(useOfflineOrders);
  await waitFor(() => expect(result.current.data).toBeDefined());

  // Must come before the hook is rendered, so that its reload gets the answer that contains the
  // order.
  list.mockResolvedValue({ success: true, data: { list: [{ id: '7' } as never] } });
  renderHook(useOpenRequestedOrder);
  await waitFor(() => expect(navigation.navigate).toHaveBeenCalledWith('OfflineOrderDetail', { orderId: '7' }));
});
