/*
 * Checks two limits of the order card: which images load without a tap, and how many products are
 * rendered.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { Picture } from '../../components/base/Picture';
import { BASE_API_HOST } from '../../config/settings';
import { SharedOrderCard } from './SharedOrderCard';

jest.mock('../../platform/media/videoThumbnail', () => ({}));

test('loads the product image of an unknown server only after a tap', async () => {
  const own = `${BASE_API_HOST}/pictures/coffee/1.svg`;
  const watching = 'http://localhost:1/pixel.gif';
  render(
    <SharedOrderCard
      products={[
        { name: '拿铁', image: own },
        { name: '美式', image: watching },
      ]}
    />,
  );
  // Searches the tree again on each call, since the addresses change after the tap.
  const pictures = () => screen.UNSAFE_getAllByType(Picture).map(({ props }) => props.uri as string);
  // The second picture is there but has no address yet, so nothing is requested from its server.
  await waitFor(() => expect(pictures()).toEqual([own, undefined]));

  fireEvent.press(screen.getByLabelText('美式：图片，点按加载'));
  await waitFor(() => expect(pictures()).toEqual([own, watching]));
});

test('shows only the first 100 products of a huge order', () => {
  render(<SharedOrderCard products={Array.from({ length: 4000 }, (_, index) => ({ name: `商品${index}` }))} />);
  // The pattern is anchored at both ends, so the line with the total doesn't count as a product.
  expect(screen.getAllByText(/^商品\d+$/)).toHaveLength(100);
  // The total still counts the whole order, not just the rows shown.
  expect(screen.getByText('共4000件商品')).toBeTruthy();
});
