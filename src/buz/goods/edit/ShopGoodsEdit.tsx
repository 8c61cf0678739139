import { withRecord } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { getMerchantGoodsDetail } from '../../../api/mall/merchantGoods';
import { Loaded } from '../../../components/page/Loaded';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useScreenData, type ScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';
import { useMerchant } from '../../common/useMerchantAccount';
import { GoodsEditor } from './GoodsEditor';
import { EMPTY, formOf } from './goodsForm';

/** Adds an article to a merchant's shop, or changes one. */
export function ShopGoodsEdit() {
  const id = useParams('ShopGoodsEdit').product?.id;
  const { account, merchantId } = useMerchant();
  const title = id ? '编辑商品' : '添加商品';
  if (!account.data) return <Waiting title={title} of={account} />;
  const shop = { merchantId, shopCategory: account.data.store_category_id };
  if (id && merchantId) return <Stored id={id} title={title} shop={{ ...shop, merchantId }} />;
  return <GoodsEditor title={title} shop={shop} initial={EMPTY} />;
}

interface StoredProps {
  id: string;
  title: string;
  shop: { merchantId: Id; shopCategory?: Id };
}

/** People go on with what is stored, never with what a list showed before. */
function Stored({ id, title, shop }: StoredProps) {
  const goods = useScreenData(async () => withRecord(await getMerchantGoodsDetail(id, shop.merchantId)));
  if (!goods.data) return <Waiting title={title} of={goods} />;
  return <GoodsEditor id={id} title={title} shop={shop} initial={formOf(goods.data)} />;
}

const Waiting = <T,>({ title, of }: { title: string; of: ScreenData<T> }) => (
  <Screen header={<ScreenHeader title={title} />}>
    <Loaded of={of}>{() => null}</Loaded>
  </Screen>
);
