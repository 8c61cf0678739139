import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../api/ApiService';
import { readFlag, type Flag } from '../../api/core/fields';
import {
  UNIFIED_APP_WECHAT_MINI_APPID,
  UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID,
  UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE,
} from '../../config/settings';
import { getWechatBridge } from '../../platform/otherApps/wechat';
import { ensureWechatReady, WeChatSdk } from '../wechat/WeChatSdk';

/** The mini-program's page for payments at a shop. Other features open pages of their own. */
export const WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY = 'pages/app-wechat-pay/index';

/** When the user returns from the mini-program, one of these values tells which feature the payment belongs to. */
export const WECHAT_MP_SCENE_OFFLINE_CASHIER = 'offline_cashier_pay';
export const WECHAT_MP_SCENE_TALENT_GROUP_BUY = 'talent_group_buy_pay';
export const WECHAT_MP_SCENE_BUZ_TERMINAL = 'merchant_mall_terminal_checkout';

/** WeChat refuses longer paths. The query counts, too. */
export const WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN = 1024;

/** Parameters for a page of the mini-program. They keep their order, and those without a value are left out. */
export type MiniProgramQuery = Map<string, string | number | null | undefined>;

/** What the mini-program returns when it sends the user back to the app. */
export interface WeChatMiniProgramExtraData {
  scene: string;
  order_no?: string | number | null;
  merchant_name?: string | null;
  paid?: Flag;
}

/** Returns whether the mini-program says that the user has paid. Check on the server whether that is true. */
export const claimsToBePaid = ({ paid }: WeChatMiniProgramExtraData): boolean => readFlag(paid);

export function isWechatMiniProgramLaunchSupported(): boolean {
  try {
    return typeof getWechatBridge().launchMiniProgram === 'function';
  } catch {
    return false;
  }
}

/**
 * Adds a token to the given query, with which the mini-program can act for the signed-in user. Each launch needs a new
 * token. Never throws: `ok` is false if the server sends no token, and the query stays as it was.
 */
export async function attachAppPayBridgeToMiniQuery(
  query: MiniProgramQuery,
): Promise<{ ok: true } | { ok: false; message: string }> {
  const { success, message, data } = await apiService.createMiniPayBridge();
  if (!success || !data?.bridge_token) return { ok: false, message: message || '签发支付凭证失败，请稍后重试' };
  query.set('pay_bridge', data.bridge_token);
  query.set('from_app', 1);
  return { ok: true };
}

interface LaunchOptions {
  miniPagePath: string;
  query: MiniProgramQuery;
  /** 0: released, 1: in development, 2: trial version */
  miniProgramType?: number;
  /** Leaves ":", "," and "/" unescaped, so that a long query stays below WeChat's length limit. */
  isCompact?: boolean;
}

/** Resolves once WeChat has been asked to open the page. Throws an error whose message can be shown to the user. */
export async function launchWechatMiniProgramPay({
  miniPagePath,
  query,
  miniProgramType,
  isCompact,
}: LaunchOptions): Promise<void> {
  if (!isWechatMiniProgramLaunchSupported()) throw new Error('当前微信 SDK 不支持拉起小程序');
  const path = buildMiniProgramPath(miniPagePath, query, isCompact);
  if (path.length > WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN) {
    throw new Error(
      `拉起小程序路径过长（${path.length}/${WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN}），微信会返回 bad_param。请缩短 share 或使用微信内扫码打开小程序付款。`,
    );
  }
  if (!(await ensureWechatReady())) throw new Error('请先安装微信客户端');
  await WeChatSdk.launchMiniProgram({
    userName: UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID.trim() || UNIFIED_APP_WECHAT_MINI_APPID,
    path,
    miniProgramType: miniProgramType ?? UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE,
  });
}

export function buildMiniProgramPath(page: string, query: MiniProgramQuery, isCompact = false): string {
  const present = [...query].filter(([, value]) => value !== undefined && value !== null);
  const text = new URLSearchParams(present.map(([name, value]) => [name, String(value)])).toString();
  // Pages with a compact query show names and addresses, and may not turn a "+" back into a space.
  const encoded = isCompact ? text.replaceAll('+', '%20').replace(/%(3A|2C|2F)/g, decodeURIComponent) : text;
  return page.replace(/^\//, '') + (encoded && `?${encoded}`);
}

/**
 * Calls back when the user returns by the mini-program's own button, which reports the payment. Users can also switch
 * back to the app without it: then nothing is called.
 *
 * This works as long as the screen is mounted, even if other screens cover it.
 */
export function useWeChatMiniProgramReturnWhileFocused(callback: (record: WeChatMiniProgramExtraData) => void): void {
  const onReturn = useEffectEvent(callback);
  useEffect(() => {
    if (!isWechatMiniProgramLaunchSupported()) return undefined;
    const subscription = WeChatSdk.addListener(({ type, errCode, extMsg }) => {
      if (type !== 'miniProgram' || errCode !== 0) return;
      const record = parseWeChatMiniProgramExtraData(extMsg);
      if (isReturnRecord(record)) onReturn(record);
    });
    return () => subscription.remove();
  }, []);
}

export function parseWeChatMiniProgramExtraData(text: unknown): unknown {
  if (typeof text !== 'string' || !text.trim()) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const isReturnRecord = (value: unknown): value is WeChatMiniProgramExtraData =>
  typeof value === 'object' &&
  value !== null &&
  typeof (value as { scene?: unknown }).scene === 'string' &&
  (value as { scene: string }).scene.trim() !== '';
