import { AccountSecurity } from '../../domains/account/AccountSecurity';

/** For the payment password that a withdrawal asks for; where the account is signed in stands on the personal side. */
export const BuzAccountSecurity = () => <AccountSecurity withDevices={false} />;
