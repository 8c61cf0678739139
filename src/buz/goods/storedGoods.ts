import type { ApiResult } from '../../api/core/ApiResult';
import { readText, type Id } from '../../api/core/fields';
import { getMerchantGoodsDetail, getMerchantGoodsList, type MerchantGoods } from '../../api/mall/merchantGoods';
import { loadAllPages } from '../../services/loadAllPages';

/**
 * An article as it is stored, with its pictures: whoever saves it sends them all back. Where its record doesn't tell them,
 * its row in the list may.
 */
export async function readStoredGoods(id: Id, merchant_id: Id): Promise<ApiResult<MerchantGoods | null>> {
  const answer = await getMerchantGoodsDetail(id, merchant_id);
  if (!answer.data || (answer.data.images ?? null) !== null) return answer;
  const isIt = (goods: MerchantGoods) => readText(goods.id) === readText(id);
  const { rows, failure } = await loadAllPages(
    ({ page, page_size: pageSize }) => getMerchantGoodsList({ merchant_id, page, pageSize }),
    { maxPages: 50, pageSize: 200, isEnough: (goods) => goods.some(isIt) },
  );
  if (failure) return { ...failure, data: null };
  return { ...answer, data: { ...answer.data, images: rows.find(isIt)?.images } };
}
