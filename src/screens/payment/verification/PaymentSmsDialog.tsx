/*
 * Asks for the SMS code that confirms a coupon payment, and hands the entered code to `onPay`.
 * Sending and paying share one `useOneAtATime`, so `busy` covers both, while `paying` marks only
 * the payment. The countdown belongs to the caller, but the code, the error and the masked phone
 * number start empty on each mount.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { CODE_LENGTH, VerificationCodeField } from '../../../components/controls/VerificationCodeField';
import { Dialog } from '../../../components/layers/Dialog';
import type { useCountdown } from '../../../hooks/useCountdown';
import { useOneAtATime } from '../../../hooks/useOneAtATime';

interface Props {
  /** The countdown continues while the dialog is closed, because the code that was sent stays valid. */
  countdown: ReturnType<typeof useCountdown>;
  /**
   * Gets a code of exactly `CODE_LENGTH` characters. The dialog doesn't close itself afterwards.
   */
  onPay: (code: string) => Promise<void>;
  onClose: () => void;
}

/** Sends an SMS code when it opens, unless the countdown for the last code is still running. */
export function PaymentSmsDialog({ countdown, onPay, onClose }: Props) {
  const [code, setCode] = useState('');
  const [error, setError] = useState('');
  // Stays empty if the dialog reopens during the countdown, because no code is sent then. The text
  // falls back to a general prompt.
  const [sentTo, setSentTo] = useState('');
  const [paying, setPaying] = useState(false);
  const { busy, run } = useOneAtATime();

  const handleSendSmsCode = () =>
    run(async () => {
      if (countdown.seconds > 0) return;
      setError('');
      const { success, message, data } = await apiService.sendOfflineCouponPaySms();
      setSentTo((success && data?.phone_masked) || '');
      // A success without a masked number counts as a failure: the general error appears and no
      // countdown starts, so the user can try again at once.
      if (success && data?.phone_masked) countdown.start();
      else setError((!success && message) || '发送失败');
    });

  const handleVerifySmsAndPay = () =>
    run(async () => {
      if (code.length !== CODE_LENGTH) return setError('请输入6位验证码');
      setPaying(true);
      await onPay(code);
      setPaying(false);
    });

  // The effect event lets the effect run once per mount without listing the handler as a
  // dependency.
  const sendFirst = useEffectEvent(() => void handleSendSmsCode());
  useEffect(() => sendFirst(), []);

  return (
    <Dialog visible title="短信验证" onClose={onClose}>
      <AppText>{sentTo ? `验证码已发送至 ${sentTo}` : '请输入手机短信验证码'}</AppText>
      <VerificationCodeField
        autoFocus
        placeholder="请输入验证码"
        secondsLeft={countdown.seconds}
        sendDisabled={busy}
        error={error}
        value={code}
        onSend={handleSendSmsCode}
        onChangeText={(text) => {
          setCode(text);
          setError('');
        }}
        onSubmitEditing={handleVerifySmsAndPay}
      />
      <Button label={paying ? '支付中...' : '确认支付'} busy={paying} disabled={busy} onPress={handleVerifySmsAndPay} />
    </Dialog>
  );
}
