import type { ShopRow } from '../../api/base/shops';
import { readFlag, readNumber, readText, trimmed, type Id } from '../../api/core/fields';
import { placeholderOf, placeholderPicture } from './placeholderPicture';

/** What any screen knows of a shop when it opens the shop's page. */
export interface ShopSummary {
  /** The merchant's id on the platform. */
  id: Id;
  name: string;
  /** Out of 5. */
  rating: number;
  /** In kilometres. */
  distance: number;
  /** Sold a month. */
  sales: number;
  image: string;
  isGold: boolean;
  /** Percent of a payment that becomes points. */
  offlineProfitRatio?: number | null;
  businessHours?: string;
  phone?: string;
}

/** A shop in a list: the row of the server with its numbers as numbers and its gaps filled. */
export interface ShopItem extends Omit<ShopSummary, 'id' | 'rating' | 'distance'> {
  /** Empty for a row that names no shop. */
  id: string;
  rating: number | null;
  /** Null when the server sent something else than a number. */
  distance: number | null;
  address: string;
  /** City and district, where shops of many places stand together. */
  region: string;
  /** The id of the shop's category, which is also the key of its entry in the icon grid. */
  category: string;
  subCategoryIds: number[];
  offlineProfitRatio: number | null;
}

/** Shown for shops that nobody has rated yet. */
const DEFAULT_RATING = 4.8;

/** Of a shop that has none, where it is shown by itself. */
export const SAMPLE_PICTURE = placeholderPicture(1);

const idOf = (row: ShopRow) => trimmed(row.merchant_id || row.id);

export const readShopRow = (row: ShopRow): ShopItem => ({
  id: idOf(row),
  name: readText(row.name),
  rating: readNumber(row.rating) ?? DEFAULT_RATING,
  distance: readNumber(row.distance_km ?? 0),
  sales: readNumber(row.sales) ?? 0,
  image: readText(row.image) || placeholderOf(idOf(row)),
  isGold: readFlag(row.isGold),
  address: readText(row.address),
  region: [readText(row.city_name), readText(row.area_name)].filter(Boolean).join(' · '),
  category: row.primary_category_id ? String(row.primary_category_id) : 'all',
  subCategoryIds: Array.isArray(row.subCategoryIds) ? row.subCategoryIds : [],
  offlineProfitRatio: readNumber(row.offline_profit_ratio),
});

export const summaryOf = ({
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
