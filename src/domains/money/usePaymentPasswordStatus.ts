import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAppSelector } from '../../store/useAppSelector';

/** Returns whether the user still has to set a payment password, and a function that opens the page for it. */
export function usePaymentPasswordStatus() {
  const navigation = useAppNavigation();
  const { data: profile } = useScreenData(apiService.getUserProfile, { whenEmpty: 'failed' });
  // If the user has just set a password, the profile in the store already shows this, while `profile` may be older.
  const storedProfile = useAppSelector(({ user }) => user.profile);
  return {
    // If the profile can't be loaded, don't treat the password as missing.
    isMissing: Boolean(profile) && ![profile, storedProfile].some((each) => each?.hasPaymentPassword === true),
    openSetup: () => navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true, fromWithdraw: true }),
  };
}
