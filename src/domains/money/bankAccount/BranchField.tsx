/*
 * Combines a picker field, two fields for typing by hand and a search sheet, which all work on one
 * branch in the account state. Whether typed or picked, a branch goes through `chooseBranch`, so
 * the ways can't disagree. Only the sheet's visibility is kept here.
 */
import { useState } from 'react';

import { FormFields } from '../../../components/controls/FormFields';
import { PickerField } from '../../../components/controls/PickerField';
import type { FormFieldProps } from '../../../hooks/useForm';
import { presentAlert } from '../../../platform/alerts/alert';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { CnapsBranchPickerModal } from '../CnapsBranchPickerModal';
import { CnapsManualEntryFields } from '../CnapsManualEntryFields';
import type { BankAccountState } from './useBankAccount';

interface Props extends FormFieldProps {
  /**
   * Comes from `useBankAccount`, which must be called by the form, so that its other fields share
   * the same account.
   */
  of: BankAccountState;
  label?: string;
  required?: boolean;
  note?: string;
  hint?: string;
  placeholder?: string;
  /** For forms that consist of cards. */
  framed?: boolean;
  /** The branches of a bank can only be looked up once the bank is known. */
  missingBank?: string;
}

/** The branch that keeps an account, with its clearing code: found in a list, or typed by hand. */
export function BranchField({
  of: { account, chooseBranch },
  label = '开户支行（联行号）',
  placeholder = '搜索支行，或下方手填联行号',
  framed,
  missingBank = '请先填写或搜索选择开户银行（总行）',
  ...words
}: Props) {
  const [searching, setSearching] = useState(false);
  const { cnapsCode, cnapsName, cardNumber } = account;
  // A name of nothing but blanks counts as missing: pressing the picker then shows the
  // `missingBank` alert instead of the search.
  const bankName = account.bankName.trim();
  // Until code and name form a complete pair, the picker gets an empty value, while the fields for
  // typing still show the half that was entered.
  const isComplete = isCnapsPairComplete(cnapsCode, cnapsName);
  return (
    <FormFields>
      <PickerField
        {...words}
        label={label}
        placeholder={placeholder}
        value={isComplete ? `${cnapsName}（联行号 ${cnapsCode}）` : ''}
        onPress={() => (bankName ? setSearching(true) : presentAlert('提示', missingBank))}
      />
      <CnapsManualEntryFields
        variant={framed ? 'card' : 'default'}
        form={words.form}
        cnapsCode={cnapsCode}
        cnapsName={cnapsName}
        onChange={chooseBranch}
      />
      <CnapsBranchPickerModal
        visible={searching}
        bankName={bankName}
        cardNumberDisplay={cardNumber}
        onSelect={({ cnaps_code, cnaps_name }) => chooseBranch({ cnapsCode: cnaps_code, cnapsName: cnaps_name })}
        onClose={() => setSearching(false)}
      />
    </FormFields>
  );
}
