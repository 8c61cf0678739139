import type { ApiResult } from '../../api/core/ApiResult';
import { readText, type Id } from '../../api/core/fields';
import { getMerchantGoodsDetail, getMerchantGoodsList, type MerchantGoods } from '../../api/mall/merchantGoods';
import { loadAllPages } from '../../services/loadAllPages';

/**
 * Loads a product with all its images, because saving it sends them back. If the details have no images, they come from
 * the product list.
 */
export async function loadStoredGoods(id: Id, merchant_id: Id): Promise<ApiResult<MerchantGoods | null>> {
  const response = await getMerchantGoodsDetail(id, merchant_id);
  if (!response.data || (response.data.images ?? null) !== null) return response;
  const isSameGoods = (goods: MerchantGoods) => readText(goods.id) === readText(id);
  const { rows, failure } = await loadAllPages(
    ({ page, page_size: pageSize }) => getMerchantGoodsList({ merchant_id, page, pageSize }),
    { maxPages: 50, pageSize: 200, isEnough: (goods) => goods.some(isSameGoods) },
  );
  if (failure) return { ...failure, data: null };
  return { ...response, data: { ...response.data, images: rows.find(isSameGoods)?.images } };
}
