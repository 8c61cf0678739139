/*
 * Supplies the iOS wording of the hints; `typeof Hints` forces the same four keys.
 */
import type { SHARE_HINTS as Hints } from './shareHints';

export const SHARE_HINTS: typeof Hints = {
  both: '好友一般在微信内打开Lumora小程序参与活动；支付宝将唤起Lumora支付宝小程序。通常无需、也不会跳转Lumora原生 APP。',
  wechat: '好友点击卡片后，在微信内打开Lumora小程序即可参与，无需跳转Lumora APP。',
  alipay: '将唤起Lumora支付宝小程序，无需跳转Lumora APP。',
  neither: undefined,
};
