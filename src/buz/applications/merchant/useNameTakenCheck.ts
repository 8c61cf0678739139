import { useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { meansEmptyList } from '../../../api/core/ApiResult';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { FIRST_PAGE } from '../common/applicationConfig';
import type { MerchantApplyFormData } from './merchantForm';

interface RunningCheck {
  name: string;
  isTaken: Promise<boolean>;
}

/**
 * Checks whether someone else has already applied with this company name. A result counts only until the user changes
 * the name.
 */
export function useNameTakenCheck({ subjectName }: MerchantApplyFormData) {
  const lastCheck = useRef<RunningCheck>(undefined);
  const [lastResult, setLastResult] = useState<{ name: string; isTaken?: boolean }>();
  const name = subjectName.trim();

  const runCheck = async () => {
    const isTaken = await checkNameTakenByOthers(name);
    // The check has failed: run it again next time.
    if (isTaken === undefined && lastCheck.current?.name === name) lastCheck.current = undefined;
    setLastResult((current) => (current?.name === name ? { name, isTaken: isTaken === true } : current));
    return isTaken === true;
  };

  const check = (): Promise<boolean> => {
    if (!name) return Promise.resolve(false);
    if (lastCheck.current?.name !== name) {
      setLastResult({ name });
      lastCheck.current = { name, isTaken: runCheck() };
    }
    return lastCheck.current.isTaken;
  };

  const isCurrentName = lastResult?.name === name;
  return {
    /**
     * Returns whether the name is taken, or false if the server can't tell. Asks the server, unless the result for this
     * name is known or a check is running.
     */
    check,
    isRunning: isCurrentName && lastResult.isTaken === undefined,
    isTaken: isCurrentName && lastResult.isTaken === true,
  };
}

/** Returns whether someone else has applied with this company name, or undefined if the server can't tell. */
export async function checkNameTakenByOthers(name: string): Promise<boolean | undefined> {
  const { success, data } = await apiService.checkMerchantSubjectName(name);
  if (!success) return undefined;
  return readFlag(data?.exists) ? isNotOwnApplication(name) : false;
}

/**
 * The server also reports names from the user's own rejected applications. Returns false if this is one of them, so
 * that the user can apply again.
 */
async function isNotOwnApplication(name: string): Promise<boolean | undefined> {
  const response = await apiService.getMerchantApplyList({ ...FIRST_PAGE, status: 'rejected' });
  if (!response.success && !meansEmptyList(response)) return undefined;
  for (const { id } of readRows(response.data?.list)) {
    const detail = await apiService.getMerchantApplyDetail(id);
    if (!detail.success) return undefined;
    if (readText(detail.data?.subject_name).trim() === name) return false;
  }
  return true;
}
