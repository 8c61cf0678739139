/*
 * Holds the catalogue of the diamond shop and turns it into products as the app receives them. The
 * fixed list gives names, prices and stock, while ids and pictures are derived from each entry's
 * position and subject.
 */
import type { DiamondProductDetail } from '../../src/api/account/rewards';
import type { Subject } from '../pictures/draw';
import { pictureUrl } from '../pictures/urls';

/**
 * The omitted fields are the ones createDiamondProducts() fills in. `subject` only chooses the
 * pictures and is not passed on.
 */
type Good = Omit<DiamondProductDetail, 'uuid' | 'image_url' | 'cover_images' | 'detail_content'> & { subject: Subject };

/**
 * The order matters, because the third entry becomes good-3 and the demo data refers to good-1 and
 * good-3. New entries belong at the end. Where there are specs, an order uses the price and stock
 * of the chosen spec.
 */
const GOODS: Good[] = [
  {
    name: '慢时光手冲咖啡券',
    subject: 'coffee',
    description: '观山湖区门店通用',
    diamond_price: 380,
    original_price: 28,
    stock: 120,
  },
  {
    name: '麦香村草莓蛋糕',
    subject: 'cake',
    description: '当天现烤，需提前一天预约',
    diamond_price: 780,
    original_price: 98,
    has_multiple_specs: true,
    need_shipping_address: true,
    exchange_limit_per_user: 3,
    specs: [
      { name: '4 寸', diamond_price: 780, original_price: 98, stock: 0 },
      { name: '6 寸', diamond_price: 1180, original_price: 138, stock: 26 },
      { name: '8 寸', diamond_price: 1680, original_price: 198, stock: -1 },
    ],
  },
  {
    name: '当季混合花束',
    subject: 'flowers',
    description: '周末可送达',
    diamond_price: 760,
    original_price: 99,
    stock: 8,
    need_shipping_address: true,
  },
  {
    name: '一盏茶饮双杯券',
    subject: 'milkTea',
    description: '大杯任选，每人一次',
    diamond_price: 260,
    original_price: 32,
    stock: 50,
    exchange_limit_per_user: 1,
  },
  {
    name: '枫桥精品酒店一晚',
    subject: 'hotel',
    description: '含双早',
    diamond_price: 12_800,
    original_price: 468,
    stock: 3,
  },
  {
    name: '云栖影城观影券',
    subject: 'cinema',
    description: '已兑完，下周补货',
    diamond_price: 420,
    original_price: null,
    stock: 0,
  },
];

/** Creates new products for each server, because exchanges change their stock. */
export const createDiamondProducts = (): DiamondProductDetail[] =>
  GOODS.map(({ subject, ...good }, index) => {
    // The first picture is the main image, the second appears in the description, and both are
    // cover images.
    const pictures = [1, 2].map((seed) => pictureUrl(subject, `diamond-${seed}`));
    return {
      ...good,
      uuid: `good-${index + 1}`,
      image_url: pictures[0],
      cover_images: pictures,
      detail_content: `<p><img src="${pictures[1]}" alt="${good.name}"></p><ul><li>兑换后 30 天内有效</li><li>图片仅供参考，以实物为准</li></ul>`,
    };
  });
