import type { IconName } from '../../components/icons/iconShapes';
import type { Color } from '../../components/tokens';

/**
 * An account from which the app itself sends notifications, such as 订单助手 (order assistant). It has an icon instead of
 * an avatar.
 */
export interface NoticeAccount {
  name: string;
  icon: IconName;
  background: Color;
}

const DEFAULT_ACCOUNT: NoticeAccount = { name: '服务通知', icon: 'xtongzhizhongxin_o', background: 'services' };

export const TALENT_ACCOUNT: NoticeAccount = { name: '达人之家', icon: 'xbangzhuzhongxin', background: 'success' };

const ACCOUNTS: Record<string, NoticeAccount | undefined> = {
  vaxo_services: DEFAULT_ACCOUNT,
  vaxo_dr: TALENT_ACCOUNT,
  vaxo_orders: { name: '订单助手', icon: 'xdaizhifu', background: 'success' },
  vaxo_buz: { name: '商家助手', icon: 'xdianpu', background: 'business' },
};

export const isNoticeAccount = (userID = '') => ACCOUNTS[userID] !== undefined;

export const getNoticeAccount = (userID: string): NoticeAccount => ACCOUNTS[userID] ?? DEFAULT_ACCOUNT;
