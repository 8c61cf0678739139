import type { MerchantGoods, MerchantGoodsDraft } from '../../src/api/mall/merchantGoods';
import type { ShopGoods } from '../../src/api/mall/shopGoods';
import { formatTwoDecimals } from '../../src/services/formats/money';
import { daysAgo, localTime } from '../core/localTime';
import { cityNamed } from '../location/divisions';
import type { Subject } from '../pictures/draw';
import { pictureOf } from '../pictures/urls';
import { shopsOf } from '../shops/shopList';
import { goodsCategoryName } from './categories';

/** An article as its merchant keeps it, with what its visitors are told besides. */
export type KeptGoods = Omit<MerchantGoods, 'images'> & Pick<ShopGoods, 'images' | 'sales' | 'points' | 'specs'>;

interface Assortment {
  /** The shop's own menu; its goods name their entry by the id as text or as a number. */
  menu?: { id: number; name: string }[];
  goods: KeptGoods[];
}

const APPROVED = 2;

/** name | picture, where there is one | yuan | before | sold | entry of the menu or category */
const read = (lines: string, link: (entry: number) => Partial<KeptGoods>): KeptGoods[] =>
  lines
    .trim()
    .split('\n')
    .map((line, index) => {
      const [name = '', subject, price = '', before, sold, entry] = line.split('|');
      const image = subject && pictureOf(subject as Subject, `goods-${index}`);
      return {
        id: 7001 + index,
        goods_name: name,
        // Decimals travel as text.
        price,
        original_price: before || undefined,
        profit_rate: '0.1000',
        stock_quantity: 200 + 17 * index,
        images: image ? [image] : [],
        cover_image: image || undefined,
        status: APPROVED,
        shelf_status: 1,
        created_at: localTime(daysAgo(20 + index)),
        sales: Number(sold),
        points: Math.floor(Number(price)),
        ...(entry && link(Number(entry))),
      };
    });

const fishMenu = ['招牌酸汤', '锅底', '家常小炒', '烧烤', '主食点心', '鲜切水果', '茶饮'].map((name, index) => ({
  id: index + 1,
  name,
}));

const fish = read(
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

/** What visitors don't see: waiting, a draft, taken off the shelf, refused. */
const behindTheShelf = read(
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
  created_at: localTime(daysAgo(1 + index)),
}));

const ASSORTMENTS: Record<string, Assortment> = {
  老黔贵酸汤鱼馆: {
    menu: fishMenu,
    goods: [...behindTheShelf, ...fish.map((goods) => ({ ...goods, category_id: 1 }))],
  },
  慢时光咖啡: {
    goods: read(
      `
手冲咖啡双杯券|coffee|99.00|128.00|402|31
燕麦拿铁|coffee|26.00||1380|31
草莓蛋糕 切件|cake|32.00|38.00|265|32`,
      (category_id) => ({ category_id }),
    ),
  },
};

/** What the shops have, whether visitors see it or not. Most of them have put up nothing yet. */
export class Assortments {
  private readonly byShop = new Map<string, Assortment>();
  private lastId = 8000;

  of(merchantId: string): Assortment {
    const known = this.byShop.get(merchantId);
    if (known) return known;
    const shop = shopsOf(cityNamed('贵阳')!).find(({ id }) => String(id) === merchantId);
    const { menu, goods = [] } = (shop && ASSORTMENTS[shop.row.name]) ?? {};
    const named = goods.map((each) => ({ ...each, category_name: goodsCategoryName(each.category_id) }));
    const own = { menu, goods: named };
    this.byShop.set(merchantId, own);
    return own;
  }

  /** What visitors see. */
  onShelf = (merchantId: string): ShopGoods[] =>
    this.of(merchantId)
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

  /** Those of what is on the shelf. */
  categoriesOf = (merchantId: string) =>
    [...new Set(this.onShelf(merchantId).map(({ category_id }) => category_id))].flatMap((category_id) => {
      const category_name = goodsCategoryName(Number(category_id));
      return category_name ? [{ category_id, category_name }] : [];
    });

  /** Puts a draft in the place of `former`, all of it: what the draft leaves out is gone. It has to be approved anew. */
  save(merchantId: string, { as_draft, ...draft }: MerchantGoodsDraft, former?: KeptGoods): KeptGoods {
    const { goods } = this.of(merchantId);
    const kept: KeptGoods = {
      ...draft,
      id: former?.id ?? (this.lastId += 1),
      price: formatTwoDecimals(draft.price),
      original_price: formatTwoDecimals(draft.original_price),
      profit_rate: draft.profit_rate.toFixed(4),
      custom_menu_id: draft.custom_menu_id === undefined ? undefined : String(draft.custom_menu_id),
      category_name: goodsCategoryName(draft.category_id),
      cover_image: draft.images?.[0],
      status: as_draft ? 0 : 1,
      shelf_status: 0,
      created_at: former?.created_at ?? localTime(new Date()),
      sales: former?.sales ?? 0,
      points: Math.floor(draft.price),
    };
    if (former) goods.splice(goods.indexOf(former), 1, kept);
    else goods.unshift(kept);
    return kept;
  }
}
