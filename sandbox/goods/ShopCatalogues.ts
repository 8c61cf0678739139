import type { MerchantGoods, MerchantGoodsDraft } from '../../src/api/mall/merchantGoods';
import type { ShopGoods } from '../../src/api/mall/shopGoods';
import { formatTwoDecimals } from '../../src/services/formats/money';
import { daysAgo, formatDateTime } from '../core/dates';
import { findCityByName } from '../location/divisions';
import type { Subject } from '../pictures/draw';
import { pictureUrl } from '../pictures/urls';
import { getShops } from '../shops/shopList';
import { findGoodsCategoryName } from './categories';

/** A product, with the fields that its merchant edits and those that only customers see. */
export type StoredGoods = Omit<MerchantGoods, 'images'> & Pick<ShopGoods, 'images' | 'sales' | 'points' | 'specs'>;

interface ShopCatalogue {
  /** The shop's own menu. A product's `custom_menu_id` is the id of its menu entry, as text or as a number. */
  menu?: { id: number; name: string }[];
  goods: StoredGoods[];
}

const APPROVED = 2;

/** Reads products from lines: name | picture (optional) | price | original price | sold | menu entry or category. */
const parseGoods = (lines: string, link: (entry: number) => Partial<StoredGoods>): StoredGoods[] =>
  lines
    .trim()
    .split('\n')
    .map((line, index) => {
      const [name = '', subject, price = '', before, sold, entry] = line.split('|');
      const image = subject && pictureUrl(subject as Subject, `goods-${index}`);
      return {
        id: 7001 + index,
        goods_name: name,
        // The server sends prices as text.
        price,
        original_price: before || undefined,
        profit_rate: '0.1000',
        stock_quantity: 200 + 17 * index,
        images: image ? [image] : [],
        cover_image: image || undefined,
        status: APPROVED,
        shelf_status: 1,
        created_at: formatDateTime(daysAgo(20 + index)),
        sales: Number(sold),
        points: Math.floor(Number(price)),
        ...(entry && link(Number(entry))),
      };
    });

const fishMenu = ['招牌酸汤', '锅底', '家常小炒', '烧烤', '主食点心', '鲜切水果', '茶饮'].map((name, index) => ({
  id: index + 1,
  name,
}));

const fish = parseGoods(
  `
红酸汤江团鱼（约2斤）配鲜蔬拼盘|fish|68.00|88.00|512|1
山城记忆鸳鸯锅底|hotpot|45.90|65.90|189|2
贵州辣子鸡|stirFry|39.90|59.90|756|3
手工小笼包 8只|steamer|18.90|28.90|678|5
炭烤牛肉串 10串|skewers|32.00||340|4
当季水果拼盘|fruit|24.90|34.90|233|6
冰柠檬茶|milkTea|9.90||1204|7
老板推荐的一份什么都有的超大份家庭聚会套餐（六人）|hotpot|268.00|398.00|37|`,
  (entry) => ({ custom_menu_id: entry % 3 === 0 ? String(entry) : entry }),
);
fish[0]!.specs = [
  { name: '约2斤', price: '68.00' },
  { name: '约3斤', price: '98.00' },
  { name: '约4斤', price: '128.00' },
  { name: '约5斤 送酸汤锅底', price: '158.00' },
];

/** Products that customers don't see: in review, a draft, off the shelf, and rejected. */
const hiddenGoods = parseGoods(
  `
糍粑冰粉||12.00||0|11
折耳根炒腊肉|stirFry|36.00|42.00|0|1
手作丝娃娃||28.00|32.00|0|11
贵州米酒火锅|hotpot|128.00||0|12`,
  (category_id) => ({ category_id }),
).map((goods, index) => ({
  ...goods,
  id: 7101 + index,
  status: [1, 0, APPROVED, 3][index]!,
  shelf_status: 0,
  stock_quantity: index === 1 ? -1 : 12,
  created_at: formatDateTime(daysAgo(1 + index)),
}));

const CATALOGUES: Record<string, ShopCatalogue> = {
  老黔贵酸汤鱼馆: {
    menu: fishMenu,
    goods: [...hiddenGoods, ...fish.map((goods) => ({ ...goods, category_id: 1 }))],
  },
  慢时光咖啡: {
    goods: parseGoods(
      `
手冲咖啡双杯券|coffee|99.00|128.00|402|31
燕麦拿铁|coffee|26.00||1380|31
草莓蛋糕 切件|cake|32.00|38.00|265|32`,
      (category_id) => ({ category_id }),
    ),
  },
};

/** The products of all shops, including hidden ones. Most shops have none. */
export class ShopCatalogues {
  private readonly byShop = new Map<string, ShopCatalogue>();
  private lastId = 8000;

  getCatalogue(merchantId: string): ShopCatalogue {
    const existing = this.byShop.get(merchantId);
    if (existing) return existing;
    const shop = getShops(findCityByName('贵阳')!).find(({ id }) => String(id) === merchantId);
    const { menu, goods = [] } = (shop && CATALOGUES[shop.row.name]) ?? {};
    const named = goods.map((each) => ({ ...each, category_name: findGoodsCategoryName(each.category_id) }));
    const own = { menu, goods: named };
    this.byShop.set(merchantId, own);
    return own;
  }

  /** Returns the products that customers see. */
  getGoodsOnShelf = (merchantId: string): ShopGoods[] =>
    this.getCatalogue(merchantId)
      .goods.filter(({ shelf_status }) => shelf_status === 1)
      .map(({ id, goods_name, price, original_price, images, sales, points, specs, ...rest }) => ({
        id,
        goods_name,
        price,
        original_price: original_price ?? undefined,
        images,
        sales,
        points,
        specs,
        category_id: rest.category_id,
        category_name: rest.category_name,
        custom_menu_id: rest.custom_menu_id,
      }));

  /** Returns the categories of the products that customers see. */
  categoriesOf = (merchantId: string) =>
    [...new Set(this.getGoodsOnShelf(merchantId).map(({ category_id }) => category_id))].flatMap((category_id) => {
      const category_name = findGoodsCategoryName(Number(category_id));
      return category_name ? [{ category_id, category_name }] : [];
    });

  /**
   * Adds a product, or replaces all fields of `previous`. Customers don't see the product until it is approved again.
   */
  save(merchantId: string, { as_draft, ...draft }: MerchantGoodsDraft, previous?: StoredGoods): StoredGoods {
    const { goods } = this.getCatalogue(merchantId);
    const saved: StoredGoods = {
      ...draft,
      id: previous?.id ?? (this.lastId += 1),
      price: formatTwoDecimals(draft.price),
      original_price: formatTwoDecimals(draft.original_price),
      profit_rate: draft.profit_rate.toFixed(4),
      custom_menu_id: draft.custom_menu_id === undefined ? undefined : String(draft.custom_menu_id),
      category_name: findGoodsCategoryName(draft.category_id),
      cover_image: draft.images?.[0],
      status: as_draft ? 0 : 1,
      shelf_status: 0,
      created_at: previous?.created_at ?? formatDateTime(new Date()),
      sales: previous?.sales ?? 0,
      points: Math.floor(draft.price),
    };
    if (previous) goods.splice(goods.indexOf(previous), 1, saved);
    else goods.unshift(saved);
    return saved;
  }
}
