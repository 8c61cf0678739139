/*
 * Presents one of the form's two settlement accounts as a plain BankAccount to the shared
 * useBankAccount hook. Values are read through a table of field names, and changes go back through
 * the same table, so the hook needs to know nothing about the form.
 */
import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { useBankAccount, type BankAccount } from '../../../domains/money/bankAccount/useBankAccount';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { inFours } from '../../../services/wallet/cardNumbers';
import type { AccountHolder } from '../common/fields';
import type { MerchantApplyFormData, MerchantForm } from './merchantForm';

type Names = Record<keyof BankAccount, keyof MerchantApplyFormData>;

/**
 * Both entries must cover every key of BankAccount, which satisfies enforces, while as const keeps
 * the exact field names for typed access to the values.
 */
const NAMES = {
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
} as const satisfies Record<AccountHolder, Names>;

/** One of the two accounts that a shop can be paid to, under the names that it has in the form. */
export function useSettlementAccount({ values, change }: Pick<MerchantForm, 'values' | 'change'>, of: AccountHolder) {
  const names = NAMES[of];
  const account: BankAccount = {
    // Records have it without blanks.
    cardNumber: inFours(values[names.cardNumber]),
    bankName: values[names.bankName],
    bankCode: values[names.bankCode],
    cnapsCode: values[names.cnapsCode],
    cnapsName: values[names.cnapsName],
  };
  // Translates the keys before writing: for the corporate account, a change of bankName becomes a
  // change of corporateSettlementBankName. Fields that aren't in the changes aren't passed on.
  const changeAccount = (changes: Partial<BankAccount>) =>
    change(
      Object.fromEntries(Object.entries(changes).map(([name, value]) => [names[name as keyof BankAccount], value])),
    );

  // Old records know only the code of a bank.
  const { bankCode, bankName } = account;
  // Once the name is filled in, the key becomes undefined and there is nothing more to look up.
  useLatestResult(bankCode && !bankName ? bankCode : undefined, async (code, isCurrent) => {
    const { data } = await apiService.searchLianlianBanks({ keyword: code, pageSize: 100 });
    // The search takes a keyword, so only a row with exactly this code is accepted. Without one,
    // the name stays empty.
    const bank = readRows(data?.list).find((each) => readText(each.bank_code) === code);
    // The answer may arrive after the code has changed, and must not then put the old bank's name
    // beside the new code.
    if (bank && isCurrent()) changeAccount({ bankName: readText(bank.bank_name) });
  });

  return useBankAccount(account, changeAccount, { keepsBank: true, ofCompany: of === 'corporate' });
}
