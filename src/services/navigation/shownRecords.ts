import type { ShopSettings } from '../../api/account/shopSettings';
import type { Id, Numeric } from '../../api/core/fields';

/** Records that a page is handed instead of asking the platform for them. Links and banners may leave out anything. */

/** An article. Prices are in yuan. */
export interface ShownProduct {
  id?: Id;
  name?: string;
  price?: number;
  originPrice?: number;
  image?: string;
  images?: string[];
  sold?: number;
  points?: number;
}

/** What a shop has set, and the pictures that prove what it is. */
export interface ShownShopSettings extends Partial<ShopSettings> {
  store_certificates?: { name: string; url?: string }[];
  storefront_images?: string[];
  interior_images?: string[];
  cashier_images?: string[];
}

/** Something that a shop sells for less: to a group, for a while, or to clear its shelves. */
export interface ActivityInfo {
  id?: Id;
  title?: string;
  image?: string;
  images?: string[];
  type?: 'group' | 'sale' | 'rush';
  /** Yuan, as the next one. */
  originalPrice?: number;
  currentPrice?: number;
  /** People who make a group, and those who have joined. */
  groupCount?: number;
  participants?: number;
  sales?: number;
  description?: string;
  /** In milliseconds. */
  endTime?: number;
}

export interface DynamicPost {
  id?: Id;
  user?: { name?: string; avatar?: string };
  content?: string;
  images?: string[];
  /** In words, such as "2小时前". */
  time?: string;
  likes?: number;
  comments?: number;
}

/** One of a merchant's own goods, as the list showed it last. Prices in yuan. */
export interface ShopGoodsItem {
  id: string;
  name: string;
  image?: string;
  images?: string[];
  price: number;
  originalPrice?: number;
  /** Percent */
  benefitPointsRatio?: number;
  /** -1 for no limit */
  stock: number;
  sales: number;
  category: string;
  categoryId?: number;
  customMenuId?: Id;
  isOnShelf: boolean;
  /** 0 draft, 1 waits for review, 2 approved, 3 rejected */
  status: number;
  createdAt: string;
  description?: string;
}

/** Goods that run out. */
export interface ReplenishItem {
  id: Id;
  name: string;
  unit?: string;
  currentStock: Numeric;
  /** The fewest that the shop wants to have. */
  minStock: Numeric;
}

/** Something that waits for the merchant. */
export interface TodoItem {
  id: Id;
  /** "order", "refund" or "review"; others may come. */
  type?: string;
  urgent?: boolean;
  title: string;
  description?: string;
  /** As it is shown. */
  time?: string;
}

/** Something that the platform tells its merchants. */
export interface NoticeItem {
  id: Id;
  /** "system" or "promotion"; others may come. */
  type?: string;
  read?: boolean;
  title: string;
  content?: string;
  /** As it is shown. */
  time?: string;
}

/** An order that is to be delivered. Amounts in yuan, ratios in percent. */
export interface ShopOrder {
  id: string;
  orderNumber: string;
  status: string;
  totalPrice: number;
  productName: string;
  quantity: number;
  productImage?: string;
  customerName: string;
  /** Masked. */
  customerPhone: string;
  shippingAddress: string;
  createdAt: string;
  paymentTime?: string;
  acceptTime?: string;
  riderInfo?: { id: string; name: string; phone: string };
  profitRate?: number;
  /** Of an order with several products, each with a ratio of its own. */
  items?: { productName: string; unitPrice: number; quantity: number; profitRate: number }[];
}

/** What a merchant pays to be seen by more people. Figures count exposures, clicks and orders. */
export interface PromotionOrder {
  id: string;
  orderNumber: string;
  status: string;
  /** Yuan */
  budget: number;
  /** Days */
  duration: number;
  targetAudience: string;
  estimatedExposure: number;
  estimatedClicks: number;
  estimatedConversions: number;
  actualExposure?: number;
  actualClicks?: number;
  actualConversions?: number;
  createdAt: string;
  startTime?: string;
  endTime?: string;
  paymentMethod?: string;
  paymentTime?: string;
}

/** Goods of a factory that merchants can promote for a commission. Prices in yuan. */
export interface UnionProduct {
  id: string;
  name: string;
  price: number;
  originalPrice?: number;
  /** Percent */
  commission: number;
  commissionAmount: number;
  stock: number;
  sales: number;
  factoryName: string;
  category: string;
  description?: string;
  isSelected?: boolean;
  image?: string;
  images?: string[];
  brand?: string;
  brandLogo?: string;
}

/** Where a factory sells: by way of merchants, or in the mall. Its purse calls the mall "tavrin". */
export type FactoryChannel = 'union' | 'tavrin';

/** Goods that a factory supplies. Amounts in yuan, stock in pieces. */
export interface FactoryProduct {
  id: string;
  name: string;
  image: string;
  images?: string[];
  price: number;
  cost: number;
  stock: number;
  /** At this or below it runs out. */
  minStock: number;
  status: string;
  publishChannels: { union: boolean; mall: boolean };
  /** In percent. */
  commissionRate: number;
  salesCount: number;
  createTime: string;
  category: string;
}

/** An order at a factory. Amounts in yuan. */
export interface FactoryOrder {
  id: string;
  orderNumber: string;
  /** "union" or "mall". */
  channel: string;
  status: string;
  merchantName?: string;
  products: { id: string; name: string; image?: string; price: number; quantity: number }[];
  totalAmount: number;
  /** Masked, as the phone number. */
  customerName: string;
  customerPhone: string;
  address: string;
  createTime: string;
  payTime?: string;
  shipTime?: string;
  completeTime?: string;
  logisticsCompany?: string;
  logisticsNumber?: string;
  /** Of an order by way of a merchant: in percent, and what each gets of it. */
  rebateRate?: number;
  totalRebate?: number;
  merchantCommission?: number;
  factoryCommission?: number;
  /** Of an order in the mall. */
  pointsUsed?: number;
  cashAmount?: number;
}

/** One movement in the purse of a factory. */
export interface FactoryLedgerEntry {
  id: string;
  type: 'income' | 'expense';
  category: string;
  title: string;
  /** Yuan, without a sign. */
  amount: number;
  time: string;
  status: string;
  orderNumber?: string;
  productName?: string;
  quantity?: number;
  bankName?: string;
  bankAccount?: string;
  remark?: string;
}
