/*
 * Prepares everything GoodsEditor needs: the merchant account and, for an existing product, the
 * stored version converted to form values. LoadedFormScreen gets both loads merged into one state
 * and renders the editor once the data is there. The product request waits for the account, since
 * it needs the merchant id as well as the product id.
 */
import { omitInvalidData, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { LoadedFormScreen } from '../../common/LoadedFormScreen';
import { useMerchant } from '../../common/useMerchantAccount';
import { loadStoredGoods } from '../loadStoredGoods';
import { GoodsEditor } from './GoodsEditor';
import { EMPTY_GOODS_FORM, toGoodsForm, type GoodsForm } from './goodsForm';

/** Lets the merchant edit a product, or add a new one if the page was opened without a product. */
export function ShopGoodsEdit() {
  const id = useParams('ShopGoodsEdit').product?.id;
  const { account, merchantId } = useMerchant();
  // Edit the stored product, not the one from the list, which may be outdated.
  const goodsKey = id && merchantId ? { id, merchantId } : undefined;
  const goods = useScreenData(goodsKey, loadForm, { whenEmpty: 'failed' });
  const title = id ? '编辑商品' : '添加商品';
  // Stays undefined until the account has loaded, which keeps the editor from opening without its
  // shop.
  const shop = account.data && { merchantId, shopCategory: account.data.store_category_id };

  // Three cases count as ready once the shop is known: the product is loaded, there is no product
  // id, or there is no merchant id. In the last two, stored is undefined and the editor starts
  // with the empty form and without an id. An account failure takes precedence over a product
  // failure, and reload repeats both requests.
  return (
    <LoadedFormScreen
      title={title}
      screenData={{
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
          stored={stored ?? EMPTY_GOODS_FORM}
          loadStored={goodsKey && goods.loadNow}
        />
      )}
    </LoadedFormScreen>
  );
}

interface GoodsKey {
  id: string;
  merchantId: Id;
}

/**
 * Used for the first load and, through loadNow, again before saving. Both therefore convert the
 * product the same way and can be compared.
 */
async function loadForm({ id, merchantId }: GoodsKey): Promise<ApiResult<GoodsForm>> {
  // Splits off the data and passes the rest of the response on, so a failure keeps its details.
  // Without data there is nothing to convert and the field stays undefined.
  const { data, ...response } = omitInvalidData(await loadStoredGoods(id, merchantId));
  return { ...response, data: data && toGoodsForm(data) };
}
