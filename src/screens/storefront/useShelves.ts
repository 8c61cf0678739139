import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { emptyPage } from '../../api/mall/mallCall';
import { getShopGoodsCategoriesForDisplay, getShopGoodsForDisplay, type ShopGoods } from '../../api/mall/shopGoods';
import { useScreenData } from '../../hooks/useScreenData';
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
  const menu = useScreenData(merchantId, apiService.getShopCustomMenuByMerchant, { loadWhenSignedOut: true });
  const categories = useScreenData(merchantId, getShopGoodsCategoriesForDisplay, { loadWhenSignedOut: true });
  const goods = useScreenData(
    merchantId,
    (merchant_id) => getShopGoodsForDisplay({ merchant_id, pageSize: MOST_GOODS }),
    { loadWhenSignedOut: true, whenEmpty: emptyPage<ShopGoods>() },
  );

  const customMenu = merchantId ? readRows(menu.data?.list) : previewMenu;
  const ofPlatform = readRows(categories.data);
  const message = goods.data ? undefined : goods.failure;
  // Whatever the platform has a menu for is a shop of its own.
  const isOwn = customMenu.length > 0 || ofPlatform.length > 0 || message === NO_ANSWER_MESSAGE;
  return {
    shelves: arrangeShelves({ customMenu, categories: ofPlatform, goods: readRows(goods.data?.list) }),
    loading: goods.isLoading,
    failure: isOwn ? message : undefined,
    retry: () => void Promise.all([menu.reload(), categories.reload(), goods.reload()]),
  };
}
