import { useRef } from 'react';

import type { ApiResult } from '../../../api/core/ApiResult';
import { compositeKeyOf } from '../../../api/core/fields';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showToast } from '../../../services/toast';

/**
 * How long an accepted code counts as verified. The server may accept each code only once, so it isn't checked again in
 * this time.
 */
const PROOF_VALID_MS = 600_000;

interface Requests {
  send: (contact: string) => Promise<ApiResult>;
  verify: (contact: string, code: string) => Promise<ApiResult>;
}

/**
 * Sends a verification code to a phone number or email address, and checks it.
 *
 * Call this hook in the screen, not in a single step: the countdown and the verified code must survive when the user
 * switches steps.
 */
export function useVerificationCode({ send, verify }: Requests) {
  const { seconds, start } = useCountdown();
  const { busy, run } = useOneAtATime();
  const lastProof = useRef({ key: '', until: 0 });
  return {
    seconds,
    busy,
    verify: async (contact: string, code: string): Promise<ApiResult> => {
      const key = compositeKeyOf(contact, code);
      if (lastProof.current.key === key && Date.now() < lastProof.current.until) return { success: true };
      const response = await verify(contact, code);
      if (response.success) lastProof.current = { key, until: Date.now() + PROOF_VALID_MS };
      return response;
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

export type VerificationCode = ReturnType<typeof useVerificationCode>;
