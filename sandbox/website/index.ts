import type { Agreement } from '../../src/api/help/helpCentre';
import { PRIVACY_POLICY } from '../articles/privacyPolicy';
import { USER_AGREEMENT } from '../articles/userAgreement';
import type { Platform } from '../core/Platform';
import { text } from '../core/replies';
import { Releases } from './Releases';

/** The product's public web site: the agreements, the invitation of a talent, and the version file. */
export function endpoints(platform: Platform): void {
  platform.route('GET /version.json', () => ({ android: platform.of(Releases).newest }));
  platform.route('GET /rules.html', () => page(USER_AGREEMENT));
  platform.route('GET /privacy.html', () => page(PRIVACY_POLICY));
  platform.route('GET /register', () => page(REGISTRATION));
  platform.route('GET /share.html', ({ query }) => page(invitation(query.ref || query.code)));
}

/** Codes hold letters, digits, "_" and "-"; anything else is not repeated on the page. */
const invitation = (code = ''): Agreement => ({
  title: '朋友邀请你加入 Lumora',
  content: /^[\w-]{4,64}$/.test(code)
    ? `<p>打开 Lumora，登录时填写邀请码：</p><h2>${code}</h2><p>到店扫码付款，每一笔都能获得分红权益。</p>`
    : '<p>邀请链接不完整，请向朋友要一个新的。</p>',
});

/** Belongs to the mall, which takes new merchants there. */
const REGISTRATION: Agreement = {
  title: '商家注册',
  content: '<p>这里是 Brennix 商城的商家注册页面。</p>',
};

const page = ({ title, content }: Agreement) =>
  text(
    `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>
body { font: 16px/1.8 system-ui; max-width: 40em; margin: 2em auto; padding: 0 1em; color: #1f2430 }
h1 { font-size: 22px } h2 { font-size: 18px } h3 { font-size: 16px }
blockquote { margin: 1em 0; padding: 0.5em 1em; border-left: 3px solid #ff5000; background: #faf8f6 }
</style>
<body><h1>${title}</h1>${content}</body></html>`,
    'text/html; charset=utf-8',
  );
