/*
 * These tests pin down the pure logic behind the storefront: how goods become menu sections, how a
 * server row becomes a product, how the cart tells its lines apart, and in which order sample
 * reviews appear. The menu cases feed small literal inputs through `menuOf`, which reduces the
 * result to labels and joined ids that are easy to compare. The other cases call the functions
 * directly and check their results.
 */
import type { ShopGoods } from '../../api/mall/shopGoods';
import { addToCart, getCartTotal, getItemCount, getPrice } from './cart';
import { createMenuSections } from './menu';
import { mapGoodsItemToProduct, SAMPLE_GOODS } from './products';
import { REVIEW_FILTERS } from './sampleReviews';

/**
 * Lets a case name just the lists it cares about; the rest stay empty.
 */
const NOTHING = { customMenu: [], categories: [], goods: [] };
/**
 * Turns each section into a pair such as ['推荐', '1,2,3']. A section without products gives an
 * empty text.
 */
const menuOf = (assortment: Partial<Parameters<typeof createMenuSections>[0]>) =>
  createMenuSections({ ...NOTHING, ...assortment }).map(({ label, items }) => [
    label,
    items.map(({ id }) => id).join(),
  ]);

const categories = [{ id: 31, name: '咖啡' }];
/**
 * Product 1 holds its category and menu ids as text, while the categories and menu entries use
 * numbers. Product 3 belongs to nothing, so it appears just in the first section.
 */
const goods: ShopGoods[] = [
  { id: 1, category_id: '31', custom_menu_id: '2' },
  { id: 2, category_id: 32, category_name: '甜点' },
  { id: 3 },
];

// Without a category list, product 1 has an id but no category name and lands in 未分类, whereas
// product 2 brings its own name, 甜点.
it.each([
  ['samples if the shop has no data', {}, [['推荐', 'p1,p2']]],
  [
    'categories without products',
    { categories },
    [
      ['推荐', 'p1,p2'],
      ['咖啡', ''],
    ],
  ],
  [
    "the shop's categories",
    { categories, goods },
    [
      ['推荐', '1,2,3'],
      ['咖啡', '1'],
    ],
  ],
  [
    'the categories that the products name',
    { goods },
    [
      ['推荐', '1,2,3'],
      ['未分类', '1'],
      ['甜点', '2'],
    ],
  ],
  [
    "the shop's own menu, although the products write its ids as text",
    {
      categories,
      goods,
      customMenu: [
        { id: 1, name: 'A' },
        { id: 2, name: 'B' },
      ],
    },
    [
      ['A', '1,2,3'],
      ['B', '1'],
    ],
  ],
])('groups the products of a shop into a menu: %s', (_what, assortment, menu) =>
  expect(menuOf(assortment)).toEqual(menu),
);

it('shows a product although the server uses other field names', () => {
  const item = {
    goods_id: 7,
    name: '小笼包',
    price: '18.90',
    images: [''],
    image: 'b.jpg',
    specs: [{ spec_name: '大' }],
  };
  // The blank entry in `images` is passed over for `image`, 18.90 yuan gives 18 whole points, and
  // a spec without a price gets 0.
  expect(mapGoodsItemToProduct(item)).toMatchObject({
    id: '7',
    name: '小笼包',
    price: 18.9,
    image: 'b.jpg',
    sold: 0,
    points: 18,
    specs: [{ name: '大', price: 0 }],
  });
});

it('counts each variant of a product separately in the cart', () => {
  const [, beef] = SAMPLE_GOODS.recommend!;
  const [small, large] = beef!.specs!;
  const unpriced = { name: '试吃', price: 0 };
  // A variant priced 0 isn't free: it costs 45.9.
  expect(getPrice(beef!, unpriced)).toBe(45.9);
  const cart = [small, large, small, unpriced].reduce(
    (lines, spec) => addToCart(lines, beef!, spec),
    addToCart([], beef!),
  );
  // The line without a variant comes first. Adding `small` twice raises one line to 2, so five
  // additions make four lines.
  expect(cart.map(({ quantity }) => quantity)).toEqual([1, 2, 1, 1]);
  expect(getItemCount(cart)).toBe(5);
  expect(getCartTotal(cart)).toBe(256.5);
});

it('lists the newest reviews first', () => {
  // Each text holds the ids of one filter. The second filter puts r2 before r1, and the last
  // leaves out r4.
  expect(REVIEW_FILTERS.map(({ reviews }) => reviews.map(({ id }) => id).join())).toEqual([
    'r1,r2,r3,r4,r5',
    'r2,r1,r3,r4,r5',
    'r1,r2,r3,r4,r5',
    'r1,r2,r3,r5',
  ]);
});
