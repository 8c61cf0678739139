/*
 * Turns a ledger entry from the route's parameters into a receipt with groups of facts, or shows
 * an empty state if there is no entry. The status comes from the same helper as in the ledger's
 * rows, so both show it alike.
 */
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useParams } from '../../../services/navigation/useParams';
import { TransactionReceipt } from '../../common/TransactionReceipt';
import { getTransactionStatusDisplay } from '../../common/transactionStatus';

/** Details of one ledger entry. The ledger passes the whole entry, so nothing is loaded here. */
export function FactoryTransactionDetail() {
  const { transaction: entry } = useParams('FactoryTransactionDetail');
  // Built before the check, so that both outcomes have the same header.
  const header = <ScreenHeader sample title="交易详情" />;
  if (!entry) {
    return (
      <Screen header={header}>
        <EmptyState title="交易信息不存在" />
      </Screen>
    );
  }
  // Each type other than `income` is shown as an expense.
  const isIncome = entry.type === 'income';
  const state = getTransactionStatusDisplay(entry.status);
  // All groups are passed for each entry, even if their values are missing. The quantity is
  // checked first, so 3 becomes "x3" while a missing one stays undefined instead of becoming
  // "xundefined".
  return (
    <Screen header={header}>
      <TransactionReceipt
        title={isIncome ? '收入金额' : '支出金额'}
        amount={entry.amount}
        isIncome={isIncome}
        status={state}
        groups={[
          {
            title: '交易信息',
            facts: [
              ['交易类型', entry.title],
              ['交易时间', entry.time],
              ['交易状态', state.label],
            ],
          },
          {
            title: '订单信息',
            facts: [
              ['订单编号', entry.orderNumber],
              ['商品名称', entry.productName],
              ['商品数量', entry.quantity && `x${entry.quantity}`],
            ],
          },
          {
            title: '提现信息',
            facts: [
              ['银行名称', entry.bankName],
              ['银行卡号', entry.bankAccount],
            ],
          },
        ]}
        remark={entry.remark}
      />
    </Screen>
  );
}
