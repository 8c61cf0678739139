import type { IconName } from '../../components/icons/iconShapes';
import type { Color } from '../../components/tokens';

/** The platform's own accounts have a sign for a face, in the list of messages and over each notice. */
export interface NoticeAccount {
  name: string;
  icon: IconName;
  ground: Color;
}

const SERVICES: NoticeAccount = { name: '服务通知', icon: 'xtongzhizhongxin_o', ground: 'services' };

export const TALENTS: NoticeAccount = { name: '达人之家', icon: 'xbangzhuzhongxin', ground: 'success' };

const ACCOUNTS: Record<string, NoticeAccount | undefined> = {
  vaxo_services: SERVICES,
  vaxo_dr: TALENTS,
  vaxo_orders: { name: '订单助手', icon: 'xdaizhifu', ground: 'success' },
  vaxo_buz: { name: '商家助手', icon: 'xdianpu', ground: 'business' },
};

export const hasNoticeSign = (userID = '') => ACCOUNTS[userID] !== undefined;

export const noticeAccount = (userID: string): NoticeAccount => ACCOUNTS[userID] ?? SERVICES;
