import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../api/ApiService';
import { readFlag, type Flag } from '../../api/core/fields';
import {
  UNIFIED_APP_WECHAT_MINI_APPID,
  UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID,
  UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE,
} from '../../config/settings';
import { wechatBridge } from '../../platform/otherApps/wechat';
import { isWechatThere, WeChatSdk } from '../wechat/WeChatSdk';

/** Pages of the pay mini-program; each payer opens its own. */
export const WECHAT_MINI_PAGE_APP_BRIDGE_WECHAT_PAY = 'pages/app-wechat-pay/index';

/** Which payer a return from the mini-program belongs to. */
export const WECHAT_MP_SCENE_OFFLINE_CASHIER = 'offline_cashier_pay';
export const WECHAT_MP_SCENE_TALENT_GROUP_BUY = 'talent_group_buy_pay';
export const WECHAT_MP_SCENE_BUZ_TERMINAL = 'merchant_mall_terminal_checkout';

/** WeChat refuses longer ones, query included. */
export const WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN = 1024;

/** What a page of the mini-program is opened with, in this order; a field without a value is left out. */
export type MiniProgramQuery = Map<string, string | number | null | undefined>;

/** What the mini-program hands back on the way to the app. */
export interface WeChatMiniProgramExtraData {
  scene: string;
  order_no?: string | number | null;
  merchant_name?: string | null;
  paid?: Flag;
}

/** It says so itself: a reason to look, and no proof. */
export const isPaidReturn = ({ paid }: WeChatMiniProgramExtraData): boolean => readFlag(paid);

export function isWechatMiniProgramLaunchSupported(): boolean {
  try {
    return typeof wechatBridge().launchMiniProgram === 'function';
  } catch {
    return false;
  }
}

/** Adds the token by which the mini-program acts for the signed-in user; a fresh one for every launch. */
export async function attachAppPayBridgeToMiniQuery(
  query: MiniProgramQuery,
): Promise<{ ok: true } | { ok: false; message: string }> {
  const { success, message, data } = await apiService.createMiniPayBridge();
  if (!success || !data?.bridge_token) return { ok: false, message: message || '签发支付凭证失败，请稍后重试' };
  query.set('pay_bridge', data.bridge_token);
  query.set('from_app', 1);
  return { ok: true };
}

interface Launch {
  miniPagePath: string;
  query: MiniProgramQuery;
  /** 0 released, 1 in development, 2 on trial */
  miniProgramType?: number;
  /** Leaves as they are the marks that an address may hold, for pages that are handed much. */
  isLong?: boolean;
}

/** Ends when WeChat has been asked to open the page; fails with the words to show. */
export async function launchWechatMiniProgramPay({
  miniPagePath,
  query,
  miniProgramType,
  isLong,
}: Launch): Promise<void> {
  if (!isWechatMiniProgramLaunchSupported()) throw new Error('当前微信 SDK 不支持拉起小程序');
  const path = miniProgramPath(miniPagePath, query, isLong);
  if (path.length > WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN) {
    throw new Error(
      `拉起小程序路径过长（${path.length}/${WECHAT_LAUNCH_MINIPROGRAM_PATH_MAX_LEN}），微信会返回 bad_param。请缩短 share 或使用微信内扫码打开小程序付款。`,
    );
  }
  if (!(await isWechatThere())) throw new Error('请先安装微信客户端');
  await WeChatSdk.launchMiniProgram({
    userName: UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID.trim() || UNIFIED_APP_WECHAT_MINI_APPID,
    path,
    miniProgramType: miniProgramType ?? UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE,
  });
}

export function miniProgramPath(page: string, query: MiniProgramQuery, isLong = false): string {
  const sent = [...query].filter(([, value]) => value !== undefined && value !== null);
  const text = new URLSearchParams(sent.map(([name, value]) => [name, String(value)])).toString();
  // Such a page shows names and addresses, and may take the "+" that stands for a blank for a plus.
  const written = isLong ? text.replaceAll('+', '%20').replace(/%(3A|2C|2F)/g, decodeURIComponent) : text;
  return page.replace(/^\//, '') + (written && `?${written}`);
}

/** Hears every return from the mini-program while the screen exists, also under other screens. */
export function useWeChatMiniProgramReturnWhileFocused(callback: (record: WeChatMiniProgramExtraData) => void): void {
  const hear = useEffectEvent(callback);
  useEffect(() => {
    if (!isWechatMiniProgramLaunchSupported()) return undefined;
    const subscription = WeChatSdk.addListener(({ type, errCode, extMsg }) => {
      if (type !== 'miniProgram' || errCode !== 0) return;
      const record = parseWeChatMiniProgramExtraData(extMsg);
      if (isReturnRecord(record)) hear(record);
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
