import { getMerchantGoodsDetail, updateMerchantGoods, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import { settle } from '../../../services/settle/settle';
import { isStoredAs } from './goodsForm';

/** Changes an article, and knows that it is changed also when the answer is lost. */
export const changeGoods = (id: string, goods: MerchantGoodsDraft) =>
  settle({
    what: `change goods ${id} ${JSON.stringify(goods)}`,
    where: '商品管理',
    // Whatever is saved begins a review, or becomes a draft: also what reads as before.
    trace: async () => {
      const { data, ...answer } = await getMerchantGoodsDetail(id, goods.merchant_id);
      return { ...answer, data: data && isStoredAs(data, goods) ? data.status : null };
    },
    send: () => updateMerchantGoods(id, goods),
    failed: '更新失败',
  });
