import type { AccountHolder } from '../fields';

/** Shorter account numbers count as incomplete. */
const MIN_ACCOUNT_LENGTH = 8;

/** Whether the user has to verify the company account by a small transfer after applying. */
export const needsVerificationTransfer = (holder: AccountHolder, account: string): boolean =>
  holder === 'corporate' && account.replace(/\s/g, '').length >= MIN_ACCOUNT_LENGTH;
