import { readNumber } from '../../../api/core/fields';
import { addMerchantGoods, getMerchantGoodsList, type MerchantGoodsDraft } from '../../../api/mall/merchantGoods';
import { ask } from '../../../platform/alerts/ask';
import { loadAllPages } from '../../../services/loadAllPages';
import { lookUpDeed, openDeeds, settle } from '../../../services/settle/settle';

const KIND = 'add goods ';

/** Adds an article once, also when the answer is lost. */
export const addGoods = (goods: MerchantGoodsDraft) =>
  settle({
    what: KIND + JSON.stringify(goods),
    where: '商品管理',
    trace: () => findNewest(goods),
    send: () => addMerchantGoods(goods),
    failed: goods.as_draft ? '保存草稿失败' : '提交失败',
    // A slow platform that is still at the first would have two.
    costly: true,
  });

/** Whoever has heard nothing of an article, and now sends it with a word changed, may have it twice: asks them first. */
export async function isAnotherWanted(goods: MerchantGoodsDraft): Promise<boolean> {
  for (const what of await openDeeds(KIND)) {
    const earlier = JSON.parse(what.slice(KIND.length)) as MerchantGoodsDraft;
    if (what === KIND + JSON.stringify(goods)) continue;
    const standing = await lookUpDeed({ what, trace: () => findNewest(earlier) });
    if (standing === 'none') continue;
    const known = standing === 'done' ? '已经添加' : '还没有收到结果，可能已经添加';
    const question = `之前提交的「${earlier.goods_name}」${known}，可到「商品管理」查看。仍要再添加一件商品吗？`;
    if (!(await ask('提示', question, { yes: '继续添加', no: '取消' }))) return false;
  }
  return true;
}

/** The id of the newest article that is this one as far as people can tell. */
async function findNewest({ merchant_id, goods_name, price, original_price }: MerchantGoodsDraft) {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size: pageSize }) => getMerchantGoodsList({ merchant_id, page, pageSize }),
    { mostPages: 50, pageSize: 200 },
  );
  if (failure) return failure;
  const ids = rows
    .filter((each) => each.goods_name === goods_name)
    .filter((each) => readNumber(each.price) === price && readNumber(each.original_price) === original_price)
    .map(({ id }) => Number(id));
  return { success: true, data: ids.length > 0 ? Math.max(...ids) : null };
}
