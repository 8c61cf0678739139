/*
 * Checks that orders loaded by one use of the hook are available at once to a second use, as when
 * the user goes from the catalogue to a product's page. The first render loads the orders through
 * a replaced API method, and the second must find them without waiting, so the order of the two
 * renders matters.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { useActiveOrders } from './useActiveOrders';

jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

test("shows the user's unfinished order on the product's page without another request", async () => {
  jest.mocked(useAppNavigation).mockReturnValue({} as ReturnType<typeof useAppNavigation>);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  // The two ids differ on purpose of the lookup below: it goes by product id 501 and expects order
  // id 41, so confusing them would fail the test.
  const list = [{ orderId: 41, productId: 501, status: 'ongoing' }];
  jest.spyOn(apiService, 'getMyTalentCutOneOrders').mockResolvedValue({ success: true, data: { list, total: 1 } });
  const orderOn = ({ current }: { current: ReturnType<typeof useActiveOrders> }) =>
    current.activeOrders?.get(501)?.orderId;

  const catalogue = renderHook(() => useActiveOrders('cutOne'));
  await waitFor(() => expect(orderOn(catalogue.result)).toBe(41));
  // There is no `waitFor` here. An order that first had to be requested would arrive after this
  // line, so 41 is found only if the first render has left it in shared data.
  expect(orderOn(renderHook(() => useActiveOrders('cutOne')).result)).toBe(41);
});
