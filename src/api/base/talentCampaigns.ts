import { searchText, type Id } from '../core/fields';

/** A product that talents start a group buy or a bargain on. Prices in yuan. */
export interface TalentProduct {
  id: number;
  title: string;
  description?: string;
  /** HTML */
  detail_content?: string;
  cover_image: string;
  cover_images?: string[];
  specs?: TalentProductSpec[];
  price_from?: number | null;
  original_price: number;
  /** Group buys: the price in a group, and how many it takes. */
  group_price?: number;
  group_count?: number;
  /** Bargains: 0 goes down to free. */
  target_price?: number;
  target_help_heads?: number | null;
  end_hours?: number;
  max_active_per_promoter?: number;
  sort_order?: number;
}

export interface TalentProductSpec {
  name: string;
  group_price?: number;
  target_price?: number;
  original_price: number;
  /** No limit when absent. */
  stock?: number | null;
}

/** An order of either campaign. Its fields come under camel-case and snake-case names, so readers convert it. */
export type TalentOrderRow = Record<string, unknown>;

export interface ProductSearch {
  q?: string;
  keyword?: string;
}

export const productSearch = ({ q, keyword }: ProductSearch = {}) => ({ q: searchText(q ?? keyword) });

/** What a talent opens an order with. */
export const orderDraft = (product_id: Id, end_hours?: number, spec_index = 0) => ({
  product_id,
  spec_index,
  end_hours,
});
