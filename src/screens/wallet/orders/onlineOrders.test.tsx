/*
 * Covers two parts of the online list: the card of an order and the filter. The first test renders
 * a card with mocked navigation and presses its rating button. The second runs
 * `filterOnlineOrders` on a small table of filters and tabs.
 */
import { fireEvent, render } from '@testing-library/react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { filterOnlineOrders, NO_FILTER } from './filterOrders';
import { OnlineOrderCard } from './OnlineOrderCard';

jest.mock('../../../services/navigation/useAppNavigation');

const PRODUCTS = ['手冲咖啡', '草莓蛋糕', '鲜花花束', '酸汤鱼'].map((name, index) => ({ id: String(index), name }));

const ORDER: OfflineOrder = {
  id: '7',
  shopName: '慢时光咖啡',
  amount: 56,
  status: 'toRate',
  createdAt: '2026-12-21 12:36',
  count: 5,
  products: PRODUCTS,
};

test('opens the rating page with all products of the order', () => {
  const navigate = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ navigate } as never);
  const view = render(<OnlineOrderCard order={ORDER} />);
  // The total comes from `count`, which is 5, although the order lists only four products.
  expect(view.getByText('共5件')).toBeTruthy();
  expect(view.getByText('+1')).toBeTruthy();
  fireEvent.press(view.getByText('去评价'));
  const orderData = { orderId: '7', shopName: '慢时光咖啡', products: PRODUCTS };
  expect(navigate).toHaveBeenCalledWith('OrderRate', { orderData });
});

test.each([
  [{}, 'all', ['1', '2']],
  [{}, 'toRate', ['2']],
  [{ status: 'pending' }, 'toRate', ['1']],
  [{ days: { first: '2026-12-22' } }, 'all', ['2']],
  [{ words: ' 咖啡 ' }, 'pending', ['1']],
])('filters online orders by status, date and text: %j, %s → %j', (filter, tab, found) => {
  // The second order keeps the status 'toRate' and is dated just after midnight, so a range that
  // starts on that day must still include it.
  const orders = [
    { ...ORDER, id: '1', status: 'pending' },
    { ...ORDER, id: '2', createdAt: '2026-12-22 00:05' },
  ];
  expect(filterOnlineOrders(orders, { ...NO_FILTER, ...filter }, tab).map(({ id }) => id)).toEqual(found);
});
