import { omitInvalidData, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { StoredForm } from '../../common/StoredForm';
import { useMerchant } from '../../common/useMerchantAccount';
import { readStoredGoods } from '../storedGoods';
import { GoodsEditor } from './GoodsEditor';
import { EMPTY, formOf, type GoodsForm } from './goodsForm';

/** Adds an article to a merchant's shop, or changes one. */
export function ShopGoodsEdit() {
  const id = useParams('ShopGoodsEdit').product?.id;
  const { account, merchantId } = useMerchant();
  // People go on with what is stored, never with what a list showed before.
  const article = id && merchantId ? { id, merchantId } : undefined;
  const goods = useScreenData(article, readForm, { whenEmpty: 'failed' });
  const title = id ? '编辑商品' : '添加商品';
  const shop = account.data && { merchantId, shopCategory: account.data.store_category_id };

  return (
    <StoredForm
      title={title}
      of={{
        data: shop && (goods.data || !id || !merchantId) ? { shop, stored: goods.data } : undefined,
        failure: account.failure ?? goods.failure,
        isSignedOut: account.isSignedOut,
        reload: async () => void (await Promise.all([account.reload(), goods.reload()])),
      }}
    >
      {({ shop: own, stored }) => (
        <GoodsEditor
          id={stored && id}
          title={title}
          shop={own}
          stored={stored ?? EMPTY}
          read={article && goods.loadNow}
        />
      )}
    </StoredForm>
  );
}

interface Article {
  id: string;
  merchantId: Id;
}

async function readForm({ id, merchantId }: Article): Promise<ApiResult<GoodsForm>> {
  const { data, ...answer } = omitInvalidData(await readStoredGoods(id, merchantId));
  return { ...answer, data: data && formOf(data) };
}
