/*
 * Loads the details of one shop and brings the loosely typed fields of the response into a fixed
 * shape before a screen sees them. `useShopDetail` sends each response through `parseDetail` and
 * renames the loading state for its callers.
 */
import { apiService } from '../../api/ApiService';
import type { ShopDetail, StoreCertificate } from '../../api/base/shops';
import { parseIfText, readNumber, readRows, readText, readTexts, type Id } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';

/** The public details of a shop. Missing values are replaced by defaults. */
export interface ShopPublicDetail
  extends
    Pick<ShopDetail, 'owner_uuid' | 'contact_phone' | 'store_latitude' | 'store_longitude'>,
    Required<Pick<ShopDetail, 'store_certificates' | 'storefront_photos' | 'interior_photos' | 'cashier_photos'>> {
  store_address: string;
  offline_profit_ratio: number | null;
  sales: number | null;
}

/**
 * The spread comes first so that the converted fields below replace the raw ones. The certificates
 * pass through `parseIfText` before `readRows`, because they may arrive as text instead of a list.
 */
const parseDetail = (detail: ShopDetail): ShopPublicDetail => ({
  ...detail,
  store_address: readText(detail.store_address),
  store_certificates: readRows(parseIfText(detail.store_certificates) as StoreCertificate[]),
  storefront_photos: readTexts(detail.storefront_photos),
  interior_photos: readTexts(detail.interior_photos),
  cashier_photos: readTexts(detail.cashier_photos),
  offline_profit_ratio: readNumber(detail.offline_profit_ratio),
  sales: readNumber(detail.sales),
});

export function useShopDetail(id: Id) {
  // An empty id, such as 0 or an empty string, becomes undefined, so there is a single value for
  // "no shop".
  const { data, isLoading, failure, reload, loadNow } = useScreenData(
    id || undefined,
    async (wanted) => {
      const { data: detail, ...response } = await apiService.getShopDetail(wanted);
      // A response without details keeps its missing data and is not parsed; its other fields are
      // passed on either way.
      return { ...response, data: detail && parseDetail(detail) };
    },
    { loadWhenSignedOut: true, whenEmpty: 'failed' },
  );
  return {
    detail: data,
    loading: isLoading,
    failure,
    retry: () => void reload(),
    loadNow,
  };
}
