import { byNewestId, readNumber } from '../../../api/core/fields';
import { addMerchantGoods, getMerchantGoodsList, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { loadAllPages } from '../../../services/loadAllPages';
import { REJECTED } from '../goodsItem';

/** Adds a product exactly once, even if the server's response is lost. */
export const addGoods = <Returned>(
  goods: MerchantGoodsDraft,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'add goods',
      target: goods.merchant_id,
      content: goods,
      lookupData: { name: goods.goods_name, price: goods.price, formerPrice: goods.original_price },
      actionName: `「${goods.goods_name}」`,
      whereToCheck: '商品管理',
      followUp: 'another',
      // Adding a product moves no money, but this option also prevents a second product while a slow server still
      // processes the first request.
      movesMoney: true,
      loadServerState: loadNewestMatch,
      send: ({ content }) => addMerchantGoods(content),
      failureMessage: goods.as_draft ? '保存草稿失败' : '提交失败',
    },
    showResult,
    origin,
  );

interface GoodsToFind {
  target: MerchantGoodsDraft['merchant_id'];
  lookupData: { name?: string; price?: number; formerPrice?: number };
}

/** Finds the product that was sent: the newest one with the same name and prices. Returns its id. */
async function loadNewestMatch({ target: merchant_id, lookupData: { name, price, formerPrice } }: GoodsToFind) {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size: pageSize }) => getMerchantGoodsList({ merchant_id, page, pageSize }),
    { maxPages: 50, pageSize: 200 },
  );
  if (failure) return failure;
  const [newest] = rows
    .filter((each) => each.goods_name === name)
    .filter((each) => readNumber(each.price) === price && readNumber(each.original_price) === formerPrice)
    .toSorted(byNewestId);
  return { success: true, data: newest?.id, isRefused: newest?.status === REJECTED };
}
