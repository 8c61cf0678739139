import type { AccountHolder } from '../fields';

/** Enough of a company's account to pay from it. */
const SHORTEST_ACCOUNT = 8;

/** A company proves its account by a small transfer, once it has applied. */
export const needsTransfer = (holder: AccountHolder, account: string): boolean =>
  holder === 'corporate' && account.replace(/\s/g, '').length >= SHORTEST_ACCOUNT;
