import { apiService } from '../../api/ApiService';
import type { ShopDetail } from '../../api/base/shops';
import type { Id } from '../../api/core/fields';
import { useLatest } from '../../components/useLatest';
import { readNumber } from '../../services/shops/shop';

/** What the platform publishes of a shop, with its gaps filled. */
export interface ShopPublicDetail
  extends Pick<ShopDetail, 'owner_uuid' | 'contact_phone' | 'store_latitude' | 'store_longitude'>,
    Required<Pick<ShopDetail, 'store_certificates' | 'storefront_photos' | 'interior_photos' | 'cashier_photos'>> {
  store_address: string;
  offline_profit_ratio: number | null;
  sales: number | null;
}

const readDetail = (detail: ShopDetail): ShopPublicDetail => ({
  ...detail,
  store_address: detail.store_address?.trim() ?? '',
  store_certificates: detail.store_certificates ?? [],
  storefront_photos: detail.storefront_photos ?? [],
  interior_photos: detail.interior_photos ?? [],
  cashier_photos: detail.cashier_photos ?? [],
  offline_profit_ratio: readNumber(detail.offline_profit_ratio),
  sales: readNumber(detail.sales),
});

export function useShopDetail(id: Id): { detail: ShopPublicDetail | undefined; loading: boolean } {
  const key = id ? String(id) : undefined;
  const { latest, loading } = useLatest(key, async () => {
    const { success, data } = await apiService.getShopDetail(id);
    return success && data ? readDetail(data) : undefined;
  });
  return { detail: loading ? undefined : latest, loading: loading && key !== undefined };
}
