import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { useBankAccountFields, type BankAccount } from '../../../domains/money/bankAccount/useBankAccountFields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { groupCardDigits } from '../../../services/wallet/cardNumbers';
import type { AccountHolder } from '../common/fields';
import type { MerchantApplyFormData, MerchantForm } from './merchantForm';

type AccountFieldNames = Record<keyof BankAccount, keyof MerchantApplyFormData>;

const ACCOUNT_FIELD_NAMES = {
  legal_person: {
    cardNumber: 'legalRepresentativeBankCard',
    bankName: 'settlementBankName',
    bankCode: 'settlementBankCode',
    cnapsCode: 'cnapsCode',
    cnapsName: 'cnapsName',
  },
  corporate: {
    cardNumber: 'bankCard',
    bankName: 'corporateSettlementBankName',
    bankCode: 'corporateSettlementBankCode',
    cnapsCode: 'corporateCnapsCode',
    cnapsName: 'corporateCnapsName',
  },
} as const satisfies Record<AccountHolder, AccountFieldNames>;

/**
 * Connects the shared bank account fields with the form of a merchant. `holder` selects which of its two accounts to
 * edit.
 */
export function useMerchantSettlementFields(
  { values, change }: Pick<MerchantForm, 'values' | 'change'>,
  holder: AccountHolder,
) {
  const names = ACCOUNT_FIELD_NAMES[holder];
  const account: BankAccount = {
    // Add spaces to the card number: applications from the server contain it without spaces.
    cardNumber: groupCardDigits(values[names.cardNumber]),
    bankName: values[names.bankName],
    bankCode: values[names.bankCode],
    cnapsCode: values[names.cnapsCode],
    cnapsName: values[names.cnapsName],
  };
  const changeAccount = (changes: Partial<BankAccount>) =>
    change(
      Object.fromEntries(Object.entries(changes).map(([name, value]) => [names[name as keyof BankAccount], value])),
    );

  // Old applications contain only the bank's code: look up its name.
  const { bankCode, bankName } = account;
  useLatestResult(bankCode && !bankName ? bankCode : undefined, async (code, isCurrent) => {
    const { data } = await apiService.searchLianlianBanks({ keyword: code, pageSize: 100 });
    const bank = readRows(data?.list).find((each) => readText(each.bank_code) === code);
    if (bank && isCurrent()) changeAccount({ bankName: readText(bank.bank_name) });
  });

  return useBankAccountFields(account, changeAccount, { keepsBank: true, isCompanyAccount: holder === 'corporate' });
}
