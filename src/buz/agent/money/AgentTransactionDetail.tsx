import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import { CopyableText } from '../../../components/lists/CopyableText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { formatReceiptTime } from '../../../services/formats/displayDate';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { EntryReceipt } from '../../common/EntryReceipt';
import { entryStateOf } from '../../common/entryStates';
import { ShopLink } from '../../common/ShopLink';
import { getCategoryInfo, isIncome, shopNameOf } from './entryWords';

/** For whoever opens the page without an entry. */
const SAMPLE: AgentLedgerEntry = {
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

/** One movement of the agent's money, which the ledger hands over whole. */
export function AgentTransactionDetail() {
  const navigation = useAppNavigation();
  const { transaction: entry = SAMPLE } = useParams('AgentTransactionDetail');
  const merchantId = readText(entry.merchantId);
  const shopName = readText(entry.shopName);
  const relatedInfo = readText(entry.relatedInfo);
  const state = entryStateOf(entry.status);

  const openShop = () =>
    navigation.navigate('AgentShopDetail', {
      shop: {
        id: merchantId,
        source: 'merchant',
        name: shopNameOf(entry),
        description: relatedInfo || shopName,
        offlineProfitRatio: readNumber(entry.offlineProfitRatio),
        avatar: entry.shopAvatar,
      },
    });

  return (
    <Screen header={<ScreenHeader title="账单详情" sample={entry === SAMPLE} fallbackRoute="BuzMainTabs" />}>
      <EntryReceipt
        grouped
        title={readText(entry.title)}
        amount={entry.amount}
        isIncome={isIncome(entry)}
        state={state}
        groups={[
          {
            title: '基本信息',
            facts: [
              ['交易类型', getCategoryInfo(entry).label],
              ['交易时间', formatReceiptTime(entry.time)],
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
        <ShopLink name={shopNameOf(entry)} avatar={entry.shopAvatar} note={`ID: ${merchantId}`} onPress={openShop} />
      )}
    </Screen>
  );
}
