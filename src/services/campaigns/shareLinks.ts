import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { sessionState } from '../session/session';

/** Nobody waits longer before they may share. */
const LIMIT_MS = 8000;

/** The signed-in talent's own code; empty for everybody else, and when it can't be had. */
export async function inviteCode(): Promise<string> {
  if (!sessionState().isLoggedIn) return '';
  const { success, data } = await callWithTimeout(LIMIT_MS, apiService.getPromoterCenterData());
  return success ? readText(data?.inviteCode) : '';
}

export interface ShareEntryLinks {
  /** Opens a page of the mini-program inside WeChat. */
  wechatUrlLink: string;
  /** Opens it in Alipay. */
  alipayScheme: string;
}

/** The ways into a page of the mini-program; each is empty where there is none. */
export async function shareEntryLinks(path: string, query: string): Promise<ShareEntryLinks> {
  if (!sessionState().isLoggedIn) return { wechatUrlLink: '', alipayScheme: '' };
  const { success, data } = await callWithTimeout(LIMIT_MS, apiService.getPromoterShareEntryLinks({ path, query }));
  const links = success ? data : undefined;
  return { wechatUrlLink: readText(links?.wechatUrlLink), alipayScheme: readText(links?.alipayScheme) };
}
