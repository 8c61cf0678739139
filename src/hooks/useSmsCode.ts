import { useState } from 'react';

import type { ApiResult } from '../api/core/ApiResult';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { useCountdown } from './useCountdown';
import { useOneAtATime } from './useOneAtATime';

type Send = (origin: DialogOrigin) => Promise<ApiResult>;

/**
 * Sends a verification code by SMS or e-mail. The user first solves the slider check, then the code is sent, and a
 * countdown runs until the user can request another code. Render `slider` as a `SlideVerifyDialog`, or as a
 * `SlideVerify` inside an open dialog.
 */
export function useSmsCode({ title, message } = { title: '发送失败', message: '请稍后重试' }) {
  const countdown = useCountdown();
  const { busy: sending, run } = useOneAtATime();
  const [send, setSend] = useState<Send>();
  const close = () => setSend(undefined);

  const sendNow = () =>
    run(async (from) => {
      const origin = { ...from, actionName: '短信验证码' };
      close();
      const result = await send?.(origin);
      if (result?.success) countdown.start();
      else showAlert(origin, title, result?.message || message, [{ text: '确定' }]);
    });

  return {
    /** Shows the slider check, and calls `send` when the user has solved it. */
    requestCode: (send: Send) => setSend(() => send),
    sending,
    secondsLeft: countdown.seconds,
    /** Closes the slider check and ends the countdown, so that the next code can be sent at once. */
    reset: () => {
      close();
      countdown.start(0);
    },
    slider: { visible: Boolean(send), onClose: close, onVerifySuccess: () => void sendNow() },
  };
}

export type SmsCode = ReturnType<typeof useSmsCode>;
