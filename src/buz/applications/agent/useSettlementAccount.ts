import { useBankAccount, type BankAccount } from '../../../domains/money/bankAccount/useBankAccount';
import { inFours } from '../../../services/wallet/cardNumbers';
import type { AgentApplyForm, AgentForm } from './agentForm';

/** Where the agent's money goes, under the names that it has in the form. */
export function useSettlementAccount({ values, change }: Pick<AgentForm, 'values' | 'change'>) {
  const { bankAccount, bankName, cnapsCode, cnapsName, settlementAccountType } = values;
  const account = { cardNumber: inFours(bankAccount), bankName, bankCode: '', cnapsCode, cnapsName };
  const changeAccount = ({ cardNumber, bankCode: _code, ...others }: Partial<BankAccount>) =>
    change({
      ...others,
      ...(cardNumber !== undefined && { bankAccount: cardNumber.replace(/\s/g, '') }),
      // Another branch of the same bank is still that card's.
      ...((cardNumber ?? others.bankName) !== undefined && { selectedAgentWithdrawCardId: null }),
    } satisfies Partial<AgentApplyForm>);
  return useBankAccount(account, changeAccount, { keepsBank: true, ofCompany: settlementAccountType === 'corporate' });
}
