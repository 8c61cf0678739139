import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import type { ApiResult } from './ApiResult';
import type { HttpRequest } from './fetchJson';

/**
 * Whether the stored session still belongs to whom the screens show: another window may have signed somebody else in.
 * Where it doesn't, this also tells people.
 */
type Check = () => Promise<boolean>;

let check: Check | undefined;

/** The session knows whom the screens show. Gives the way to stop asking it. */
export function setShownPersonCheck(next: Check): () => void {
  check = next;
  return () => {
    if (check === next) check = undefined;
  };
}

const NOT_SENT: ApiResult = { success: false, message: SESSION_ENDED, requiresLogin: true };

/** What one person has filled in or pressed never leaves in another's name. What is only read may follow the new one. */
export async function holdBackForOthers(method: HttpRequest['method'] = 'GET'): Promise<void> {
  if (method !== 'GET' && check && !(await check())) throw NOT_SENT;
}
