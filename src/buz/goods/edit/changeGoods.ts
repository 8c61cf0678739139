import { updateMerchantGoods, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { Matter } from '../../../platform/alerts/matter';
import type { Tell } from '../../../services/settle/deed';
import { settle } from '../../../services/settle/settle';
import { REJECTED } from '../goodsItem';
import { readStoredGoods } from '../storedGoods';
import { storedVersionOf, versionOf } from './goodsForm';

/** Changes an article, and knows that it is changed also when the answer is lost. */
export const changeGoods = <Told>(
  id: string,
  goods: MerchantGoodsDraft,
  tell: Tell<unknown, Told>,
  pressed: Matter,
): Promise<Told> =>
  settle(
    {
      kind: 'change goods',
      of: id,
      content: goods,
      clue: { merchant_id: goods.merchant_id, as_draft: goods.as_draft, version: versionOf(goods) },
      called: `「${goods.goods_name}」`,
      where: '商品管理',
      next: 'version',
      // Whatever is saved begins a review, or becomes a draft: also what reads as before.
      trace: async ({ of, clue }) => {
        const { data, ...answer } = await readStoredGoods(of, clue.merchant_id);
        const { status } = data ?? {};
        const isThis = data && storedVersionOf(data, clue) === clue.version;
        return { ...answer, data: isThis && { status }, isRefused: status === REJECTED };
      },
      send: ({ of, content }) => updateMerchantGoods(of, content),
      failed: '更新失败',
    },
    tell,
    pressed,
  );
