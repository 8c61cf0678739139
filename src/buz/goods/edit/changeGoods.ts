import { updateMerchantGoods, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { REJECTED } from '../goodsItem';
import { readStoredGoods } from '../storedGoods';
import { storedVersionOf, versionOf } from './goodsForm';

/** Changes an article, and knows that it is changed also when the answer is lost. */
export const changeGoods = <Told>(
  id: string,
  goods: MerchantGoodsDraft,
  showResult: ShowResult<unknown, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      kind: 'change goods',
      of: id,
      content: goods,
      clue: { merchant_id: goods.merchant_id, as_draft: goods.as_draft, version: versionOf(goods) },
      called: `「${goods.goods_name}」`,
      whereToCheck: '商品管理',
      followUp: 'version',
      // Whatever is saved begins a review, or becomes a draft: also what reads as before.
      loadServerState: async ({ of, clue }) => {
        const { data, ...answer } = await readStoredGoods(of, clue.merchant_id);
        const { status } = data ?? {};
        const isThis = data && storedVersionOf(data, clue) === clue.version;
        return { ...answer, data: isThis && { status }, isRefused: status === REJECTED };
      },
      send: ({ of, content }) => updateMerchantGoods(of, content),
      failureMessage: '更新失败',
    },
    showResult,
    origin,
  );
