import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';

/** Apps whose accounts can be used to sign in. */
export type LinkedApp = 'wechat' | 'apple';

interface LinkedAppDetails {
  /** The name after a verb, as in 解绑微信 (unlink WeChat). Latin letters need a space before them. */
  name: string;
  /** The field of the user's profile that says whether the app is linked. */
  profileField: 'hasWechatBound' | 'hasAppleBound';
  confirmation: { title: string; message: string };
  failureMessage: string;
  unlink: (proof: { code: string }) => Promise<ApiResult>;
}

export const LINKED_APPS: Record<LinkedApp, LinkedAppDetails> = {
  wechat: {
    name: '微信',
    profileField: 'hasWechatBound',
    confirmation: { title: '绑定微信', message: '将跳转微信授权，绑定后可使用微信快捷登录本账号。' },
    failureMessage: '微信绑定失败',
    unlink: apiService.wechatUnlinkAccount,
  },
  apple: {
    name: ' Apple 账号',
    profileField: 'hasAppleBound',
    confirmation: { title: '绑定 Apple', message: '将使用「通过 Apple 登录」授权，绑定后可快捷登录本账号。' },
    failureMessage: 'Apple 绑定失败',
    unlink: apiService.appleUnlinkAccount,
  },
};
