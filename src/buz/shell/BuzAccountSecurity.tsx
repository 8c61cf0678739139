import { AccountSecurity } from '../../domains/account/AccountSecurity';

/**
 * Lets the merchant set the payment password, which withdrawals need. The list of signed-in devices is only in the
 * personal settings.
 */
export const BuzAccountSecurity = () => <AccountSecurity showsDevices={false} />;
