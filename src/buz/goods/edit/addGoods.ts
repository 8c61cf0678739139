import { readNumber } from '../../../api/core/fields';
import { addMerchantGoods, getMerchantGoodsList, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import { loadAllPages } from '../../../services/loadAllPages';
import { settle } from '../../../services/settle/settle';

/** Adds an article once, also when the answer is lost. */
export const addGoods = (goods: MerchantGoodsDraft) =>
  settle({
    what: `add goods ${JSON.stringify(goods)}`,
    where: '商品管理',
    trace: async () => {
      const { merchant_id } = goods;
      const { rows, failure } = await loadAllPages(
        ({ page, page_size: pageSize }) => getMerchantGoodsList({ merchant_id, page, pageSize }),
        { mostPages: 50, pageSize: 200 },
      );
      if (failure) return failure;
      const isSame = (each: (typeof rows)[number]) =>
        each.goods_name === goods.goods_name &&
        readNumber(each.price) === goods.price &&
        readNumber(each.original_price) === goods.original_price;
      const ids = rows.filter(isSame).map(({ id }) => Number(id));
      return { success: true, data: ids.length > 0 ? Math.max(...ids) : null };
    },
    send: () => addMerchantGoods(goods),
    failed: goods.as_draft ? '保存草稿失败' : '提交失败',
  });
