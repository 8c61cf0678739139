import type { ShopRow } from '../../api/base/shops';
import { readFlag, readNumber, readText, trimmed, type Id } from '../../api/core/fields';
import { getPlaceholderImageUrl, pickPlaceholderImageUrl } from './placeholderImages';

/** The data that a screen passes on when it opens the page of a shop. */
export interface ShopSummary {
  /** The id of the merchant. */
  id: Id;
  name: string;
  /** From 0 to 5 stars. */
  rating: number;
  /** In kilometres. */
  distance: number;
  /** Sales per month. */
  sales: number;
  image: string;
  isGold: boolean;
  /** The percentage of a payment that the customer receives as points. */
  offlineProfitRatio?: number | null;
  businessHours?: string;
  phone?: string;
}

/** A shop in a list. Missing values of the server are replaced by defaults. */
export interface ShopItem extends Omit<ShopSummary, 'id' | 'rating' | 'distance'> {
  /** Empty if the server sent no id. */
  id: string;
  rating: number | null;
  /** Null if the server sent an invalid distance. */
  distance: number | null;
  address: string;
  /** City and district, for lists with shops from several places. */
  region: string;
  /**
   * The id of the shop's category, which is also the `key` of an icon on the home screen. Without a category, this is
   * "all".
   */
  category: string;
  subCategoryIds: number[];
  offlineProfitRatio: number | null;
}

/** For shops that have no ratings yet. */
const DEFAULT_RATING = 4.8;

/** For a single shop without an image. In lists, `pickPlaceholderImageUrl` gives each shop a different image. */
export const DEFAULT_SHOP_IMAGE = getPlaceholderImageUrl(1);

const getRowId = (row: ShopRow) => trimmed(row.merchant_id || row.id);

export const shopItemFromApi = (row: ShopRow): ShopItem => ({
  id: getRowId(row),
  name: readText(row.name),
  rating: readNumber(row.rating) ?? DEFAULT_RATING,
  distance: readNumber(row.distance_km ?? 0),
  sales: readNumber(row.sales) ?? 0,
  image: readText(row.image) || pickPlaceholderImageUrl(getRowId(row)),
  isGold: readFlag(row.isGold),
  address: readText(row.address),
  region: [readText(row.city_name), readText(row.area_name)].filter(Boolean).join(' · '),
  category: row.primary_category_id ? String(row.primary_category_id) : 'all',
  subCategoryIds: Array.isArray(row.subCategoryIds) ? row.subCategoryIds : [],
  offlineProfitRatio: readNumber(row.offline_profit_ratio),
});

export const toShopSummary = ({
  id,
  name,
  rating,
  distance,
  sales,
  image,
  isGold,
  offlineProfitRatio,
}: ShopItem): ShopSummary => ({
  id,
  name,
  rating: rating ?? DEFAULT_RATING,
  distance: distance ?? 0,
  sales,
  image,
  isGold,
  offlineProfitRatio,
});
