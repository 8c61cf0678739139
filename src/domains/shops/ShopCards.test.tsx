/*
 * Covers three rules of the list: shops with the same id appear once, shops without an id all
 * stay, and a new list removes what it no longer contains.
 */
import { render, screen } from '@testing-library/react-native';

import { readShopRow } from '../../services/shops/shop';
import { ShopCards } from './ShopCards';

jest.mock('../../services/navigation/useAppNavigation');

const shop = (name: string, id?: number) => readShopRow({ name, id });

test('a shop that the platform sends twice is there once, and goes when a filter takes it away', () => {
  const [tea, noodles] = [shop('慢时光', 7), shop('花溪牛肉粉', 8)];
  // Neither has an id to tell it apart, so both depend on the key made from their position.
  const nameless = [shop('无号一', undefined), shop('无号二', undefined)];
  const { rerender } = render(<ShopCards shops={[tea, shop('慢时光', 7), noodles, ...nameless]} />);
  expect(screen.getAllByText('慢时光')).toHaveLength(1);
  expect(screen.getAllByText(/^无号/)).toHaveLength(2);
  rerender(<ShopCards shops={[noodles]} />);
  expect(screen.queryByText('慢时光')).toBeNull();
});
