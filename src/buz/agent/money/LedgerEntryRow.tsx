/*
 * Maps one ledger entry to the props of a transaction row, taking icon and sign from
 * `entryFormats` and the status display from `transactionStatus`. Pressing the row hands the entry
 * itself to the detail screen.
 */
import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readText } from '../../../api/core/fields';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { getTransactionStatusDisplay } from '../../common/transactionStatus';
import { getCategoryInfo, isIncome } from './entryFormats';

interface Props {
  entry: AgentLedgerEntry;
  /**
   * Already formatted: the ledger screen passes the server's text, and another caller could pass a
   * relative time.
   */
  time: string;
  /**
   * If left out, `undefined` is passed on and `TransactionRow` decides.
   */
  hasThousandsSeparators?: boolean;
  isLast: boolean;
}

/** One entry of the agent's ledger. Pressing it opens the details. */
export function LedgerEntryRow({ entry, time, hasThousandsSeparators, isLast }: Props) {
  // The sign is chosen by `isIncome`, so an entry of any type but 'income' gets a minus.
  const navigation = useAppNavigation();
  return (
    <TransactionRow
      currency="coupons"
      hasThousandsSeparators={hasThousandsSeparators}
      title={readText(entry.title)}
      icon={getCategoryInfo(entry).icon}
      time={time}
      note={readText(entry.relatedInfo)}
      amount={entry.amount}
      sign={isIncome(entry) ? '+' : '-'}
      status={getTransactionStatusDisplay(entry.status)}
      isLast={isLast}
      onPress={() => navigation.navigate('AgentTransactionDetail', { transaction: entry })}
    />
  );
}
