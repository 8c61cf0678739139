import type { TalentProduct, TalentProductSpec } from '../../src/api/base/talentCampaigns';
import type { Subject } from '../pictures/draw';
import { pictureUrl } from '../pictures/urls';

type Spec = [name: string, price: number, original: number, stock?: number | null];

/**
 * A product that 达人 (users who recommend shops) can offer. `price` is the price in the group buy or bargain, and
 * `original` the normal price.
 */
interface ProductEntry {
  title: string;
  subject: Subject;
  description: string;
  /** How many members a group buy needs, or how many helpers (人头) a bargain needs. */
  heads: number;
  price: number;
  original: number;
  specs?: Spec[];
}

const GROUP_BUYS: ProductEntry[] = [
  {
    title: '山城记忆老火锅 双人套餐',
    subject: 'hotpot',
    description: '锅底任选，配八荤八素',
    heads: 5,
    price: 68,
    original: 128,
    specs: [
      ['鸳鸯锅底 · 工作日可用', 68, 128, 40],
      ['全辣锅底 · 周末可用', 78, 138, 12],
      ['番茄锅底', 72, 132, 0],
    ],
  },
  { title: '一盏茶饮双杯券', subject: 'milkTea', description: '招牌奶茶任选两杯', heads: 3, price: 19.9, original: 32 },
  {
    title: '一束花艺 当季混合花束',
    subject: 'flowers',
    description: '每周四新鲜到店，附手写卡片',
    heads: 3,
    price: 59,
    original: 99,
    specs: [['标准束', 59, 99, null]],
  },
  {
    title: '麦香村草莓蛋糕 6 寸',
    subject: 'cake',
    description: '动物奶油，当天现做',
    heads: 2,
    price: 88,
    original: 138,
  },
  {
    title: '老黔贵酸汤鱼 三人餐',
    subject: 'fish',
    description: '红酸汤江团配豆米小锅',
    heads: 4,
    price: 118,
    original: 198,
  },
  {
    title: '慢时光手冲咖啡豆 250g',
    subject: 'coffee',
    description: '云南小粒，中度烘焙',
    heads: 3,
    price: 39,
    original: 69,
  },
];

const BARGAINS: ProductEntry[] = [
  {
    title: '一束花艺 当季混合花束',
    subject: 'flowers',
    description: '每周四新鲜到店，附手写卡片',
    heads: 10,
    price: 0,
    original: 99,
  },
  { title: '鲜切水果拼盘', subject: 'fruit', description: '四种当季水果', heads: 6, price: 0, original: 38 },
  {
    title: '云栖影城双人观影券',
    subject: 'cinema',
    description: '任意场次可用',
    heads: 12,
    price: 9.9,
    original: 88,
    specs: [
      ['普通厅', 9.9, 88, 30],
      ['巨幕厅', 19.9, 118, 0],
    ],
  },
  { title: '映月小笼包 两笼', subject: 'steamer', description: '现蒸现吃', heads: 5, price: 0, original: 36 },
];

const createProduct = (id: number, entry: ProductEntry, priceName: 'group_price' | 'target_price'): TalentProduct => {
  const { title, subject, description, price, original, specs } = entry;
  const pictures = [1, 2, 3].map((seed) => pictureUrl(subject, `${id}-${seed}`));
  return {
    id,
    title,
    description,
    detail_content: `<p>凭订单到店核销，或由商家寄到您的地址。</p><p><img src="${pictures[1]}" alt="${title}"></p><ul><li>有效期 30 天，过期自动退款</li><li>每人限用一份</li></ul>`,
    cover_image: pictures[0]!,
    cover_images: pictures,
    specs: specs?.map(([name, cost, original_price, stock]): TalentProductSpec => ({
      name,
      [priceName]: cost,
      original_price,
      stock,
    })),
    price_from: specs && specs.length > 1 ? price : null,
    original_price: original,
    [priceName]: price,
    end_hours: 48,
    max_active_per_promoter: 1,
    sort_order: id,
  };
};

/** Creates new products for each server, because orders change their stock. */
export const createGroupBuyProducts = () =>
  GROUP_BUYS.map((entry, index) => ({ ...createProduct(501 + index, entry, 'group_price'), group_count: entry.heads }));

export const createBargainProducts = () =>
  BARGAINS.map((entry, index) => ({
    ...createProduct(601 + index, entry, 'target_price'),
    target_help_heads: entry.heads,
  }));

/** Returns the variant at this index. A product without variants counts as its only variant. */
export const findSpecOrDefault = (
  { specs, group_price, target_price, original_price }: TalentProduct,
  index: number,
) =>
  specs?.length ? specs[index] : ({ name: '默认', group_price, target_price, original_price } as TalentProductSpec);

/** Takes one item out of stock, or puts it back if `isReturned`. Without a number, the stock is unlimited. */
export function changeStockByOne(spec: TalentProductSpec, isReturned = false): void {
  if (typeof spec.stock === 'number') spec.stock += isReturned ? 1 : -1;
}

export const getProductFields = (item: TalentProduct, specIndex: number) => ({
  productId: item.id,
  title: item.title,
  image: item.cover_image,
  images: item.cover_images,
  description: item.description,
  detailContent: item.detail_content,
  specIndex,
  specLabel: item.specs?.length ? item.specs[specIndex]?.name : undefined,
  productSpecs: item.specs,
});
