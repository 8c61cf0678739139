import { apiService } from '../../api/ApiService';
import type { ShopDetail } from '../../api/base/shops';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readNumber, readRows, readText, readTexts, type Id } from '../../api/core/fields';
import { useLatest } from '../../hooks/useLatest';

/** What the platform publishes of a shop, with its gaps filled. */
export interface ShopPublicDetail
  extends
    Pick<ShopDetail, 'owner_uuid' | 'contact_phone' | 'store_latitude' | 'store_longitude'>,
    Required<Pick<ShopDetail, 'store_certificates' | 'storefront_photos' | 'interior_photos' | 'cashier_photos'>> {
  store_address: string;
  offline_profit_ratio: number | null;
  sales: number | null;
}

const readDetail = (detail: ShopDetail): ShopPublicDetail => ({
  ...detail,
  store_address: readText(detail.store_address),
  store_certificates: readRows(detail.store_certificates),
  storefront_photos: readTexts(detail.storefront_photos),
  interior_photos: readTexts(detail.interior_photos),
  cashier_photos: readTexts(detail.cashier_photos),
  offline_profit_ratio: readNumber(detail.offline_profit_ratio),
  sales: readNumber(detail.sales),
});

export function useShopDetail(id: Id) {
  const key = id ? String(id) : undefined;
  const { latest, loading, retry } = useLatest(key, async (): Promise<ShopPublicDetail | string> => {
    const { success, data, message } = await apiService.getShopDetail(id);
    return success && data ? readDetail(data) : message || REQUEST_FAILED_MESSAGE;
  });
  const answer = loading ? undefined : latest;
  return {
    detail: typeof answer === 'object' ? answer : undefined,
    loading: loading && key !== undefined,
    failure: typeof answer === 'string' ? answer : undefined,
    retry,
  };
}
