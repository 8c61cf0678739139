/*
 * Serves the version file and two agreement pages without a sign-in. The pages are put together
 * from the paragraph lists on each request.
 */
import type { Platform } from '../core/Platform';
import { text } from '../core/replies';

/** The product's public web site: the agreements and the version file. */
export function website(platform: Platform): void {
  // Read on each request, so a changed offer shows up at once. The object is returned directly,
  // without the `ok` wrapper.
  platform.on('GET /version.json', () => ({ android: platform.offeredUpdate }));
  platform.on('GET /rules.html', () => text(agreement('用户协议', USER_AGREEMENT), 'text/html; charset=utf-8'));
  platform.on('GET /privacy.html', () => text(agreement('隐私政策', PRIVACY_POLICY), 'text/html; charset=utf-8'));
}

export const USER_AGREEMENT = [
  '欢迎使用Lumora。使用本应用前，请您仔细阅读本协议。',
  '您应当对账号下的一切行为负责，并妥善保管登录密码与支付密码。',
  '商家展示的商品与服务由商家提供，平台依法对商家资质进行审核。',
];

export const PRIVACY_POLICY = [
  '我们仅在必要范围内收集和使用您的个人信息。',
  '位置信息只用于为您展示附近的店铺，您可以随时关闭定位权限。',
  '未经您的同意，我们不会向第三方提供您的个人信息。',
];

/**
 * Wraps each entry in a paragraph of its own. Without `join('')`, the template would put commas
 * between them.
 */
const agreement = (title: string, paragraphs: string[]) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<body style="font:16px/1.8 system-ui;max-width:40em;margin:2em auto;padding:0 1em;color:#1f2430">
<h1 style="font-size:22px">${title}</h1>${paragraphs.map((each) => `<p>${each}</p>`).join('')}</body></html>`;
