/*
 * Presents the form that replaces the settlement card, from the choice of method to the saved
 * result. `useForm` holds the values; the bank account hook, the documents and `switchMethod` all
 * write to them through the same `change`. Saving runs through `submit` into
 * `changeSettlementCard`, whose callback closes the sheet after a success, leaves it open
 * otherwise, and reloads the account in both cases. Requesting the verification code is separate
 * from saving and has its own busy state in `SentCode`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { SettlementAccountInfo } from '../../../api/account/settlementAccount';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import type { TextFieldProps } from '../../../components/controls/TextField';
import { VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Sheet } from '../../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { colors, space } from '../../../components/tokens';
import { BankField } from '../../../domains/money/bankAccount/BankField';
import { BranchField } from '../../../domains/money/bankAccount/BranchField';
import { CardNumberField } from '../../../domains/money/bankAccount/CardNumberField';
import { NO_ACCOUNT, useBankAccount } from '../../../domains/money/bankAccount/useBankAccount';
import type { useCountdown } from '../../../hooks/useCountdown';
import { useForm } from '../../../hooks/useForm';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { FormScrollView } from '../../../platform/view/FormScrollView';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { Documents } from './Documents';
import { changeSettlementCard, checksOf, holderOf, methodOf, type Change } from './settlementChange';

/**
 * The key is the form's `method`, which decides the holder name, the texts of the bank fields and
 * the documents that are asked for.
 */
const METHODS = [
  { key: 'corporate', label: '对公账户' },
  { key: 'legal_person', label: '法人私卡' },
] as const;

/** Over an open keyboard the head scrolls along: the field that is being filled in needs the room. */
const ROOM_FOR_HEAD = 360;
/**
 * Index of the child of the scroll view that sticks to the top: 0 is the head, so it must remain
 * the first child.
 */
const HEAD = [0];
const NONE: number[] = [];

interface Props {
  info: SettlementAccountInfo;
  visible: boolean;
  /** Runs on while the sheet is closed: the code that was sent stays good. */
  countdown: ReturnType<typeof useCountdown>;
  /**
   * Reloads the account on the page behind the sheet. It is awaited after a failure, but not after
   * a success.
   */
  onChanged: () => Promise<void>;
  onClose: () => void;
}

