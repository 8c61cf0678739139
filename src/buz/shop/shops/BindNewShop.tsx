/*
 * Shows a form with a phone number and a verification code, and reports a new shop as bound once
 * both have passed their checks. Sending the code and binding are separate actions, each with its
 * own busy flag, and each flag disables the other action's button. Both actions wait for the
 * simulated request, then check whether the screen is still there before they show anything.
 * Sending also starts the countdown that the code field displays.
 */
import { StyleSheet } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { PhoneField } from '../../../components/controls/PhoneField';
import { CODE_LENGTH, VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useCountdown } from '../../../hooks/useCountdown';
import type { Check } from '../../../hooks/useFieldErrors';
import { useForm } from '../../../hooks/useForm';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert } from '../../../platform/alerts/dialogs';
import { isMobileNumber } from '../../../services/formats/contactFormats';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

const EMPTY_FORM = { phone: '', code: '' };

/**
 * Shared by the form checks and `sendCode`, so both give the same message. Returns undefined for a
 * valid number; a blank one gets its own text.
 */
function getPhoneError(phone: string): string | undefined {
  if (!phone.trim()) return '请输入手机号码';
  return isMobileNumber(phone) ? undefined : '请输入正确的手机号码';
}

/**
 * An empty code fails both code checks, so the check for a missing code comes before the one for
 * its length. The length message spells out 6, so it has to change together with `CODE_LENGTH`.
 */
const getBindingChecks = ({ phone, code }: typeof EMPTY_FORM): Check<typeof EMPTY_FORM>[] => [
  [getPhoneError(phone), 'phone'],
  [!code.trim() && '请输入验证码', 'code'],
  [code.trim().length !== CODE_LENGTH && '验证码为6位数字', 'code'],
];

/** Simulates a request: the server can't add further shops yet. */
const simulateRequest = () => new Promise<void>((resolve) => setTimeout(resolve, 1000));

/** Lets the merchant add another shop, after verifying its phone number with a code. */
export function BindNewShop() {
  const { goBack } = useAppNavigation();
  const {
    values,
    field,
    busy: binding,
    submit,
    scrollToField,
  } = useForm({ kind: 'bind shop', recordId: 'new' }, EMPTY_FORM, {
    check: getBindingChecks,
    transientFields: ['code'],
  });
  const { busy: sending, run } = useOneAtATime();
  const countdown = useCountdown();
  const isUnmounted = useIsUnmounted();
  // True until the countdown reaches 0. Until then, the enter key in the phone field moves on to
  // the code field instead of sending another code.
  const isWaiting = countdown.seconds > 0;

  const sendCode = () =>
    run(async (origin) => {
      // Sending a code doesn't go through `submit`, so the number has to be checked here too.
      const problem = getPhoneError(values.phone);
      if (problem) return presentAlert('提示', problem);
      await simulateRequest();
      // The merchant may have left during the wait. Without this check, the alert would appear
      // over another screen.
      if (isUnmounted.current) return;
      countdown.start();
      showAlert({ ...origin, actionName: '短信验证码' }, '提示', '验证码已发送，请查收');
    });

  const bind = () =>
    submit(async (_form, origin) => {
      await simulateRequest();
      // The alert has one button and can't be dismissed otherwise, so confirming it is what leads
      // back to the previous screen.
      if (!isUnmounted.current)
        showAlert({ ...origin, actionName: '绑定新店铺' }, '提示', '绑定成功', [{ text: '确定', onPress: goBack }], {
          cancelable: false,
        });
      // Reached even if the screen has gone: only the alert depends on it, not the result of the
      // submission.
      return true;
    });

  return (
    <Screen header={<ScreenHeader sample title="绑定新店铺" />}>
      <AppText color="textSoft">请输入店铺的手机号码进行绑定</AppText>
      <Card style={styles.form}>
        <PhoneField
          autoFocus
          label="手机号码"
          placeholder="请输入店铺手机号码"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => (!isWaiting && isMobileNumber(values.phone) ? void sendCode() : scrollToField('code'))}
          {...field('phone')}
        />
        <VerificationCodeField
          label="验证码"
          placeholder="请输入验证码"
          returnKeyType="done"
          sendLabel="发送验证码"
          secondsUnit="秒"
          secondsLeft={countdown.seconds}
          sendDisabled={sending || binding || !isMobileNumber(values.phone)}
          onSend={() => void sendCode()}
          onSubmitEditing={() => void bind()}
          {...field('code')}
        />
      </Card>
      <Button
        label={binding ? '绑定中...' : '立即绑定'}
        busy={binding}
        disabled={sending || !values.phone.trim() || !values.code.trim()}
        onPress={() => void bind()}
      />
      <AppText kind="small" color="textSoft" center>
        绑定成功后，该店铺将添加到您的店铺列表中
      </AppText>
    </Screen>
  );
}

const styles = StyleSheet.create({ form: { gap: space.xl } });
