/*
 * Renders a list with a repeated id and two shops without ids, then replaces it with a shorter one
 * to check that cards of removed shops disappear.
 */
import { render, screen } from '@testing-library/react-native';

import { shopItemFromApi } from '../../services/shops/shop';
import { ShopCardList } from './ShopCardList';

jest.mock('../../services/navigation/useAppNavigation');

const createShop = (name: string, id?: number) => shopItemFromApi({ name, id });

test('shows a shop only once if the server sends it twice', () => {
  const [tea, noodles] = [createShop('慢时光', 7), createShop('花溪牛肉粉', 8)];
  const nameless = [createShop('无号一', undefined), createShop('无号二', undefined)];
  const { rerender } = render(<ShopCardList shops={[tea, createShop('慢时光', 7), noodles, ...nameless]} />);
  expect(screen.getAllByText('慢时光')).toHaveLength(1);
  // These two are at positions 3 and 4, beyond the first three shops, so this also waits on the
  // deferred render.
  expect(screen.getAllByText(/^无号/)).toHaveLength(2);
  rerender(<ShopCardList shops={[noodles]} />);
  expect(screen.queryByText('慢时光')).toBeNull();
});
