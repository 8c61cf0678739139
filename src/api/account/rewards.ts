/*
 * Covers two ways to use a membership: buying products with diamonds, and taking part in
 * activities. Both start with a list whose default is an empty array. The `uuid` of a listed
 * product then leads to its details and to the order, while the `type` of a listed activity tells
 * whether the lottery or the level-upgrade details apply. Nothing is cached here, so stock, limits
 * and ranks are only as fresh as the last response.
 */
import type { Flag } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A product that users can buy with diamonds. */
export interface DiamondProduct {
  uuid: string;
  name: string;
  description?: string;
  image_url?: string;
  diamond_price: number;
  /** In yuan. */
  original_price?: number | null;
  has_multiple_specs?: Flag;
}

/**
 * Only this type declares `specs`. An entry of the product list has just `has_multiple_specs`, so
 * a choice between specs needs `getDiamondProduct` first.
 */
export interface DiamondProductDetail extends DiamondProduct {
  cover_images?: string[];
  stock?: number;
  specs?: DiamondProductSpec[];
  need_shipping_address?: boolean;
  exchange_limit_per_user?: number;
  user_exchange_count?: number;
  user_exchange_remaining?: number | null;
  /** As HTML. */
  detail_content?: string;
}

export interface DiamondProductSpec {
  name: string;
  diamond_price: number;
  original_price?: number | null;
  /** A negative number means that there is no limit. */
  stock?: number | null;
}

/** How many users have reached each level during a competition. */
export interface LevelUpgradeStats {
  distinct_users_with_record: number;
  by_to_level: { to_level_num?: number; label: string; achieved_count: number }[];
}

export interface MemberActivity {
  uuid: string;
  /** "lottery" or "level_upgrade_race". */
  type: string;
  name: string;
  config?: { subtitle?: string; cost?: number };
  public_stats?: LevelUpgradeStats;
}

export interface LevelUpgradeActivityDetail {
  name: string;
  phase: string;
  start_at?: string;
  end_at?: string;
  config?: {
    theme_primary?: string;
    kv_image_url?: string;
    subtitle?: string;
    rule_bullets?: string[];
    disclaimer?: string;
    announcements?: { title?: string; body?: string }[];
    faq?: string;
    winners_published?: Flag;
  };
  level_exp_table?: { level: number; min_exp: number }[];
  me?: { current_level_name: string; vip_exp: number; next_level_name?: string; next_level_exp?: number };
  public_stats?: LevelUpgradeStats;
  tracks: LevelUpgradeTrack[];
}

/** One of the level upgrades for which a competition offers prizes. */
export interface LevelUpgradeTrack {
  from_level: number;
  to_level: number;
  to_level_min_exp?: number;
  quota: number;
  prize_title?: string;
  prize_note?: string;
  my_rank?: number;
  in_top?: Flag;
  winners?: { rank: number; display_name: string; upgraded_at: string }[];
}

export const rewardsApi = (request: Request) => ({
  getDiamondProducts: () => request<DiamondProduct[]>('/user/member/products', { method: 'GET', defaultData: [] }),

  getDiamondProduct: (uuid: string) =>
    request<DiamondProductDetail>(`/user/member/products/${pathSegment(uuid)}`, { method: 'GET' }),

  // Without a `spec_index`, sends 0. An address is only sent if its ID is positive: 15 stays 15,
  // but 0, -1, null and a missing ID all become undefined, so callers can pass "no address" in any
  // of these forms.
  createDiamondOrder: (product_uuid: string, spec_index = 0, addressId?: number | null) =>
    request('/user/member/order', {
      method: 'POST',
      data: { product_uuid, spec_index, address_id: addressId && addressId > 0 ? addressId : undefined },
    }),

  getMemberActivities: () => request<MemberActivity[]>('/user/member/activities', { method: 'GET', defaultData: [] }),

  getMemberLevelUpgradeActivityDetail: (activityId: string) =>
    request<LevelUpgradeActivityDetail>(`/user/member/activities/${pathSegment(activityId)}/level-upgrade-detail`, {
      method: 'GET',
    }),

  // The path has the singular "activity", unlike the plural in the two calls above, so they can't
  // share a prefix. Both `prize` and `message` are optional, so a caller must handle a result
  // without a prize.
  memberLottery: (activityId: string) =>
    request<{ prize?: { name: string }; message?: string }>(
      `/user/member/activity/${pathSegment(activityId)}/lottery`,
      { method: 'POST' },
    ),
});
