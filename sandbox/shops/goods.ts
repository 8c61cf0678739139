import type { ShopGoods } from '../../src/api/mall/shopGoods';
import { cityNamed } from '../location/divisions';
import type { Subject } from '../pictures/draw';
import { pictureOf } from '../pictures/urls';
import { shopsOf } from './shopList';

interface Assortment {
  /** The shop's own menu; its goods name their entry by the id as text or as a number. */
  menu?: { id: number; name: string }[];
  categories?: { category_id: number; category_name: string }[];
  goods: ShopGoods[];
}

/** name | picture | yuan | before | sold | entry of the menu or category */
const read = (lines: string, link: (entry: number) => Partial<ShopGoods>): ShopGoods[] =>
  lines
    .trim()
    .split('\n')
    .map((line, index) => {
      const [name = '', subject, price = '', before, sold, entry] = line.split('|');
      const image = pictureOf(subject as Subject, `goods-${index}`);
      return {
        id: 7001 + index,
        goods_name: name,
        // Decimals travel as text.
        price,
        original_price: before || undefined,
        images: [image],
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

const ASSORTMENTS: Record<string, Assortment> = {
  老黔贵酸汤鱼馆: { menu: fishMenu, goods: fish },
  慢时光咖啡: {
    categories: [
      { category_id: 31, category_name: '咖啡' },
      { category_id: 32, category_name: '甜点' },
    ],
    goods: read(
      `
手冲咖啡双杯券|coffee|99.00|128.00|402|31
燕麦拿铁|coffee|26.00||1380|31
草莓蛋糕 切件|cake|32.00|38.00|265|32`,
      (category_id) => ({ category_id }),
    ),
  },
};

const NOTHING: Assortment = { goods: [] };

/** What a shop sells on its page. Most shops have put up nothing yet. */
export function assortmentOf(merchantId: string): Assortment {
  const shop = shopsOf(cityNamed('贵阳')!).find(({ id }) => String(id) === merchantId);
  return (shop && ASSORTMENTS[shop.row.name]) ?? NOTHING;
}
