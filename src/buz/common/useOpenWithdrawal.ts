import type { WithdrawRole } from '../../api/account/withdrawals';
import { readNumber, type Numeric } from '../../api/core/fields';
import { presentAlert } from '../../platform/alerts/alert';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

/**
 * Returns a function that opens the withdrawal page. If the balance is zero, it shows `emptyMessage` with a link to
 * earlier withdrawals.
 */
export function useOpenWithdrawal(role: WithdrawRole, emptyMessage: string) {
  const navigation = useAppNavigation();
  return (balance: Numeric | null | undefined) => {
    const amount = readNumber(balance);
    // If the balance is unknown, open the page anyway: it loads the balance itself.
    if (amount === null || amount > 0) return navigation.navigate('BuzUnifiedWithdraw', { role, stack: 'buz' });
    const openRecords = () => navigation.navigate('BuzUnifiedWithdrawRecords', { role, stack: 'buz' });
    presentAlert('提示', emptyMessage, [{ text: '知道了' }, { text: '查看提现记录', onPress: openRecords }]);
  };
}
