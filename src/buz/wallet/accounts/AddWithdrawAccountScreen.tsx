/*
 * Shows the form for a new withdrawal account and sends it once its checks pass. The account
 * holder comes from the caller as loadable data: the submit button is drawn only when that data is
 * there, and the name and ID number in the request are taken from it, not from the form values.
 * The bank fields all work on the same form values through `useBankAccountFields`. The outcome
 * that `addWithdrawAccount` reports decides whether the screen closes or stays open.
 */
import { Button } from '../../../components/controls/Button';
import { FormFields } from '../../../components/controls/FormFields';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { FormSkeleton } from '../../../components/page/Skeleton';
import { BankBranchFields } from '../../../domains/money/bankAccount/BankBranchFields';
import { BankField } from '../../../domains/money/bankAccount/BankField';
import { CardNumberField } from '../../../domains/money/bankAccount/CardNumberField';
import { EMPTY_BANK_ACCOUNT, useBankAccountFields } from '../../../domains/money/bankAccount/useBankAccountFields';
import { FormTip } from '../../../domains/money/FormTip';
import { useForm } from '../../../hooks/useForm';
import type { ScreenData } from '../../../hooks/useScreenData';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import type { AccountOwner } from './accountOwners';
import { addWithdrawAccount } from './addWithdrawAccount';

/**
 * `as const` keeps the keys as literal types, so `AccountType` follows this list when an entry is
 * added or removed.
 */
const TYPES = [
  { key: 'personal', label: '法人银行卡' },
  { key: 'corporate', label: '对公账户' },
] as const;

type AccountType = (typeof TYPES)[number]['key'];

export interface AccountHolder {
  realName: string;
  idCard: string;
}

interface Props {
  /**
   * Selects the list to which the account is added. Its `addRoute` also tells `useForm` which form
   * this is, so the forms of two owners stay distinct.
   */
  accountOwner: AccountOwner;
  title: string;
  tip: string;
  holder: ScreenData<AccountHolder>;
  /** Read by screen readers while the account holder is loading. */
  loadingLabel: string;
  /**
   * The bank message is attached to the bank field. The other two have no field key, because the
   * user can't correct the holder in this form.
   */
  missingMessages: { name: string; idCard: string; bank: string };
  successMessage: string;
  /** Draws the fields that show the account holder. */
  children: (holder: AccountHolder) => React.ReactNode;
}

/**
 * The cast is needed because a plain 'personal' would widen to `string` and no longer fit
 * `AccountType`.
 */
const EMPTY = { accountType: 'personal' as AccountType, ...EMPTY_BANK_ACCOUNT };

/**
 * Used by both the check and the request, so the number that was checked is the one sent. '1234
 * 5678 9012 3456' becomes 16 digits and passes; with one digit fewer it fails.
 */
const removeSpaces = (cardNumber: string) => cardNumber.replace(/\s/g, '');

/** Adds a bank account for withdrawals. The server verifies with the bank that the account belongs to the holder. */
export function AddWithdrawAccountScreen({
  accountOwner,
  title,
  tip,
  holder,
  loadingLabel,
  missingMessages,
  successMessage,
  children,
}: Props) {
  const { goBack } = useAppNavigation();
  // Without holder data both values are empty strings, so the check refuses to submit instead of
  // sending an account without an owner.
  const { realName = '', idCard = '' } = holder.data ?? {};
  const { values, change, errorProps, busy, submit } = useForm(
    { kind: 'withdrawal account', recordId: accountOwner.addRoute },
    EMPTY,
    {
      // Each entry holds a message, or false when the rule is met, and optionally the key of the
      // field that `errorProps` marks.
      check: ({ cardNumber, bankName, cnapsCode, cnapsName }) => [
        [!realName && missingMessages.name],
        [!idCard && missingMessages.idCard],
        [!bankName.trim() && missingMessages.bank, 'bankName'],
        [!/^\d{16,19}$/.test(removeSpaces(cardNumber)) && '请输入正确的银行卡号（16-19位数字）', 'cardNumber'],
        [!isCnapsPairComplete(cnapsCode, cnapsName) && '请搜索选择开户支行，或手填联行号与支行名称', 'cnapsCode'],
      ],
    },
  );
  const account = useBankAccountFields(values, change);

  const handleSubmit = () =>
    submit(({ cardNumber, bankName, accountType, cnapsCode, cnapsName }, origin) => {
      // Hides the outer `account`, which holds the field helpers. The text fields are trimmed here
      // because the form keeps them as typed.
      const account = {
        realName,
        idCard,
        bankcard: removeSpaces(cardNumber),
        bankName: bankName.trim(),
        accountType,
        cnaps_code: cnapsCode.trim(),
        cnaps_name: cnapsName.trim(),
      };
      return addWithdrawAccount(
        accountOwner,
        account,
        async (added, origin) => {
          // Returning false leaves the user on the form. On success the alert is awaited first, so
          // the screen doesn't close underneath it.
          if (showReasonIfNotDone(added, origin)) return false;
          await showAlertAndWait(origin, '添加成功', successMessage, [{ text: '确定' }]);
          goBack();
          return true;
        },
        origin,
      );
    });

  return (
    <Screen
      fieldsLocked={busy}
      background="card"
      header={<ScreenHeader transparent title={title} />}
      footer={
        holder.data && (
          <Button label="提交" busy={busy} disabled={account.isLookingUpBank} onPress={() => void handleSubmit()} />
        )
      }
    >
      <LoadableContent screenData={holder} skeleton={<FormSkeleton label={loadingLabel} />}>
        {(known) => (
          <FormFields>
            <FormTip text={tip} />
            {children(known)}
            <BankField required bankAccount={account} {...errorProps('bankName')} />
            <CardNumberField
              required
              bankAccount={account}
              placeholder="请输入16-19位银行卡号"
              {...errorProps('cardNumber')}
            />
            <BankBranchFields required bankAccount={account} {...errorProps('cnapsCode')} />
            <RadioGroup
              label="账户类型"
              options={TYPES}
              selectedKey={values.accountType}
              onSelect={(accountType) => change({ accountType })}
            />
          </FormFields>
        )}
      </LoadableContent>
    </Screen>
  );
}
