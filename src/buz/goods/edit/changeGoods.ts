import { updateMerchantGoods, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { REJECTED } from '../goodsItem';
import { loadStoredGoods } from '../loadStoredGoods';
import { hashGoodsDraft, hashStoredGoods } from './goodsForm';

/** Changes a product exactly once. If the response is lost, the stored product shows whether it was changed. */
export const changeGoods = <Returned>(
  id: string,
  goods: MerchantGoodsDraft,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'change goods',
      target: id,
      content: goods,
      lookupData: { merchant_id: goods.merchant_id, as_draft: goods.as_draft, version: hashGoodsDraft(goods) },
      actionName: `「${goods.goods_name}」`,
      whereToCheck: '商品管理',
      followUp: 'version',
      // Return the status, too: saving starts a review or creates a draft, so the status changes even if the product
      // stays the same.
      loadServerState: async ({ target, lookupData }) => {
        const { data, ...response } = await loadStoredGoods(target, lookupData.merchant_id);
        const { status } = data ?? {};
        const isThis = data && hashStoredGoods(data, lookupData) === lookupData.version;
        return { ...response, data: isThis && { status }, isRefused: status === REJECTED };
      },
      send: ({ target, content }) => updateMerchantGoods(target, content),
      failureMessage: '更新失败',
    },
    showResult,
    origin,
  );
