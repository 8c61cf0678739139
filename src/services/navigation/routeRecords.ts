import type { ShopSettings } from '../../api/account/shopSettings';
import type { Id, Numeric } from '../../api/core/fields';

/**
 * Data that a screen gets as route parameters, instead of loading it from the server. Links and banners may leave out
 * any field.
 */

/** Prices in yuan. */
export interface ProductSummary {
  id?: Id;
  name?: string;
  price?: number;
  originPrice?: number;
  image?: string;
  images?: string[];
  sold?: number;
  points?: number;
}

/** Settings of a shop with its certificates and photos, for a preview of the shop's page. */
export interface PreviewShopSettings extends Partial<ShopSettings> {
  store_certificates?: { name: string; url?: string }[];
  storefront_images?: string[];
  interior_images?: string[];
  cashier_images?: string[];
}

/** A special offer of a shop: a group buy, a sale for a limited time, or a clearance. Prices in yuan. */
export interface ActivityInfo {
  id?: Id;
  title?: string;
  image?: string;
  images?: string[];
  type?: 'group' | 'sale' | 'rush';
  originalPrice?: number;
  currentPrice?: number;
  /** How many users the group buy needs. `participants` is the number of users who have joined. */
  groupCount?: number;
  participants?: number;
  sales?: number;
  description?: string;
  /** Timestamp in milliseconds. */
  endTime?: number;
}

export interface DynamicPost {
  id?: Id;
  user?: { name?: string; avatar?: string };
  content?: string;
  images?: string[];
  /** Shown unchanged, such as "2小时前" (2 hours ago). */
  time?: string;
  likes?: number;
  comments?: number;
}

/** A merchant's own product, as the product list showed it last. Prices in yuan. */
export interface ShopGoodsItem {
  id: string;
  name: string;
  image?: string;
  images?: string[];
  price: number;
  originalPrice?: number;
  /** In percent. */
  benefitPointsRatio?: number;
  /** -1 means unlimited. */
  stock: number;
  sales: number;
  category: string;
  categoryId?: number;
  customMenuId?: Id;
  isOnShelf: boolean;
  /** 0: draft, 1: in review, 2: approved, 3: rejected */
  status: number;
  createdAt: string;
  description?: string;
}

/** A product that is running out of stock. */
export interface ReplenishItem {
  id: Id;
  name: string;
  unit?: string;
  currentStock: Numeric;
  /** The smallest stock that the shop wants to keep. */
  minStock: Numeric;
}

/** Something that the merchant has to do, such as accept an order. */
export interface TodoItem {
  id: Id;
  /** "order", "refund" or "review". The server may send other values. */
  type?: string;
  urgent?: boolean;
  title: string;
  description?: string;
  /** Shown unchanged, without further formatting. */
  time?: string;
}

/** A notice from the server to merchants. */
export interface NoticeItem {
  id: Id;
  /** "system" or "promotion". The server may send other values. */
  type?: string;
  read?: boolean;
  title: string;
  content?: string;
  /** Shown unchanged, without further formatting. */
  time?: string;
}

/** An order for delivery. Amounts in yuan, ratios in percent. */
export interface ShopOrder {
  id: string;
  orderNumber: string;
  status: string;
  totalPrice: number;
  productName: string;
  quantity: number;
  productImage?: string;
  customerName: string;
  /** Some digits are hidden. */
  customerPhone: string;
  shippingAddress: string;
  createdAt: string;
  paymentTime?: string;
  acceptTime?: string;
  riderInfo?: { id: string; name: string; phone: string };
  profitRate?: number;
  /** Only for orders with several products, because each has its own ratio. */
  items?: { productName: string; unitPrice: number; quantity: number; profitRate: number }[];
}

/** An advertising order that a merchant pays for. Its results count exposures, clicks and orders. */
export interface PromotionOrder {
  id: string;
  orderNumber: string;
  status: string;
  /** In yuan. */
  budget: number;
  /** In days. */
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

/** A factory's product that merchants can promote for a commission. Prices in yuan. */
export interface UnionProduct {
  id: string;
  name: string;
  price: number;
  originalPrice?: number;
  /** In percent. */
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

/**
 * How a factory sells: through merchants ("union"), or in the app's mall, which the factory's wallet calls "tavrin".
 */
export type FactoryChannel = 'union' | 'tavrin';

/** A product that a factory supplies. Amounts in yuan, stock in pieces. */
export interface FactoryProduct {
  id: string;
  name: string;
  image: string;
  images?: string[];
  price: number;
  cost: number;
  stock: number;
  /** At this stock or below, the product counts as running out. */
  minStock: number;
  status: string;
  publishChannels: { union: boolean; mall: boolean };
  /** In percent. */
  commissionRate: number;
  salesCount: number;
  createTime: string;
  category: string;
}

/** An order that a factory has received. Amounts in yuan. */
export interface FactoryOrder {
  id: string;
  orderNumber: string;
  /** "union" (through a merchant) or "mall". */
  channel: string;
  status: string;
  merchantName?: string;
  products: { id: string; name: string; image?: string; price: number; quantity: number }[];
  totalAmount: number;
  /** Partly hidden, like the phone number. */
  customerName: string;
  customerPhone: string;
  address: string;
  createTime: string;
  payTime?: string;
  shipTime?: string;
  completeTime?: string;
  logisticsCompany?: string;
  logisticsNumber?: string;
  /**
   * The next four fields exist only for orders through a merchant: the rebate in percent, the total rebate, and the
   * shares of the merchant and the factory.
   */
  rebateRate?: number;
  totalRebate?: number;
  merchantCommission?: number;
  factoryCommission?: number;
  /** Only for orders in the mall: what the customer paid with points, and in money. */
  pointsUsed?: number;
  cashAmount?: number;
}

export interface FactoryLedgerEntry {
  id: string;
  type: 'income' | 'expense';
  category: string;
  title: string;
  /** In yuan, always positive. */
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
