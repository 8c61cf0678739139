/*
 * Keeps the rules about products that the list, its cards and the detail page share: the name and
 * tone of a status, the text for channels, when stock is low, and which products match a tab and a
 * search. The functions only read their arguments, and the sample products are the list's starting
 * state.
 */
import type { Tone } from '../../../components/controls/Badge';
import type { FactoryProduct } from '../../../services/navigation/routeRecords';
import { getPlaceholderImageUrl } from '../../../services/shops/placeholderImages';

interface Status {
  label: string;
  tone: Tone;
}

const STATUSES: Record<string, Status> = {
  on_sale: { label: '在售', tone: 'success' },
  off_sale: { label: '已下架', tone: 'neutral' },
  pending_review: { label: '待审核', tone: 'warning' },
  rejected: { label: '已拒绝', tone: 'danger' },
};

/**
 * `hasOwn` is needed because the status can be any string: a plain lookup of "constructor" would
 * find an inherited member instead of reaching the fallback.
 */
export const getStatusInfo = (status: string): Status =>
  Object.hasOwn(STATUSES, status) ? STATUSES[status]! : { label: '未知', tone: 'neutral' };

/** Returns the channels in which the product is sold, such as "联盟+Selvane". */
export const getPublishChannelsText = ({ publishChannels: { union, mall } }: FactoryProduct): string =>
  [union && '联盟', mall && 'Selvane'].filter(Boolean).join('+') || '未发布';

/**
 * The minimum itself counts as low: with a minimum of 30, a stock of 30 is low and 31 isn't.
 */
export const isStockLow = ({ stock, minStock }: FactoryProduct): boolean => stock <= minStock;

/**
 * Both conditions must hold. An empty search matches each name, and lowercasing both sides lets
 * "220G" find "220g".
 */
export const filterProducts = (products: FactoryProduct[], status: string, searchText: string): FactoryProduct[] =>
  products.filter(
    (product) =>
      (status === 'all' || product.status === status) && product.name.toLowerCase().includes(searchText.toLowerCase()),
  );

/**
 * Ids have to be unique, since React keys and changes to a product go by them.
 */
export const SAMPLE_PRODUCTS: FactoryProduct[] = [
  {
    id: '1',
    name: '贵州手工辣椒酱 220g',
    image: getPlaceholderImageUrl(50),
    price: 44,
    cost: 26.4,
    stock: 320,
    minStock: 50,
    status: 'on_sale',
    publishChannels: { union: true, mall: true },
    commissionRate: 10,
    salesCount: 256,
    createTime: '2025-01-18 10:30:00',
    category: '调味酱料',
  },
  {
    id: '2',
    name: '都匀毛尖明前茶 500g',
    image: getPlaceholderImageUrl(51),
    price: 299,
    cost: 180,
    stock: 86,
    minStock: 20,
    status: 'on_sale',
    publishChannels: { union: true, mall: false },
    commissionRate: 15,
    salesCount: 128,
    createTime: '2025-01-17 09:15:00',
    category: '茶叶',
  },
  {
    id: '3',
    name: '刺梨原汁 礼盒装 12瓶',
    image: getPlaceholderImageUrl(52),
    price: 125,
    cost: 75,
    stock: 12,
    minStock: 30,
    status: 'on_sale',
    publishChannels: { union: false, mall: true },
    commissionRate: 12,
    salesCount: 89,
    createTime: '2025-01-16 14:20:00',
    category: '饮料',
  },
  {
    id: '4',
    name: '苗家蜡染杯垫',
    image: getPlaceholderImageUrl(53),
    price: 25,
    cost: 15,
    stock: 0,
    minStock: 10,
    status: 'off_sale',
    publishChannels: { union: false, mall: false },
    commissionRate: 8,
    salesCount: 45,
    createTime: '2025-01-15 16:45:00',
    category: '手工艺品',
  },
];
