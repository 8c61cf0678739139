import type { ApiResult } from '../../../api/core/ApiResult';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showToast } from '../../../services/toast';

/**
 * Sends the code by which people prove that a phone or address is theirs. It belongs to the screen, not to one step of
 * a form: the seconds run on while people are elsewhere.
 */
export function useContactCode(send: (contact: string) => Promise<ApiResult>) {
  const { seconds, start } = useCountdown();
  const { busy, run } = useOneAtATime();
  return {
    seconds,
    busy,
    send: (contact: string) =>
      run(async () => {
        const { success, message } = await send(contact);
        if (!success) return void showToast(message || '发送失败', 'failed');
        start();
        showToast('验证码已发送');
      }),
  };
}

export type ContactCode = ReturnType<typeof useContactCode>;
