import type { BuzWalletTransaction } from '../../../api/account/businessWallet';
import { readNumber, readText } from '../../../api/core/fields';
import { CopyableText } from '../../../components/lists/CopyableText';
import { TransactionReceipt } from '../../../components/lists/TransactionReceipt';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { openRoute } from '../../../services/navigation/openRoute';
import { useParams } from '../../../services/navigation/useParams';
import { SAMPLE_PICTURE } from '../../../services/shops/shop';
import { shopAvatarUri } from '../../common/shopAvatarUri';
import { ShopLink } from '../../common/ShopLink';
import { bizTypeLabel, businessTime, categoryOf, isIncome, stateOf } from './transactionWords';

/** One movement in the shop's purse, which the ledger hands over whole. */
export function TransactionDetail() {
  const { record } = useParams('BuzWalletTransactionDetail');
  return (
    <Screen header={<ScreenHeader title="账变详情" fallbackRoute="BuzWallet" />}>
      {record ? <Movement record={record} /> : <EmptyState title="暂无记录" />}
    </Screen>
  );
}

function Movement({ record }: { record: BuzWalletTransaction }) {
  const income = isIncome(record);
  const copied = (value: unknown, label: string) =>
    readText(value) && <CopyableText value={value} copiedMessage={`${label}已复制`} emptyMessage={`暂无${label}`} />;
  return (
    <>
      <TransactionReceipt
        amount={readNumber(record.amount)}
        sign={income ? '+' : '-'}
        isIncome={income}
        incomeLabel="入账"
        details={[
          ['分类', categoryOf(record).label],
          ['业务类型', bizTypeLabel(record.bizType)],
          ['订单号', copied(record.orderId, '订单号')],
          ['店铺名称', record.shopName],
          ['用户昵称', record.consumerNickname],
          ['状态', stateOf(record).label],
          ['记录说明', [record.remark, record.title].map(readText).filter(Boolean).join(' · ')],
          ['业务时间', businessTime(record.time)],
          ['业务编号', copied(record.id, '业务编号')],
        ]}
      />
      {readText(record.merchantId) !== '' && <Shop record={record} />}
    </>
  );
}

/** Leads to the shop as consumers see it. */
function Shop({ record: { merchantId, shopName, shopAvatar } }: { record: BuzWalletTransaction }) {
  const name = readText(shopName) || '我的店铺';
  const open = () => {
    const id = readText(merchantId);
    const shop = {
      id,
      name,
      rating: 4.8,
      distance: 0,
      sales: 0,
      image: shopAvatarUri(shopAvatar) ?? SAMPLE_PICTURE,
      isGold: false,
    };
    openRoute('ShopSimpleDetail', { shopId: id, shop });
  };
  return <ShopLink name={name} avatar={shopAvatar} note="查看店铺公开详情" onPress={open} />;
}
