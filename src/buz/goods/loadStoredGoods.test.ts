/*
 * Checks that `loadStoredGoods` and `toGoodsForm` together keep the full image list, whether it
 * comes from the details or the product list, as an array or as JSON text.
 */
import type { MerchantGoods } from '../../api/mall/merchantGoods';
import * as merchantGoods from '../../api/mall/merchantGoods';
import { toGoodsForm } from './edit/goodsForm';
import { loadStoredGoods } from './loadStoredGoods';

jest.mock('../../api/mall/merchantGoods');

/**
 * The cover alone would give the form one image, so a lost list shows up as one picture instead of
 * three.
 */
const ROW: MerchantGoods = { id: 4, status: 2, shelf_status: 1, cover_image: 'a.jpg' };
const PICTURES = ['a.jpg', 'b.jpg', 'c.jpg'];

test.each([
  ['the product contains them', { images: PICTURES }, {}],
  ['the product contains them as text', { images: JSON.stringify(PICTURES) }, {}],
  ['only the product list contains them', {}, { images: PICTURES }],
  ['only the product list contains them, as text', { images: null }, { images: JSON.stringify(PICTURES) }],
])('keeps all pictures of a product when it is edited: %s', async (_where, record, row) => {
  const response = { success: true, data: { ...ROW, ...record } };
  jest.mocked(merchantGoods.getMerchantGoodsDetail).mockResolvedValue(response);
  // Product 5 comes first, so taking the first row instead of matching the id would fail.
  const list = [
    { ...ROW, id: 5 },
    { ...ROW, ...row },
  ];
  const page = { list, total: list.length, page: 1, pageSize: 200 };
  jest.mocked(merchantGoods.getMerchantGoodsList).mockResolvedValue({ success: true, data: page });
  // The id is text here but a number in the rows, which works because both are compared as text.
  const { data } = await loadStoredGoods('4', 7);
  expect(toGoodsForm(data!).images).toEqual(PICTURES);
});
