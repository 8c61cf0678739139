import { useRef } from 'react';

import type { ApiResult } from '../../../api/core/ApiResult';
import { compositeKeyOf } from '../../../api/core/fields';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showToast } from '../../../services/toast';

/** So long the platform's yes to a code holds: it may take each code only once. */
const HOLDS_MS = 600_000;

interface Calls {
  send: (contact: string) => Promise<ApiResult>;
  verify: (contact: string, code: string) => Promise<ApiResult>;
}

/**
 * The code by which people prove that a phone or address is theirs. It belongs to the screen, not to one step of a form:
 * the seconds run on while people are elsewhere, and whoever comes back to the step has proven it already.
 */
export function useContactCode({ send, verify }: Calls) {
  const { seconds, start } = useCountdown();
  const { busy, run } = useOneAtATime();
  const proven = useRef({ what: '', until: 0 });
  return {
    seconds,
    busy,
    verify: async (contact: string, code: string): Promise<ApiResult> => {
      const what = compositeKeyOf(contact, code);
      if (proven.current.what === what && Date.now() < proven.current.until) return { success: true };
      const answer = await verify(contact, code);
      if (answer.success) proven.current = { what, until: Date.now() + HOLDS_MS };
      return answer;
    },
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
