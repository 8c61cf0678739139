/*
 * Asks for the payment password and has the platform check it before the caller goes on. Typed
 * text is cut down to digits, and a submit sends them in one request at a time. The answer leads
 * to onRight, to onMissing, or to an emptied field with an error. The dialog has no closed state
 * of its own, so the caller has to stop rendering it from these callbacks.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { PasswordField } from '../../../components/controls/TextField';
import { TextLink } from '../../../components/controls/TextLink';
import { Dialog } from '../../../components/layers/Dialog';
import { useOneAtATime } from '../../../hooks/useOneAtATime';

interface Props {
  /** What the password releases. */
  purpose: string;
  onRight: () => void;
  /** The account has no payment password. */
  onMissing: () => void;
  onSetUp: () => void;
  onClose: () => void;
}

const LENGTH = 6;

/**
 * The two cases are told apart by the wording of the message alone. With other wording, the user
 * would see the message as an error under the field.
 */
const isPaymentPasswordNotSetMessage = (message = '') =>
  message.includes('请先设置支付密码') || message.includes('未设置支付密码');

export function PaymentPasswordDialog({ purpose, onRight, onMissing, onSetUp, onClose }: Props) {
  const [password, setPassword] = useState('');
  const [error, setError] = useState('');
  const { busy, run } = useOneAtATime();

  const handleVerifyPassword = () =>
    run(async () => {
      // The keyboard's submit key gets here with too few digits as well, and no request is spent
      // on them.
      if (password.length !== LENGTH) return setError('请输入6位数字支付密码');
      setError('');
      const { success, message } = await apiService.verifyPaymentPassword(password);
      if (success) return onRight();
      if (isPaymentPasswordNotSetMessage(message)) return onMissing();
      setPassword('');
      setError(message || '支付密码错误');
    });

  return (
    <Dialog visible title="输入支付密码" onClose={onClose}>
      <AppText>{purpose}</AppText>
      <PasswordField
        autoFocus
        autoComplete="off"
        textContentType="none"
        inputMode="numeric"
        keyboardType="number-pad"
        placeholder="请输入6位支付密码"
        error={error}
        value={password}
        onChangeText={(text) => {
          // Pasted text may hold anything: "12a34567" becomes "1234567" and then "123456".
          setPassword(text.replace(/\D/g, '').slice(0, LENGTH));
          setError('');
        }}
        onSubmitEditing={handleVerifyPassword}
      />
      <TextLink label="还未设置支付密码？去设置" onPress={onSetUp} />
      <Button label={busy ? '验证中...' : '确认'} busy={busy} onPress={handleVerifyPassword} />
    </Dialog>
  );
}
