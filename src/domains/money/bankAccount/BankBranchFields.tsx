import { useState } from 'react';

import { FormFields } from '../../../components/controls/FormFields';
import { PickerField } from '../../../components/controls/PickerField';
import type { FormFieldProps } from '../../../hooks/useForm';
import { presentAlert } from '../../../platform/alerts/alert';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { CnapsBranchPickerModal } from '../CnapsBranchPickerModal';
import { CnapsManualEntryFields } from '../CnapsManualEntryFields';
import type { BankAccountState } from './useBankAccountFields';

interface Props extends FormFieldProps {
  bankAccount: BankAccountState;
  label?: string;
  required?: boolean;
  note?: string;
  hint?: string;
  placeholder?: string;
  /** Adds a border. Use it in forms that consist of cards. */
  hasBorder?: boolean;
  /** Shown if the user wants to search for a branch, but hasn't entered the bank yet. */
  missingBankMessage?: string;
}

/** Field for the bank branch and its code (联行号). The user chooses them from a list, or types them. */
export function BankBranchFields({
  bankAccount: { account, setBranch },
  label = '开户支行（联行号）',
  placeholder = '搜索支行，或下方手填联行号',
  hasBorder,
  missingBankMessage = '请先填写或搜索选择开户银行（总行）',
  ...fieldProps
}: Props) {
  const [searching, setSearching] = useState(false);
  const { cnapsCode, cnapsName, cardNumber } = account;
  const bankName = account.bankName.trim();
  const isComplete = isCnapsPairComplete(cnapsCode, cnapsName);
  return (
    <FormFields>
      <PickerField
        {...fieldProps}
        label={label}
        placeholder={placeholder}
        value={isComplete ? `${cnapsName}（联行号 ${cnapsCode}）` : ''}
        onPress={() => (bankName ? setSearching(true) : presentAlert('提示', missingBankMessage))}
      />
      <CnapsManualEntryFields
        variant={hasBorder ? 'card' : 'default'}
        form={fieldProps.form}
        cnapsCode={cnapsCode}
        cnapsName={cnapsName}
        onChange={setBranch}
      />
      <CnapsBranchPickerModal
        visible={searching}
        bankName={bankName}
        cardNumberDisplay={cardNumber}
        onSelect={({ cnaps_code, cnaps_name }) => setBranch({ cnapsCode: cnaps_code, cnapsName: cnaps_name })}
        onClose={() => setSearching(false)}
      />
    </FormFields>
  );
}
