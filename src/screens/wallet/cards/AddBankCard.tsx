/*
 * Collects the details of a debit card, checks them and has the card bound to the user's verified
 * identity. The identity is loaded first, and both the form and its submit button wait for it. All
 * typed values live in one form state, which the bank, card number and branch fields share through
 * a single adapter object. After a successful binding, the user confirms a message, and the new
 * card then goes back to the screen that opened this one.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { FieldMessage } from '../../../components/controls/FieldMessage';
import { normalizeTypedPhoneNumber } from '../../../components/controls/PhoneField';
import { TextField } from '../../../components/controls/TextField';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { FormSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { BankBranchFields } from '../../../domains/money/bankAccount/BankBranchFields';
import { BankField } from '../../../domains/money/bankAccount/BankField';
import { CardNumberField } from '../../../domains/money/bankAccount/CardNumberField';
import { EMPTY_BANK_ACCOUNT, useBankAccountFields } from '../../../domains/money/bankAccount/useBankAccountFields';
import { FormTip } from '../../../domains/money/FormTip';
import { useVerifiedIdentity } from '../../../domains/money/useVerifiedIdentity';
import { useReturnChoice } from '../../../hooks/useChooserScreen';
import { useForm } from '../../../hooks/useForm';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { bindCard } from '../../../services/wallet/bindCard';
import { isCnapsPairComplete } from '../../../services/wallet/branchCodes';

/**
 * The form's starting values. The bank account part is spread in, so that the shared bank fields
 * and this screen's own name and phone fields work on one object.
 */
const EMPTY = { name: '', phone: '', ...EMPTY_BANK_ACCOUNT };

/**
 * Removes white space only: "1234 5678" becomes "12345678". Other characters such as hyphens stay
 * in the text and fail the digit check of the form.
 */
const removeSpaces = (cardNumber: string) => cardNumber.replace(/\s/g, '');

