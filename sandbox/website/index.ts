import type { Agreement } from '../../src/api/help/helpCentre';
import { PRIVACY_POLICY } from '../articles/privacyPolicy';
import { USER_AGREEMENT } from '../articles/userAgreement';
import type { LocalServer } from '../core/LocalServer';
import { textReply } from '../core/replies';
import { PostedVideos, type PostedVideo } from '../videos/PostedVideos';
import { Releases } from './Releases';

/**
 * Adds the public website: agreements, invitations by users, shared videos, and the version file for updates of the app.
 */
export function addEndpoints(server: LocalServer): void {
  server.addRoute('GET /version.json', () => ({ android: server.getState(Releases).newest }));
  server.addRoute('GET /rules.html', () => renderPage(USER_AGREEMENT));
  server.addRoute('GET /privacy.html', () => renderPage(PRIVACY_POLICY));
  server.addRoute('GET /register', () => renderPage(REGISTRATION));
  server.addRoute('GET /share.html', ({ query }) => renderPage(createInvitation(query.ref || query.code)));
  // The link of a shared video has no path, only a query: "/?video=v1001".
  server.addRoute('GET /', ({ query }) =>
    renderPage(createVideoPage(server.getState(PostedVideos).find(query.video!))),
  );
}

/**
 * Returns the page that an invitation link opens. The page only repeats valid codes, so that nobody can put other text
 * on it.
 */
const createInvitation = (code = ''): Agreement => ({
  title: '朋友邀请你加入 Lumora',
  content: /^[\w-]{4,64}$/.test(code)
    ? `<p>打开 Lumora，登录时填写邀请码：</p><h2>${code}</h2><p>到店扫码付款，每一笔都能获得分红权益。</p>`
    : '<p>邀请链接不完整，请向朋友要一个新的。</p>',
});

const escapeHtml = (text: string) => text.replace(/["&<]/g, (character) => `&#${character.charCodeAt(0)};`);

const createVideoPage = (video?: PostedVideo): Agreement =>
  video?.status === 1
    ? {
        title: escapeHtml(video.title || '视频'),
        content: `<p>@${escapeHtml(video.author.profile.nickname ?? '')}</p>
<video controls playsinline style="max-width: 100%" poster="${escapeHtml(video.cover)}" src="${escapeHtml(video.videoUrl)}"></video>`,
      }
    : { title: '视频不存在或已下架', content: '' };

/** This page belongs to the mall's own website, on which new merchants register. */
const REGISTRATION: Agreement = {
  title: '商家注册',
  content: '<p>这里是 Brennix 商城的商家注册页面。</p>',
};

const renderPage = ({ title, content }: Agreement) =>
  textReply(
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
