import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/useAppSelector';

/** Whether people have yet to set a payment password, and the way there. */
export function usePaymentPassword() {
  const navigation = useAppNavigation();
  const { data: profile } = useScreenData(apiService.getUserProfile, { whenEmpty: 'failed' });
  // Knows of one that was set a moment ago.
  const own = useAppSelector(({ user }) => user.profile);
  return {
    // No answer is not a "no".
    missing: Boolean(profile) && ![profile, own].some((each) => each?.hasPaymentPassword === true),
    setUp: () => navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true, fromWithdraw: true }),
  };
}
