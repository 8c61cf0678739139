/*
 * Draws one ledger entry as a transaction row and passes the whole entry to the detail screen when
 * pressed. The icon and the sign come from `entryWords`, the status from `entryStates`.
 */
import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readText } from '../../../api/core/fields';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { entryStateOf } from '../../common/entryStates';
import { getCategoryInfo, isIncome } from './entryWords';

interface Props {
  entry: AgentLedgerEntry;
  /**
   * Shown as given, so the caller chooses the wording.
   */
  time: string;
  grouped?: boolean;
  /**
   * The caller has to work this out, since a row doesn't know its position in the list.
   */
  last: boolean;
}

/** One movement of the agent's money; it opens with all that is known of it. */
export function EntryRow({ entry, time, grouped, last }: Props) {
  // The plus or minus below depends on the entry's type, not on whether `amount` is negative.
  const navigation = useAppNavigation();
  return (
    <TransactionRow
      currency="coupons"
      hasThousandsSeparators={grouped}
      title={readText(entry.title)}
      icon={getCategoryInfo(entry).icon}
      time={time}
      note={readText(entry.relatedInfo)}
      amount={entry.amount}
      sign={isIncome(entry) ? '+' : '-'}
      status={entryStateOf(entry.status)}
      isLast={last}
      onPress={() => navigation.navigate('AgentTransactionDetail', { transaction: entry })}
    />
  );
}
