/** A product on the shop page. Prices are in yuan. */
export interface WindowProduct {
  /**
   * Must be unique: a toggle changes each product with a matching id, and the lists use it as
   * their key.
   */
  id: string;
  name: string;
  price: number;
  /**
   * Left out when there is no former price, as for sample product 3.
   */
  originalPrice?: number;
  image?: string;
  stock: number;
  sales: number;
  isOnShelf: boolean;
  isRecommended: boolean;
  sortOrder: number;
}

/**
 * Covers the cases the pages tell apart: with and without a former price, recommended or not, and
 * product 4, sold out and off the shelf.
 */
export const SAMPLE_PRODUCTS: WindowProduct[] = [
  {
    id: '1',
    name: '手冲咖啡双杯券',
    price: 28,
    originalPrice: 36,
    stock: 268,
    sales: 1286,
    isOnShelf: true,
    isRecommended: true,
    sortOrder: 1,
  },
  {
    id: '2',
    name: '抹茶巴斯克蛋糕（六寸）',
    price: 88,
    originalPrice: 108,
    stock: 36,
    sales: 312,
    isOnShelf: true,
    isRecommended: false,
    sortOrder: 2,
  },
  {
    id: '3',
    name: '贵州云雾绿茶礼盒',
    price: 168,
    stock: 54,
    sales: 97,
    isOnShelf: true,
    isRecommended: true,
    sortOrder: 3,
  },
  {
    id: '4',
    name: '早餐套餐：美式与可颂',
    price: 22,
    stock: 0,
    sales: 640,
    isOnShelf: false,
    isRecommended: false,
    sortOrder: 4,
  },
  {
    id: '5',
    name: '季节限定刺梨气泡水',
    price: 16.8,
    originalPrice: 19.8,
    stock: 120,
    sales: 458,
    isOnShelf: true,
    isRecommended: false,
    sortOrder: 5,
  },
];
