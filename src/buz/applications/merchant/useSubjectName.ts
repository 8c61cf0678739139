import { useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { MerchantApplyFormData } from './merchantForm';

interface Check {
  name: string;
  isTaken: Promise<boolean>;
}

/** Whether the subject has applied already. The answer belongs to the name that was asked about, and to no other. */
export function useSubjectName({ subjectName, rejectedSubjectName }: MerchantApplyFormData) {
  const last = useRef<Check>(undefined);
  const [answer, setAnswer] = useState<{ name: string; isTaken?: boolean }>();
  const name = subjectName.trim();

  const ask = async () => {
    const { success, data } = await apiService.checkMerchantSubjectName(name);
    // Without an answer the next look asks again.
    if (!success && last.current?.name === name) last.current = undefined;
    const isTaken = success && data?.exists === true;
    setAnswer((present) => (present?.name === name ? { name, isTaken } : present));
    return isTaken;
  };

  const check = (): Promise<boolean> => {
    // The platform knows the name from the very application that is being mended.
    if (!name || name === rejectedSubjectName) return Promise.resolve(false);
    if (last.current?.name !== name) {
      setAnswer({ name });
      last.current = { name, isTaken: ask() };
    }
    return last.current.isTaken;
  };

  const isAnswered = answer?.name === name;
  return {
    /** Asks unless it is known, and waits for a check that runs. */
    check,
    isRunning: isAnswered && answer.isTaken === undefined,
    isTaken: isAnswered && answer.isTaken === true,
  };
}

export type SubjectName = ReturnType<typeof useSubjectName>;
