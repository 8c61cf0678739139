/*
 * Draws the form for adding a bank account in the name of a holder who is loaded separately,
 * checks the input and hands the account to addAccount. The caller provides the side, the holder
 * and the texts, so one form serves different kinds of owner. The typed values live in useForm,
 * and the bank fields work on them through useBankAccount. The submit button appears once the
 * holder is known and is disabled while the bank account hook is running. After success, an alert
 * is shown and the screen goes back.
 */
import { Button } from '../../../components/controls/Button';
import { FormFields } from '../../../components/controls/FormFields';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { FormSkeleton } from '../../../components/page/Skeleton';
import { BankField } from '../../../domains/money/bankAccount/BankField';
import { BranchField } from '../../../domains/money/bankAccount/BranchField';
import { CardNumberField } from '../../../domains/money/bankAccount/CardNumberField';
import { NO_ACCOUNT, useBankAccount } from '../../../domains/money/bankAccount/useBankAccount';
import { FormTip } from '../../../domains/money/FormTip';
import { useForm } from '../../../hooks/useForm';
import type { ScreenData } from '../../../hooks/useScreenData';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';
import { addAccount } from './addAccount';
import type { Side } from './sides';

const TYPES = [
  { key: 'personal', label: '法人银行卡' },
  { key: 'corporate', label: '对公账户' },
] as const;

/**
 * Follows from the keys above, so a new entry in TYPES extends it. This relies on `as const`;
 * without it the type would be just string.
 */
type AccountType = (typeof TYPES)[number]['key'];

export interface Holder {
  realName: string;
  idCard: string;
}

interface Props {
  side: Side;
  title: string;
  tip: string;
  holder: ScreenData<Holder>;
  /** While the holder is looked up. */
  loading: string;
  /** Told when the name, the ID number or the bank is missing. */
  missing: { name: string; idCard: string; bank: string };
  /** Told once the account is there. */
  done: string;
  /** Shows in whose name it is. */
  children: (holder: Holder) => React.ReactNode;
}

/**
 * The cast keeps accountType open to both kinds. Without it, the property would be inferred as
 * string.
 */
const EMPTY = { accountType: 'personal' as AccountType, ...NO_ACCOUNT };

/**
 * Drops the spaces between groups, so '1234 5678 9012 3456' becomes 16 digits. The check and the
 * submit both use it, so the number sent is the number checked.
 */
const digitsOf = (cardNumber: string) => cardNumber.replace(/\s/g, '');

/** An account for a shop's or an agent's money. Its bank proves that it belongs to the holder. */
export function AccountForm({ side, title, tip, holder, loading, missing, done, children }: Props) {
  const { goBack } = useAppNavigation();
  // Empty until the holder is there, which makes the first two checks fail rather than letting an
  // account without a name through.
  const { realName = '', idCard = '' } = holder.data ?? {};
  const { values, change, errorProps, busy, submit } = useForm(
    { kind: 'withdrawal account', recordId: side.addRoute },
    EMPTY,
    {
      // The name and the ID number have no field in the form values, so their messages name none.
      // The card number needs 16 to 19 digits once the spaces are gone: 15 fail, 16 pass. The
      // message about the branch's code and name is shown at the code, because one control covers
      // both.
      check: ({ cardNumber, bankName, cnapsCode, cnapsName }) => [
        [!realName && missing.name],
        [!idCard && missing.idCard],
        [!bankName.trim() && missing.bank, 'bankName'],
        [!/^\d{16,19}$/.test(digitsOf(cardNumber)) && '请输入正确的银行卡号（16-19位数字）', 'cardNumber'],
        [!isCnapsPairComplete(cnapsCode, cnapsName) && '请搜索选择开户支行，或手填联行号与支行名称', 'cnapsCode'],
      ],
    },
  );
  // Works on the same values that submit sends, so a change made through its fields needs no
  // copying back.
  const account = useBankAccount(values, change);

  const handleSubmit = () =>
    submit(({ cardNumber, bankName, accountType, cnapsCode, cnapsName }, origin) => {
      // The name and the ID number come from the holder, not from the form. Within this callback
      // the name `account` means the data to send and hides the hook's result outside.
      const account = {
        realName,
        idCard,
        bankcard: digitsOf(cardNumber),
        bankName: bankName.trim(),
        accountType,
        cnaps_code: cnapsCode.trim(),
        cnaps_name: cnapsName.trim(),
      };
      return addAccount(
        side,
        account,
        async (added, origin) => {
          // Returning false leaves the user on the form, with the outcome already shown.
          if (showUnlessDone(added, origin)) return false;
          // Awaited, so that the screen goes back only after the user has dealt with the alert.
          await showAlertAndWait(origin, '添加成功', done, [{ text: '确定' }]);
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
          <Button label="提交" busy={busy} disabled={account.running} onPress={() => void handleSubmit()} />
        )
      }
    >
      <LoadedContent screenData={holder} skeleton={<FormSkeleton label={loading} />}>
        {(known) => (
          <FormFields>
            <FormTip text={tip} />
            {children(known)}
            <BankField required of={account} {...errorProps('bankName')} />
            <CardNumberField required of={account} placeholder="请输入16-19位银行卡号" {...errorProps('cardNumber')} />
            <BranchField required of={account} {...errorProps('cnapsCode')} />
            <RadioGroup
              label="账户类型"
              options={TYPES}
              selectedKey={values.accountType}
              onSelect={(accountType) => change({ accountType })}
            />
          </FormFields>
        )}
      </LoadedContent>
    </Screen>
  );
}
