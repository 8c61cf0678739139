import { apiService } from '../../api/ApiService';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { emptyPage } from '../../api/mall/mallCall';
import { getShopGoodsCategoriesForDisplay, getShopGoodsForDisplay, type ShopGoods } from '../../api/mall/shopGoods';
import { useScreenData } from '../../hooks/useScreenData';
import { createMenuSections, type MenuSection, type StorefrontMenuEntry } from './menu';

const MAX_GOODS = 500;

interface StorefrontMenu {
  sections: MenuSection[];
  loading: boolean;
  /** Error message if the products of a real shop couldn't be loaded. Sample shops show sample products instead. */
  failure?: string;
  retry: () => void;
}

/**
 * Loads a shop's products, grouped by its menu. For a preview, leave `merchantId` undefined: nothing is loaded, and
 * `previewMenu` is used.
 */
export function useStorefrontMenu(merchantId: string | undefined, previewMenu: StorefrontMenuEntry[]): StorefrontMenu {
  const menu = useScreenData(merchantId, apiService.getShopCustomMenuByMerchant, { loadWhenSignedOut: true });
  const categories = useScreenData(merchantId, getShopGoodsCategoriesForDisplay, { loadWhenSignedOut: true });
  const goods = useScreenData(
    merchantId,
    (merchant_id) => getShopGoodsForDisplay({ merchant_id, pageSize: MAX_GOODS }),
    { loadWhenSignedOut: true, whenEmpty: emptyPage<ShopGoods>() },
  );

  const customMenu = merchantId ? readRows(menu.data?.list) : previewMenu;
  const serverCategories = readRows(categories.data);
  const goodsFailure = goods.data ? undefined : goods.failure;
  // If the server has a menu or categories for this id, it is a real shop and not a sample. Without a network
  // connection, assume a real shop, too, so that the error is shown.
  const isKnownShop = customMenu.length > 0 || serverCategories.length > 0 || goodsFailure === NO_ANSWER_MESSAGE;
  return {
    sections: createMenuSections({ customMenu, categories: serverCategories, goods: readRows(goods.data?.list) }),
    loading: goods.isLoading,
    failure: isKnownShop ? goodsFailure : undefined,
    retry: () => void Promise.all([menu.reload(), categories.reload(), goods.reload()]),
  };
}
