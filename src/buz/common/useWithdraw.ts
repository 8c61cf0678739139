import type { WithdrawRole } from '../../api/account/withdrawals';
import { readNumber, type Numeric } from '../../api/core/fields';
import { presentAlert } from '../../platform/alerts/alert';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

/** The way to the bank card; for whoever has withdrawn everything, that to what became of it. */
export function useWithdraw(role: WithdrawRole, nothing: string) {
  const navigation = useAppNavigation();
  return (balance: Numeric | null | undefined) => {
    const stated = readNumber(balance);
    // What the platform hasn't told, the next screen asks for.
    if (stated === null || stated > 0) return navigation.navigate('BuzUnifiedWithdraw', { role, stack: 'buz' });
    const openRecords = () => navigation.navigate('BuzUnifiedWithdrawRecords', { role, stack: 'buz' });
    presentAlert('提示', nothing, [{ text: '知道了' }, { text: '查看提现记录', onPress: openRecords }]);
  };
}
