import { useBankAccountFields, type BankAccount } from '../../../domains/money/bankAccount/useBankAccountFields';
import { groupCardDigits } from '../../../services/wallet/cardNumbers';
import type { AgentApplyForm, AgentForm } from './agentForm';

/** Connects the shared bank account fields with the form of an agent, which uses other field names. */
export function useAgentSettlementFields({ values, change }: Pick<AgentForm, 'values' | 'change'>) {
  const { bankAccount, bankName, cnapsCode, cnapsName, settlementAccountType } = values;
  const account = { cardNumber: groupCardDigits(bankAccount), bankName, bankCode: '', cnapsCode, cnapsName };
  const changeAccount = ({ cardNumber, bankCode: _code, ...others }: Partial<BankAccount>) =>
    change({
      ...others,
      ...(cardNumber !== undefined && { bankAccount: cardNumber.replace(/\s/g, '') }),
      // Keep the selected card if only the branch has changed: the card still belongs to the same bank.
      ...((cardNumber ?? others.bankName) !== undefined && { selectedAgentWithdrawCardId: null }),
    } satisfies Partial<AgentApplyForm>);
  return useBankAccountFields(account, changeAccount, {
    keepsBank: true,
    isCompanyAccount: settlementAccountType === 'corporate',
  });
}
