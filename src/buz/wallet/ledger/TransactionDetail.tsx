/*
 * Shows one wallet transaction as a receipt, followed by a link card to the shop when the record
 * names a merchant. The record arrives whole in the route parameters; without one, an empty state
 * takes the place of the receipt. `isIncome` and the label functions turn the raw codes of the
 * record into signs and text, as they do for the rows of the list.
 */
import type { BuzWalletTransaction } from '../../../api/account/businessWallet';
import { readNumber, readText } from '../../../api/core/fields';
import { BalanceChangeReceipt } from '../../../components/lists/BalanceChangeReceipt';
import { CopyableText } from '../../../components/lists/CopyableText';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { openRoute } from '../../../services/navigation/openRoute';
import { useParams } from '../../../services/navigation/useParams';
import { DEFAULT_SHOP_IMAGE } from '../../../services/shops/shop';
import { shopAvatarUri } from '../../common/shopAvatarUri';
import { ShopLinkCard } from '../../common/ShopLinkCard';
import { bizTypeLabel, formatTransactionTime, getCategoryInfo, getStatusInfo, isIncome } from './transactionLabels';

/** Details of one wallet transaction. The list passes the whole transaction, so nothing is loaded here. */
export function TransactionDetail() {
  const { record } = useParams('BuzWalletTransactionDetail');
  return (
    <Screen header={<ScreenHeader title="账变详情" fallbackRoute="BuzWallet" />}>
      {record ? <TransactionDetails record={record} /> : <EmptyState title="暂无记录" />}
    </Screen>
  );
}

function TransactionDetails({ record }: { record: BuzWalletTransaction }) {
  // Read once, so that the sign and the `isIncome` flag of the receipt can't disagree.
  const income = isIncome(record);
  // A value without text yields an empty string instead of a copy control. The label fills both
  // messages: with "订单号" the user reads "订单号已复制" after copying.
  const renderCopyable = (value: unknown, label: string) =>
    readText(value) && <CopyableText value={value} copiedMessage={`${label}已复制`} emptyMessage={`暂无${label}`} />;
  // Remark and title are joined only if both have text: "A" and "B" give "A · B", while an empty
  // remark leaves just "B".
  return (
    <>
      <BalanceChangeReceipt
        amount={readNumber(record.amount)}
        sign={income ? '+' : '-'}
        isIncome={income}
        incomeLabel="入账"
        details={[
          ['分类', getCategoryInfo(record).label],
          ['业务类型', bizTypeLabel(record.bizType)],
          ['订单号', renderCopyable(record.orderId, '订单号')],
          ['店铺名称', record.shopName],
          ['用户昵称', record.consumerNickname],
          ['状态', getStatusInfo(record).label],
          ['记录说明', [record.remark, record.title].map(readText).filter(Boolean).join(' · ')],
          ['业务时间', formatTransactionTime(record.time)],
          ['业务编号', renderCopyable(record.id, '业务编号')],
        ]}
      />
      {readText(record.merchantId) !== '' && <ShopCard record={record} />}
    </>
  );
}

/** A card with the merchant's own shop. Pressing it opens the shop page that customers see. */
function ShopCard({ record: { merchantId, shopName, shopAvatar } }: { record: BuzWalletTransaction }) {
  // The fallback also covers an empty name, and it goes to both the card and the shop page.
  const name = readText(shopName) || '我的店铺';
  const open = () => {
    const id = readText(merchantId);
    // The default image steps in when `shopAvatarUri` returns null or undefined.
    const shop = {
      id,
      name,
      rating: 4.8,
      distance: 0,
      sales: 0,
      image: shopAvatarUri(shopAvatar) ?? DEFAULT_SHOP_IMAGE,
      isGold: false,
    };
    openRoute('ShopSimpleDetail', { shopId: id, shop });
  };
  return <ShopLinkCard name={name} avatar={shopAvatar} note="查看店铺公开详情" onPress={open} />;
}
