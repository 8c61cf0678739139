import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { prependServerText } from '../../api/core/ApiResult';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { SlideVerifyContent } from '../../components/controls/SlideVerifyDialog';
import { CODE_LENGTH, VerificationCodeField } from '../../components/controls/VerificationCodeField';
import { Icon } from '../../components/icons/Icon';
import { Sheet } from '../../components/layers/Sheet';
import { colors, radius, space } from '../../components/tokens';
import { useCountdown } from '../../hooks/useCountdown';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import { showAlert } from '../../platform/alerts/dialogs';
import { maskPhone } from '../../services/formats/maskPhone';
import { useAuth } from '../../services/session/AuthContext';
import { endSessionOnClose } from '../../services/session/session';
import { refreshUserProfile } from '../../services/session/userProfile';
import { useAppSelector } from '../../store/useAppSelector';

interface Props {
  visible: boolean;
  onClose: () => void;
  /** Called when the server has accepted the request. */
  onSubmitted: () => void;
}

/** Lets the user delete the account: first a warning, then a code that is sent to the user's phone. */
export function DeactivationSheet({ visible, ...props }: Props) {
  // Keep these states here and not in `DeactivationSteps`, because the user may close and reopen the sheet while a
  // request is still running.
  const sending = useOneAtATime();
  const submitting = useOneAtATime();
  return (
    <Sheet visible={visible} title="注销账户" onClose={props.onClose}>
      <DeactivationSteps sending={sending} submitting={submitting} {...props} />
    </Sheet>
  );
}

/**
 * Shown if no response arrives. The app can't look up whether the server has accepted the request, but the user can
 * cancel it by signing in again.
 */
const OUTCOME_UNKNOWN_TEXT =
  '暂未收到结果，注销申请可能已经提交。7天内再次登录将自动撤销；如仍要注销，请重新获取验证码。';

type OneAtATime = ReturnType<typeof useOneAtATime>;

/** The steps are a separate component, so that each opening of the sheet starts with the first step. */
function DeactivationSteps({
  sending,
  submitting,
  onClose,
  onSubmitted,
}: Omit<Props, 'visible'> & Record<'sending' | 'submitting', OneAtATime>) {
  const [step, setStep] = useState<'confirm' | 'slideVerify' | 'verify'>('confirm');
  const [failedSends, setFailedSends] = useState(0);
  const [code, setCode] = useState('');
  const countdown = useCountdown();
  const phone = useMaskedPhone();

  const handleSendVerificationCode = () => setStep('slideVerify');

  const handleVerifySuccess = () =>
    sending.run(async (origin) => {
      const { success, message } = await apiService.sendDeactivateCode();
      if (success) {
        setCode('');
        countdown.start();
        setStep('verify');
      } else {
        showAlert({ ...origin, actionName: '账号注销验证码' }, '发送失败', message || '请稍后重试');
        setFailedSends((count) => count + 1);
      }
    });

  const handleVerifyCode = () => {
    if (code.length !== CODE_LENGTH) return presentAlert('提示', '请输入6位验证码', [{ text: '确定' }]);
    void submitting.run(async (origin) => {
      const { success, message, outcomeUnknown, serverText } = await apiService.submitDeactivation(code);
      if (success) {
        // The user may close the app before they have read the message, and only a new sign-in cancels the request.
        await endSessionOnClose();
        return onSubmitted();
      }
      const reason = outcomeUnknown
        ? prependServerText({ serverText }, OUTCOME_UNKNOWN_TEXT)
        : message || '验证码错误或提交失败，请重试';
      showAlert({ ...origin, actionName: '账号注销' }, '提示', reason, [{ text: '确定' }]);
    });
  };

  const backButton = (
    <Button
      kind="outline"
      label="返回"
      onPress={() => {
        setCode('');
        setStep('confirm');
      }}
    />
  );

  switch (step) {
    case 'confirm':
      return (
        <>
          <Warning />
          <View style={styles.phone}>
            <AppText color="textSoft">验证手机号</AppText>
            <AppText strong>{phone}</AppText>
          </View>
          <Button
            label={sending.busy ? '发送中...' : countdown.seconds > 0 ? `${countdown.seconds}秒后重发` : '发送验证码'}
            busy={sending.busy}
            disabled={countdown.seconds > 0}
            onPress={handleSendVerificationCode}
          />
          <Button kind="outline" label="取消" onPress={onClose} />
        </>
      );
    case 'slideVerify':
      return (
        <>
          {/* After a failed request, the new key moves the slider back to the start. */}
          <SlideVerifyContent key={failedSends} onVerifySuccess={() => void handleVerifySuccess()} />
          {backButton}
        </>
      );
    case 'verify':
      return (
        <>
          <AppText kind="title">输入验证码</AppText>
          <AppText color="textSoft">验证码已发送至 {phone}，请查收</AppText>
          <VerificationCodeField
            autoFocus
            placeholder="请输入6位验证码"
            value={code}
            onChangeText={setCode}
            sendLabel="重新发送验证码"
            secondsUnit="秒后重新发送"
            secondsLeft={countdown.seconds}
            onSend={handleSendVerificationCode}
            onSubmitEditing={handleVerifyCode}
          />
          <Button
            kind="danger"
            label="确认注销"
            busy={submitting.busy}
            disabled={code.length !== CODE_LENGTH}
            onPress={handleVerifyCode}
          />
          {backButton}
        </>
      );
  }
}

const Warning = () => (
  <View style={styles.warning}>
    <View style={styles.sign}>
      <Icon name="xjinggao" size={32} color="danger" />
    </View>
    <AppText kind="title" center>
      确认注销账户
    </AppText>
    <AppText center>注销后将永久删除您的账户和所有相关数据，此操作不可恢复。</AppText>
    <AppText kind="small" color="textSoft" center>
      如果您在7天内未登录，账户将自动注销。
    </AppText>
  </View>
);

/**
 * Returns the masked phone number of the account, such as 138****0003. Uses the number of the session until the profile
 * is loaded.
 */
function useMaskedPhone(): string {
  const { userInfo } = useAuth();
  const profile = useAppSelector(({ user }) => user.profile);
  useEffect(() => void refreshUserProfile(), []);
  const phone = profile?.phone || userInfo?.phone;
  return phone ? maskPhone(phone) : '***';
}

const styles = StyleSheet.create({
  warning: { alignItems: 'center', gap: space.s },
  sign: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.xs,
    borderRadius: radius.full,
    backgroundColor: colors.dangerSoft,
  },
  phone: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.sunken,
  },
});
