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
import { BankBranchFields } from '../../../domains/money/bankAccount/BankBranchFields';
import { BankField } from '../../../domains/money/bankAccount/BankField';
import { CardNumberField } from '../../../domains/money/bankAccount/CardNumberField';
import { EMPTY_BANK_ACCOUNT, useBankAccountFields } from '../../../domains/money/bankAccount/useBankAccountFields';
import type { useCountdown } from '../../../hooks/useCountdown';
import { useForm } from '../../../hooks/useForm';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { FormScrollView } from '../../../platform/view/FormScrollView';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { DocumentFields } from './DocumentFields';
import {
  changeSettlementCard,
  getChangeChecks,
  getHolderName,
  getSettlementMethod,
  type SettlementChange,
} from './settlementChange';

const METHODS = [
  { key: 'corporate', label: '对公账户' },
  { key: 'legal_person', label: '法人私卡' },
] as const;

/**
 * If less height than this is visible, the keyboard is open. The heading then scrolls away, to leave room for the
 * fields.
 */
const MIN_HEIGHT_FOR_STICKY_HEAD = 360;
const STICKY_HEAD = [0];
const NOT_STICKY: number[] = [];

interface Props {
  info: SettlementAccountInfo;
  visible: boolean;
  /**
   * The wait before the user can request another SMS code. It continues while the sheet is closed, since the last code
   * stays valid.
   */
  countdown: ReturnType<typeof useCountdown>;
  onChanged: () => Promise<void>;
  onClose: () => void;
}

/** Lets the merchant replace the settlement card, which receives the shop's payments. */
export function ChangeCardSheet({ info, visible, countdown, onChanged, onClose }: Props) {
  /** Documents from the merchant's application, which can be used again. */
  const stored = {
    permit: readText(info.corporate_open_permit_url),
    front: readText(info.settlement_bank_card_front_url),
    back: readText(info.settlement_bank_card_back_url),
  };
  const { values, change, field, errorProps, busy, uploads, submit } = useForm<SettlementChange>(
    { kind: 'settlement card', recordId: 'own' },
    { method: getSettlementMethod(info), smsCode: '', ...EMPTY_BANK_ACCOUNT, ...stored },
    { check: (filled) => getChangeChecks(filled, info), transientFields: ['smsCode'] },
  );
  const isCorporate = values.method === 'corporate';
  const account = useBankAccountFields(values, change, { keepsBank: true, isCompanyAccount: isCorporate });
  const [visibleHeight, setVisibleHeight] = useState(MIN_HEIGHT_FOR_STICKY_HEAD);

  const switchMethod = (method: SettlementChange['method']) => {
    if (busy || method === values.method) return;
    // Keep the card number, but look up its bank again: the user must see the bank before saving.
    account.lookUpBankAgain();
    change({
      method,
      ...(method === 'corporate' ? { permit: stored.permit } : { front: stored.front, back: stored.back }),
    });
  };

  const beginClose = useRunUnlessClosed(visible, onClose);
  const handleSave = () =>
    submit((filled, origin) => {
      const close = beginClose();
      return changeSettlementCard(
        filled,
        async (result, origin) => {
          if (showReasonIfNotDone(result, origin)) {
            // Reload the account even after a failure: the server may have stored the card although the payment
            // provider has rejected it.
            await onChanged();
            return false;
          }
          close();
          // Load the account again: if the user has closed the sheet while saving, the page still shows the old card.
          void onChanged();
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
        stickyHeaderIndices={visibleHeight < MIN_HEIGHT_FOR_STICKY_HEAD ? NOT_STICKY : STICKY_HEAD}
        onLayout={({ nativeEvent }) => setVisibleHeight(nativeEvent.layout.height)}
      >
        <View style={styles.head}>
          <RadioGroup required label="结算方式" options={METHODS} selectedKey={values.method} onSelect={switchMethod} />
          <View style={styles.holder}>
            <AppText color="textSoft">结算户名</AppText>
            <AppText strong style={styles.name}>
              {getHolderName(info, values.method) || '—（进件未登记）'}
            </AppText>
          </View>
          <AppText kind="small" color="textSoft">
            验证码将发至 {readText(info.phone_masked)}
          </AppText>
        </View>
        <View style={styles.form}>
          <SmsCodeField countdown={countdown} {...field('smsCode')} />
          <CardNumberField
            bankAccount={account}
            label="新银行卡号"
            placeholder={isCorporate ? '请输入公司账户的账号' : '请输入 16–19 位卡号'}
            {...errorProps('cardNumber')}
          />
          <BankField
            {...errorProps('bankName')}
            bankAccount={account}
            label={isCorporate ? '对公开户银行（总行）' : '开户银行（总行）'}
            note="选填"
            placeholder="卡 BIN 自动带出，可搜索或手改"
            recognizedLabel="BIN"
            pickerTitle={isCorporate ? '选择对公开户总行' : '选择开户总行'}
          />
          {values.bankCode !== '' && (
            <AppText kind="small" color="textSoft" style={styles.bankCode}>
              总行编码 bank_code：{values.bankCode}
            </AppText>
          )}
          <BankBranchFields
            hasBorder
            {...errorProps('cnapsCode')}
            bankAccount={account}
            note="选填"
            placeholder="搜索支行"
            missingBankMessage="请先填写开户银行（总行）"
          />
          <DocumentFields
            values={values}
            getErrorProps={errorProps}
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
              // Disabled while the bank is looked up, since the user must see it before saving. Also disabled during an
              // upload, since the form still has the photo of the previous card.
              disabled={account.isLookingUpBank || uploads.busy}
              onPress={() => void handleSave()}
            />
          </ButtonRow>
        </View>
      </FormScrollView>
    </Sheet>
  );
}

interface CodeProps extends Pick<TextFieldProps, 'value' | 'onChangeText' | 'form' | 'formError' | 'ref'> {
  countdown: Props['countdown'];
}

function SmsCodeField({ countdown, ...field }: CodeProps) {
  const { busy, run } = useOneAtATime();
  const send = () =>
    run(async (origin) => {
      const { success, message } = await apiService.sendBuzSettlementAccountSms();
      if (success) countdown.start();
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
  // Moves the text up to the field that it belongs to.
  bankCode: { marginTop: -space.m },
});
