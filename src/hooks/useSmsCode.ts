import { useState } from 'react';

import type { ApiResult } from '../api/core/ApiResult';
import type { DialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { useCountdown } from './useCountdown';
import { useOneAtATime } from './useOneAtATime';

/** `pressed` has the name of the code. */
type Send = (origin: DialogOrigin) => Promise<ApiResult>;

/**
 * An SMS code on its way: first the slider, then the sending, then the seconds until the next one. Draw `slider` as a
 * `SliderDialog`, or as a `SliderCheck` inside a dialog that is open already.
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
    /** Shows the slider, and calls `send` once it is drawn. */
    ask: (send: Send) => setSend(() => send),
    sending,
    secondsLeft: countdown.seconds,
    /** Nobody waits for the code any more: the next one may be sent at once. */
    forget: () => {
      close();
      countdown.start(0);
    },
    slider: { visible: Boolean(send), onClose: close, onVerifySuccess: () => void sendNow() },
  };
}

export type SmsCode = ReturnType<typeof useSmsCode>;
