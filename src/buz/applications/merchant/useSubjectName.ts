import { useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { FIRST_APPLICATIONS } from '../common/applicationDesk';
import type { MerchantApplyFormData } from './merchantForm';

interface Check {
  name: string;
  isTaken: Promise<boolean>;
}

/** Whether the subject has applied already. The answer belongs to the name that was asked about, and to no other. */
export function useSubjectName({ subjectName }: MerchantApplyFormData) {
  const last = useRef<Check>(undefined);
  const [answer, setAnswer] = useState<{ name: string; isTaken?: boolean }>();
  const name = subjectName.trim();

  const ask = async () => {
    const isTaken = await isTakenByOthers(name);
    // Without an answer the next look asks again.
    if (isTaken === undefined && last.current?.name === name) last.current = undefined;
    setAnswer((present) => (present?.name === name ? { name, isTaken: isTaken === true } : present));
    return isTaken === true;
  };

  const check = (): Promise<boolean> => {
    if (!name) return Promise.resolve(false);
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

/** Whether somebody else has applied for the subject; nothing when the platform doesn’t tell. */
export async function isTakenByOthers(name: string): Promise<boolean | undefined> {
  const { success, data } = await apiService.checkMerchantSubjectName(name);
  if (!success) return undefined;
  return readFlag(data?.exists) ? isNoneOfMine(name) : false;
}

/** The platform counts refused applications, too: whoever applies again has the same company as before. */
async function isNoneOfMine(name: string): Promise<boolean | undefined> {
  const { success, data } = await apiService.getMerchantApplyList({ ...FIRST_APPLICATIONS, status: 'rejected' });
  if (!success) return undefined;
  for (const { id } of readRows(data?.list)) {
    const detail = await apiService.getMerchantApplyDetail(id);
    if (!detail.success) return undefined;
    if (readText(detail.data?.subject_name).trim() === name) return false;
  }
  return true;
}