/** Another card for what the shop takes. */
export function ChangeSheet({ info, visible, countdown, onChanged, onClose }: Props) {
  /** What the application holds already. */
  const stored = {
    permit: readText(info.corporate_open_permit_url),
    front: readText(info.settlement_bank_card_front_url),
    back: readText(info.settlement_bank_card_back_url),
  };
  // The form starts with the current method, an empty bank account and the documents on file. The
  // checks get `info` as well as the values. The SMS code is marked as transient.
  const { values, change, field, errorProps, busy, uploads, submit } = useForm<Change>(
    { kind: 'settlement card', recordId: 'own' },
    { method: methodOf(info), smsCode: '', ...NO_ACCOUNT, ...stored },
    { check: (filled) => checksOf(filled, info), transientFields: ['smsCode'] },
  );
  const isCorporate = values.method === 'corporate';
  // The hook works on the form's own values through `change`, so the account has no second copy
  // that could drift from what is saved.
  const account = useBankAccount(values, change, { keepsBank: true, ofCompany: isCorporate });
  // Starts at the threshold itself, which isn't below it, so the head sticks until the first
  // layout reports a height. After that, 360 still sticks and 359 doesn't.
  const [room, setRoom] = useState(ROOM_FOR_HEAD);

  const switchMethod = (method: Change['method']) => {
    // Selecting the current method again must do nothing: going on would look up the bank anew and
    // replace fresh photos with the stored ones.
    if (busy || method === values.method) return;
    // The number stays, and its bank comes anew: nobody is to save a card without having seen whose it is.
    account.readBankAgain();
    // Only the documents of the new method go back to the stored ones. Those of the other method
    // stay in the values, and are reset in turn when the user switches back.
    change({
      method,
      ...(method === 'corporate' ? { permit: stored.permit } : { front: stored.front, back: stored.back }),
    });
  };

  const beginClose = useRunUnlessClosed(visible, onClose);
  const handleSave = () =>
    submit((filled, origin) => {
      // Obtained before the request starts, but called only after a success. A failure leaves the
      // sheet alone, so the user can correct the fields and save again.
      const close = beginClose();
      return changeSettlementCard(
        filled,
        async (result, origin) => {
          // True means that the change isn't done and that the reason has been shown, so no second
          // alert is needed on this path.
          if (showUnlessDone(result, origin)) {
            // The platform may have the card, though the provider has refused it.
            await onChanged();
            // Tells `changeSettlementCard` that the change didn't go through; the success path
            // returns true.
            return false;
          }
          // Closing comes first, so the success message doesn't appear over a form that is already
          // finished.
          close();
          // Whoever has closed the sheet while it saved still sees the former card.
          void onChanged();
          // The reload above runs on while the alert is open. A result without a message gives an
          // empty text.
          await showAlertAndWait(origin, '提示', result.message ?? '');
          return true;
        },
        origin,
      );
    });

  return (
    <Sheet tall largeTitle visible={visible} title="变更结算银行卡" onClose={onClose}>
      <FormScrollView
        keyboardShouldPersistTaps="handled"
        stickyHeaderIndices={room < ROOM_FOR_HEAD ? NONE : HEAD}
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
      >
        <View style={styles.head}>
          <RadioGroup required label="结算方式" options={METHODS} selectedKey={values.method} onSelect={switchMethod} />
          <View style={styles.holder}>
            <AppText color="textSoft">结算户名</AppText>
            <AppText strong style={styles.name}>
              {holderOf(info, values.method) || '—（进件未登记）'}
            </AppText>
          </View>
          <AppText kind="small" color="textSoft">
            验证码将发至 {readText(info.phone_masked)}
          </AppText>
        </View>
        <View style={styles.form}>
          <SentCode countdown={countdown} {...field('smsCode')} />
          <CardNumberField
            of={account}
            label="新银行卡号"
            placeholder={isCorporate ? '请输入公司账户的账号' : '请输入 16–19 位卡号'}
            {...errorProps('cardNumber')}
          />
          <BankField
            {...errorProps('bankName')}
            of={account}
            label={isCorporate ? '对公开户银行（总行）' : '开户银行（总行）'}
            note="选填"
            placeholder="卡 BIN 自动带出，可搜索或手改"
            readMark="BIN"
            title={isCorporate ? '选择对公开户总行' : '选择开户总行'}
          />
          {values.bankCode !== '' && (
            <AppText kind="small" color="textSoft" style={styles.bankCode}>
              总行编码 bank_code：{values.bankCode}
            </AppText>
          )}
          <BranchField
            framed
            {...errorProps('cnapsCode')}
            of={account}
            note="选填"
            placeholder="搜索支行"
            missingBank="请先填写开户银行（总行）"
          />
          <Documents
            of={values}
            mark={errorProps}
            stored={stored}
            uploads={uploads}
            disabled={busy}
            onChange={change}
          />
          <ButtonRow>
            <CancelButton />
            <Button
              label="保存"
              busy={busy}
              // Neither a card whose bank nobody has seen, nor one with the photograph of another.
              disabled={account.running || uploads.busy}
              onPress={() => void handleSave()}
            />
          </ButtonRow>
        </View>
      </FormScrollView>
    </Sheet>
  );
}

/**
 * The picked props are those that `field('smsCode')` supplies, so they can be spread straight into
 * the input.
 */
interface CodeProps extends Pick<TextFieldProps, 'value' | 'onChangeText' | 'form' | 'formError' | 'ref'> {
  countdown: Props['countdown'];
}

/**
 * The send button has its own `busy`, apart from the form's, so requesting a code doesn't put the
 * save button into its busy state.
 */
function SentCode({ countdown, ...field }: CodeProps) {
  const { busy, run } = useOneAtATime();
  const send = () =>
    run(async (origin) => {
      const { success, message } = await apiService.sendBuzSettlementAccountSms();
      // Starts only after a successful request, so a failed one doesn't impose a wait. The
      // countdown belongs to the parent's props and therefore isn't lost with this field.
      if (success) countdown.start();
      // The server's message takes precedence. Since `||` is used, an empty message also falls
      // back to the fixed text for success or failure.
      showAlert(
        { ...origin, actionName: '结算账户验证码' },
        '提示',
        message || (success ? '验证码已发送' : '发送失败'),
      );
    });
  return (
    <VerificationCodeField
      required
      label="短信验证码"
      placeholder="请输入 6 位验证码"
      secondsLeft={countdown.seconds}
      sendDisabled={busy}
      onSend={() => void send()}
      {...field}
    />
  );
}

/**
 * The head needs a background of its own: while it sticks, the form scrolls beneath it and would
 * show through.
 */
const styles = StyleSheet.create({
  head: {
    gap: space.s,
    paddingHorizontal: space.xl,
    paddingBottom: space.m,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
    backgroundColor: colors.card,
  },
  holder: { flexDirection: 'row', justifyContent: 'space-between', gap: space.l, marginTop: space.xs },
  name: { flex: 1, textAlign: 'right' },
  form: { gap: space.xl, padding: space.xl },
  // It belongs to the field above.
  bankCode: { marginTop: -space.m },
});
