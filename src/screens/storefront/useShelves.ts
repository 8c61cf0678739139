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
  /** The platform wasn't reached: what is shown says nothing about this shop. */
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

  const shelves = arrangeShelves({
    customMenu: merchantId ? (menu.latest ?? []) : previewMenu,
    categories: categories.latest ?? [],
    goods: goods.latest?.list ?? [],
  });
  const message = goods.latest?.message;
  const retry = () => {
    menu.retry();
    categories.retry();
    goods.retry();
  };
  return { shelves, loading: goods.loading, failure: message === NO_ANSWER_MESSAGE ? message : undefined, retry };
}
