import { withRecord } from '../../../api/core/ApiResult';
import { getMerchantGoodsDetail } from '../../../api/mall/merchantGoods';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { StoredForm } from '../../common/StoredForm';
import { useMerchant } from '../../common/useMerchantAccount';
import { GoodsEditor } from './GoodsEditor';
import { EMPTY, formOf } from './goodsForm';

/** Adds an article to a merchant's shop, or changes one. */
export function ShopGoodsEdit() {
  const id = useParams('ShopGoodsEdit').product?.id;
  const { account, merchantId } = useMerchant();
  // People go on with what is stored, never with what a list showed before.
  const goods = useScreenData(id && merchantId ? { id, merchantId } : undefined, async (wanted) =>
    withRecord(await getMerchantGoodsDetail(wanted.id, wanted.merchantId)),
  );
  const title = id ? '编辑商品' : '添加商品';
  const shop = account.data && { merchantId, shopCategory: account.data.store_category_id };

  return (
    <StoredForm
      title={title}
      of={{
        data: shop && (goods.data || !id || !merchantId) ? { shop, stored: goods.data } : undefined,
        failure: account.failure ?? goods.failure,
        signedOut: account.signedOut,
        reload: async () => void (await Promise.all([account.reload(), goods.reload()])),
      }}
    >
      {({ shop: own, stored }) => (
        <GoodsEditor id={stored ? id : undefined} title={title} shop={own} initial={stored ? formOf(stored) : EMPTY} />
      )}
    </StoredForm>
  );
}
