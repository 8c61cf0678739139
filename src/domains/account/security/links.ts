import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';

/** The accounts of other apps that people may sign in with. */
export type LinkedApp = 'wechat' | 'apple';

interface Link {
  /** As it stands in titles, after a verb. */
  name: string;
  /** The part of the profile that tells whether it is linked. */
  shownBy: 'hasWechatBound' | 'hasAppleBound';
  question: { title: string; message: string };
  failed: string;
  unlink: (proof: { code: string }) => Promise<ApiResult>;
}

export const LINKS: Record<LinkedApp, Link> = {
  wechat: {
    name: '微信',
    shownBy: 'hasWechatBound',
    question: { title: '绑定微信', message: '将跳转微信授权，绑定后可使用微信快捷登录本账号。' },
    failed: '微信绑定失败',
    unlink: apiService.wechatUnlinkAccount,
  },
  apple: {
    name: ' Apple 账号',
    shownBy: 'hasAppleBound',
    question: { title: '绑定 Apple', message: '将使用「通过 Apple 登录」授权，绑定后可快捷登录本账号。' },
    failed: 'Apple 绑定失败',
    unlink: apiService.appleUnlinkAccount,
  },
};
