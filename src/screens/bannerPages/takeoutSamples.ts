/*
 * Provides fixed sample content for a takeout page: shops with their dishes, two lists of deals,
 * filters, promotion texts and shortcut entries. Small factory functions turn a picture number
 * into an image URL through `getPlaceholderImageUrl`, so the data below contains numbers instead
 * of addresses. All of this runs once, when the module loads. Prices and discounts are finished
 * texts, and nothing here calculates one from the other.
 */
import type { IconName } from '../../components/icons/iconShapes';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';

interface Dish {
  name: string;
  image: string;
  /**
   * The bare amount, such as "21.75", without a currency sign. A shop's `deliveryFee` differs: its
   * text includes the sign, as in "¥5".
   */
  price: string;
  originPrice?: string;
}

/** Most fields are texts that are shown unchanged, such as "300+" for the sales. */
export interface TakeoutShop {
  id: string;
  name: string;
  logo: string;
  rating: number;
  time: string;
  distance: string;
  sales: string;
  minOrder: string;
  deliveryFee: string;
  deliveryType: string;
  tags: string[];
  coupons: string[];
  isBrand: boolean;
  products: Dish[];
}

/**
 * Without `originPrice`, the field exists but is undefined, so test its value and not its
 * presence. `createDish(23, '黄金炸鸡块 大份', '17', '31.9')` has both prices; the dish with picture 22
 * has only "21.75".
 */
const createDish = (picture: number, name: string, price: string, originPrice?: string): Dish => ({
  name,
  image: getPlaceholderImageUrl(picture),
  price,
  originPrice,
});

/**
 * The tuple type promises at least one shop, so `SAMPLE_SHOPS[0]` has the type `TakeoutShop` even
 * under strict index checks. Emptying the list is a compile error.
 */
export const SAMPLE_SHOPS: [TakeoutShop, ...TakeoutShop[]] = [
  {
    id: 't1',
    name: '汉堡整鸡小站（花果街店）',
    logo: getPlaceholderImageUrl(21),
    rating: 4.9,
    time: '39分钟',
    distance: '4.6km',
    sales: '300+',
    minOrder: '38',
    deliveryFee: '约¥3',
    deliveryType: '同城专送',
    tags: ['可堂食', '回复超快'],
    coupons: ['新客立减1元', '95折尊享津贴卡', '优评领2元店铺券'],
    isBrand: true,
    products: [
      createDish(22, '香辣鸡腿堡 单人份', '21.75'),
      createDish(23, '黄金炸鸡块 大份', '17', '31.9'),
      createDish(24, '蜜汁烤鸡串 5支', '25.55'),
    ],
  },
  {
    id: 't2',
    name: '汉堡·奶茶·柠檬茶',
    logo: getPlaceholderImageUrl(25),
    rating: 4.1,
    time: '55分钟',
    distance: '3.3km',
    sales: '200+',
    minOrder: '20',
    deliveryFee: '¥5',
    deliveryType: '商家自配',
    tags: ['可堂食', '16人觉得服务态度好'],
    coupons: ['95折尊享津贴卡', '2元店铺红包', '58减1'],
    isBrand: false,
    products: [createDish(26, '奶茶汉堡 单人套餐', '12.9'), createDish(27, '柠檬茶双堡 双人套餐', '19.8')],
  },
];

/**
 * Has no declared return type because `Deal` is derived from it: a field added here becomes part
 * of `Deal` automatically.
 */
const createDeal = (id: string, picture: number, name: string, price: string, note: string) => ({
  id,
  image: getPlaceholderImageUrl(picture),
  name,
  price,
  note,
});

export type Deal = ReturnType<typeof createDeal>;

export const LOW_PRICES: Deal[] = [
  createDeal('lp1', 31, '茶里巴人 招牌奶茶单杯', '2.9', '预估价'),
  createDeal('lp2', 32, '汉堡小站 双人套餐', '36.48', '一口价'),
  createDeal('lp3', 33, '青云烤串 三人小份拼盘', '35.81', '一口价'),
  createDeal('lp4', 34, '花溪牛肉粉 加蛋套餐', '12.92', '一口价'),
];

/**
 * The discount in the note is written by hand, so changing a price here leaves a note such as
 * "低至4.8折" as it was.
 */
export const FLASH_DEALS: Deal[] = [
  createDeal('f1', 35, '贵州辣子鸡 配饭小炒组合', '25.8', '低至4.8折'),
  createDeal('f2', 36, '汉堡小站 鸡腿堡双层套餐', '25.9', '享7.4折'),
  createDeal('f3', 37, '茶里巴人 黑糖珍珠两杯', '25.8', '享6.2折'),
];

export const FILTERS = [
  { key: 'all', label: '全部' },
  { key: 'low', label: '超低价精选' },
  { key: 'tea', label: '奶茶咖啡' },
  { key: 'noodle', label: '米粉汤面' },
];

export const PROMOTIONS = ['满16减14', '满25减10', '免配送费', '天天爆红包'];

interface Entry {
  key: string;
  label: string;
  icon: IconName;
  color: string;
  badge?: string;
}

/**
 * These keys are independent of those in `CATEGORIES`: `kitchen` means 明厨亮灶 here, but 厨房用品 there.
 * The colours can differ too, as for `food`.
 */
export const ENTRIES: Entry[] = [
  { key: 'food', label: '美食', icon: 'xmeishi', color: '#f97316' },
  { key: 'dessert', label: '甜点饮品', icon: 'drink', color: '#ec4899', badge: '特价' },
  { key: 'market', label: '超市便利', icon: 'xchaoshi', color: '#22c55e' },
  { key: 'fruit', label: '蔬菜水果', icon: 'cherry', color: '#6366f1' },
  { key: 'medicine', label: '看病买药', icon: 'medicine', color: '#ef4444' },
  { key: 'lunch', label: '午餐', icon: 'soup', color: '#f59e0b' },
  { key: 'dinein', label: '堂食店', icon: 'sofa', color: '#10b981' },
  { key: 'kitchen', label: '明厨亮灶', icon: 'cookingPot', color: '#8b5cf6' },
  { key: 'subsidy', label: '天天津贴', icon: 'commission', color: '#ef4444' },
  { key: 'seasonal', label: '时令菜', icon: 'carrot', color: '#eab308' },
];
