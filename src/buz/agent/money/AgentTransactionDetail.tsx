/*
 * Shows one ledger entry as a receipt, taken entirely from the navigation parameters. Its fields
 * are read as text or numbers first, then laid out in two groups of facts. If the entry names a
 * merchant, a card below leads on to that shop, with a shop object put together from the same
 * entry.
 */
import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import { CopyableText } from '../../../components/lists/CopyableText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { formatDateTimeWithSeconds } from '../../../services/formats/displayDate';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { ShopLinkCard } from '../../common/ShopLinkCard';
import { TransactionReceipt } from '../../common/TransactionReceipt';
import { getTransactionStatusDisplay } from '../../common/transactionStatus';
import { getCategoryInfo, getShopName, isIncome } from './entryFormats';

/** Shown if the page was opened without a `transaction` parameter. */
const SAMPLE_ENTRY: AgentLedgerEntry = {
  id: 'sample',
  type: 'income',
  category: 'commission',
  title: '店铺佣金收入',
  amount: 1250,
  time: '2025-01-20 14:30:25',
  status: 'completed',
  relatedInfo: '来自：慢时光咖啡',
  shopName: '慢时光咖啡',
  orderNumber: 'ORD202501201430251',
  remark: '线下订单佣金',
};

/** Details of one ledger entry. The list passes the whole entry, so nothing is loaded here. */
export function AgentTransactionDetail() {
  const navigation = useAppNavigation();
  // The sample steps in only for an undefined parameter. The header later compares by identity, so
  // the sample must be passed on as it is, not as a copy, to be marked as one.
  const { transaction: entry = SAMPLE_ENTRY } = useParams('AgentTransactionDetail');
  // Decides where the shop appears: with an id it gets the link card, without one its name is
  // listed among the facts.
  const merchantId = readText(entry.merchantId);
  const shopName = readText(entry.shopName);
  const relatedInfo = readText(entry.relatedInfo);
  // Worked out once, so the top of the receipt and the status row can't disagree.
  const state = getTransactionStatusDisplay(entry.status);

  // Reached only through the card, so the id is never empty here. The description falls back to
  // the shop's name if the entry has no related information.
  const openShop = () =>
    navigation.navigate('AgentShopDetail', {
      shop: {
        id: merchantId,
        source: 'merchant',
        name: getShopName(entry),
        description: relatedInfo || shopName,
        offlineProfitRatio: readNumber(entry.offlineProfitRatio),
        avatar: entry.shopAvatar,
      },
    });

  return (
    <Screen header={<ScreenHeader title="账单详情" sample={entry === SAMPLE_ENTRY} fallbackRoute="BuzMainTabs" />}>
      <TransactionReceipt
        hasThousandsSeparators
        title={readText(entry.title)}
        amount={entry.amount}
        isIncome={isIncome(entry)}
        status={state}
        groups={[
          {
            title: '基本信息',
            facts: [
              ['交易类型', getCategoryInfo(entry).label],
              ['交易时间', formatDateTimeWithSeconds(entry.time)],
              ['交易状态', state.label],
              [
                '订单号',
                entry.orderNumber && (
                  <CopyableText value={entry.orderNumber} copiedMessage="订单号已复制" emptyMessage="暂无订单号" />
                ),
              ],
            ],
          },
          {
            title: '关联信息',
            facts: [
              ['店铺名称', !merchantId && shopName],
              ['银行名称', entry.bankName],
              ['银行账号', entry.bankAccount],
              ['相关信息', relatedInfo],
            ],
          },
        ]}
        remark={entry.remark}
      />
      {merchantId !== '' && (
        <ShopLinkCard
          name={getShopName(entry)}
          avatar={entry.shopAvatar}
          note={`ID: ${merchantId}`}
          onPress={openShop}
        />
      )}
    </Screen>
  );
}
