import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { sessionState } from '../session/session';

/** The user has to wait for these requests before they can share, so the timeout is short. */
const TIMEOUT_MS = 8000;

/** Returns the user's own invite code. Returns an empty text if nobody is signed in, or if the code can't be loaded. */
export async function loadInviteCode(): Promise<string> {
  if (!sessionState().isLoggedIn) return '';
  const { success, data } = await callWithTimeout(TIMEOUT_MS, apiService.getPromoterCenterData());
  return success ? readText(data?.inviteCode) : '';
}

export interface ShareEntryLinks {
  wechatUrlLink: string;
  alipayScheme: string;
}

/** Loads links that open a page of the mini-program in WeChat and in Alipay. A link is empty if it isn't available. */
export async function loadMiniProgramLinks(path: string, query: string): Promise<ShareEntryLinks> {
  if (!sessionState().isLoggedIn) return { wechatUrlLink: '', alipayScheme: '' };
  const { success, data } = await callWithTimeout(TIMEOUT_MS, apiService.getPromoterShareEntryLinks({ path, query }));
  const links = success ? data : undefined;
  return { wechatUrlLink: readText(links?.wechatUrlLink), alipayScheme: readText(links?.alipayScheme) };
}
