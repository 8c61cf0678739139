/** Tells the user what the shared link opens for their friends, depending on the apps that are available. */
export const SHARE_HINTS: Record<'both' | 'wechat' | 'alipay' | 'neither', string | undefined> = {
  both: '好友一般在微信内打开Lumora小程序；支付宝将打开Lumora小程序。通常无需Lumora APP。也可复制链接或全文。',
  wechat: '好友在微信内打开Lumora小程序即可参与，无需Lumora APP。也可复制链接或全文。',
  alipay: '将打开Lumora支付宝小程序。也可复制链接或全文。',
  neither: '选择分享方式',
};
