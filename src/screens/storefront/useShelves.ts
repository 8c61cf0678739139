import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { getShopGoodsCategoriesForDisplay, getShopGoodsForDisplay } from '../../api/mall/shopGoods';
import { useLatest } from '../../hooks/useLatest';
import { arrangeShelves, type Shelf, type StorefrontMenuEntry } from './menu';

const MOST_GOODS = 500;

interface Shelves {
  shelves: Shelf[];
  loading: boolean;
  /** The goods of this shop did not come. Sample shops have none, and show samples instead. */
  failure?: string;
  retry: () => void;
}

/** What a shop sells, by the entries of its menu. A preview brings its own menu, and asks the platform for nothing. */
export function useShelves(merchantId: string | undefined, previewMenu: StorefrontMenuEntry[]): Shelves {
  const menu = useLatest(merchantId, async () => {
    const { success, data } = await apiService.getShopCustomMenuByMerchant(merchantId!);
    return success ? readRows(data?.list) : [];
  });
  const categories = useLatest(merchantId, async () => {
    const { success, data } = await getShopGoodsCategoriesForDisplay(merchantId!);
    return success ? readRows(data) : [];
  });
  const goods = useLatest(merchantId, async () => {
    const { success, data, message } = await getShopGoodsForDisplay({
      merchant_id: merchantId!,
      pageSize: MOST_GOODS,
    });
    return success ? { list: readRows(data?.list) } : { list: [], message };
  });

  const customMenu = merchantId ? (menu.latest ?? []) : previewMenu;
  const ofPlatform = categories.latest ?? [];
  const message = goods.latest?.message;
  // Whatever the platform has a menu for is a shop of its own.
  const isOwn = customMenu.length > 0 || ofPlatform.length > 0 || message === NO_ANSWER_MESSAGE;
  return {
    shelves: arrangeShelves({ customMenu, categories: ofPlatform, goods: goods.latest?.list ?? [] }),
    loading: goods.loading,
    failure: isOwn ? message : undefined,
    retry: () => {
      menu.retry();
      categories.retry();
      goods.retry();
    },
  };
}