/** Adds a debit card to which the user can withdraw money. */
export function AddBankCard() {
  const holder = useVerifiedIdentity();
  const { returnChoice } = useReturnChoice('AddBankCard');
  // The empty defaults let the checks below treat a missing identity like an unverified one,
  // without a separate case for undefined.
  const { realName = '', idCard = '' } = holder.data ?? {};
  // Each row of the check pairs a message, or false if the rule is met, with the field it belongs
  // to. The order matters for the card number: an empty number breaks both of its rules, and the
  // row that asks for a number stands before the one about 16 to 19 digits. A number typed in
  // groups of four passes, because the spaces are removed before the digits are counted.
  const { values, change, field, errorProps, busy, submit } = useForm({ kind: 'bank card', recordId: 'new' }, EMPTY, {
    check: (filled) => {
      const digits = removeSpaces(filled.cardNumber);
      return [
        [!(realName || filled.name).trim() && '请先完成实名认证，持卡人姓名将自动带出', 'name'],
        [!idCard && '请先完成实名认证', 'name'],
        [!filled.bankName.trim() && '请选择开户银行', 'bankName'],
        [!digits && '请输入银行卡号', 'cardNumber'],
        [!/^\d{16,19}$/.test(digits) && '请输入正确的银行卡号（16-19位数字）', 'cardNumber'],
        [
          !isCnapsPairComplete(filled.cnapsCode, filled.cnapsName) && '请搜索选择开户支行，或手填联行号与支行名称',
          'cnapsCode',
        ],
      ];
    },
  });
  const { cardNumber, cnapsCode, cnapsName } = values;
  // Gives the shared bank fields the same values and the same change function as the rest of the
  // form, so there is no second copy of the bank details to keep in step.
  const account = useBankAccountFields(values, change);

  /** The field that the user is typing in. Only this field shows its hint. */
  const [focusedField, setFocusedField] = useState<'number' | 'phone'>();
  // Returns the handlers for one field. The place is a short key that the render compares with
  // focusedField, so the key given here and the key tested for the hint must match.
  const getFocusProps = (place: typeof focusedField) => ({
    onFocus: () => setFocusedField(place),
    onBlur: () => setFocusedField(undefined),
  });

  // The verified name wins over a typed one. The name field also shows this value: its value prop
  // comes after the spread of field('name') and so overrides the one from the form.
  const name = realName || values.name;
  const bankName = values.bankName.trim();
  // The same test as in the form's check, so the look of the submit button and the error message
  // agree on when the branch is complete.
  const isBranchKnown = isCnapsPairComplete(cnapsCode, cnapsName);

  const handleSubmit = () =>
    submit((_filled, origin) => {
      // The phone number isn't sent: it's optional, and the card object has no place for it. Names
      // and codes are trimmed, and the card number loses its spaces.
      const card = {
        realName: name.trim(),
        idCard,
        bankcard: removeSpaces(cardNumber),
        bankName,
        cardType: '储蓄卡',
        cnaps_code: cnapsCode.trim(),
        cnaps_name: cnapsName.trim(),
      };
      return bindCard(
        card,
        async (bound, origin) => {
          // The result tells whether the card was added. On a refusal or failure the reason has
          // already been shown, so this stops before the success message and the return to the
          // previous screen.
          if (showReasonIfNotDone(bound, origin)) return false;
          // Waits until the user has closed the message. Otherwise the screen would already be
          // handing back its result while the message is still open.
          await showAlertAndWait(origin, '添加成功', '银行卡已通过验证，可以用于提现。', [{ text: '确定' }]);
          // If the answer has no card data, an empty choice is returned, which useBankCards
          // ignores. Otherwise the card is reduced to what the list needs, with only the last four
          // digits: "1234567890123456" becomes "3456". Without cardNo, the list offers no button
          // to reveal this card's number.
          void returnChoice(bound.data && toListedCard(bound.data));
          return true;
        },
        origin,
      );
    });

  return (
    <Screen
      fieldsLocked={busy}
      background="card"
      header={<ScreenHeader transparent title="添加银行卡" />}
      footer={
        holder.data && (
          <Button
            label={busy ? '提交中...' : '提交'}
            busy={busy}
            incomplete={!bankName || !cardNumber || !isBranchKnown}
            onPress={() => void handleSubmit()}
          />
        )
      }
    >
      <LoadableContent screenData={holder} skeleton={<FormSkeleton label="加载实名信息..." />}>
        {() => (
          <View style={styles.form}>
            <FormTip text="请确保银行卡信息准确无误，持卡人姓名必须与实名认证姓名一致。开户银行可搜索连连银行库或手动填写；有编码时一并提交。提交后将进行三要素验证。" />
            <TextField
              label="持卡人姓名"
              placeholder={idCard ? '已从实名认证带出' : '请先完成实名认证'}
              disabled={Boolean(idCard)}
              endContent={idCard ? <VerifiedTag label="已实名" /> : undefined}
              {...field('name')}
              value={name}
            />
            <BankField required bankAccount={account} {...errorProps('bankName')} />
            <FieldWithHint hint={focusedField === 'number' && '请输入16-19位银行卡号'}>
              <CardNumberField
                required
                bankAccount={account}
                placeholder="请输入银行卡号"
                {...getFocusProps('number')}
                {...errorProps('cardNumber')}
              />
            </FieldWithHint>
            <View style={styles.kind}>
              <AppText strong>卡类型</AppText>
              <AppText kind="small" color="textSoft" style={styles.right}>
                仅支持储蓄卡，暂不支持信用卡
              </AppText>
            </View>
            <BankBranchFields
              required
              bankAccount={account}
              hint="不同地区网点联行号不同；列表无网点时可手填"
              {...errorProps('cnapsCode')}
            />
            <FieldWithHint
              hint={focusedField === 'phone' && '用于接收银行验证码；绑卡验证仅需银行卡号、姓名、身份证号'}
            >
              <TextField
                label="预留手机号（选填）"
                {...getFocusProps('phone')}
                placeholder="请输入预留手机号"
                inputMode="tel"
                {...field('phone')}
                onChangeText={(text) => change({ phone: normalizeTypedPhoneNumber(values.phone, text) })}
              />
            </FieldWithHint>
          </View>
        )}
      </LoadableContent>
    </Screen>
  );
}

/** Returns the card as the list shows it, until the server sends a new list. */
const toListedCard = ({ id, bankName, cardNo, isDefault }: BankCard): BankCard => ({
  id,
  bankName,
  cardNumber: readText(cardNo).slice(-4),
  cardType: '储蓄卡',
  isDefault,
});

/**
 * The hint lies over the gap below the field. If it needed space of its own, the layout would shift, and the user's
 * next press would miss its target.
 */
const FieldWithHint = ({ hint, children }: { hint: string | false; children: React.ReactNode }) => (
  <View>
    {children}
    {hint && (
      <View pointerEvents="none" style={styles.hint}>
        <FieldMessage hint={hint} />
      </View>
    )}
  </View>
);

/**
 * The margin keeps the tag away from the edge of the text field in which it's placed as end
 * content.
 */
const VerifiedTag = ({ label }: { label: string }) => (
  <View style={styles.mark}>
    <Tag label={label} tone="success" />
  </View>
);

/**
 * The hint is positioned at 100% from the top of its wrapper, which puts it directly below the
 * field without adding to the height of the form.
 */
const styles = StyleSheet.create({
  // Leaves room for the hint of the last field, which has two lines.
  form: { gap: space.xl, paddingBottom: space.xxl },
  hint: { position: 'absolute', top: '100%', left: 0, right: 0 },
  mark: { marginRight: space.m },
  kind: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  right: { flex: 1, textAlign: 'right' },
});
