import type { AppleIdentity } from '../../src/platform/otherApps/appleSignIn';
import type { WeChatResponse } from '../../src/platform/otherApps/wechat';
import type { Platform } from '../core/Platform';
import { otherAccounts, type OtherApp } from './accounts';
import { otherAppPage } from './page';
import { payPages } from './payPages';

const WECHAT_GREEN = '#07c160';

/** The apps that ours hands people over to on a phone, each as a page for the browser version. */
export function endpoints(platform: Platform): void {
  platform.route('GET /wechat/authorize', () =>
    authorisationPage('wechat', {
      title: '微信登录',
      color: WECHAT_GREEN,
      explains: 'Lumora 申请使用你的昵称和头像',
      allow: `answer({ type: 'auth', errCode: 0, code: authorisation, state: handed.state })`,
      refuse: `answer(${json<WeChatResponse>({ type: 'auth', errCode: -4, errStr: '用户拒绝授权' })})`,
    }),
  );

  platform.route('GET /apple/authorize', () =>
    authorisationPage('apple', {
      title: '通过 Apple 登录',
      color: '#1c1c1e',
      explains: '使用你的 Apple 账户登录 Lumora',
      allow: `answer({ ...${json<Omit<AppleIdentity, 'user' | 'identityToken'>>({ email: null, fullName: null })}, user: account, identityToken: authorisation })`,
      refuse: 'answer()',
    }),
  );

  platform.route('GET /wechat/share', () =>
    otherAppPage({
      title: '发送到微信',
      color: WECHAT_GREEN,
      body: `<h1 id="where"></h1><main>
        <div class="card"><img id="picture" hidden alt=""><b id="title"></b><p id="text"></p><p id="link"></p></div>
        <button class="main" id="send">发送</button></main>`,
      script: `
        at('where').textContent = handed.scene === '0' ? '发送给朋友' : '分享到朋友圈';
        at('title').textContent = handed.title ?? '';
        at('text').textContent = handed.description ?? handed.text ?? '';
        at('link').textContent = handed.url ?? '';
        const picture = handed.thumbnail || handed.image;
        if (picture) Object.assign(at('picture'), { hidden: false, src: /^(data|blob|https?):/.test(picture) ? picture : 'data:;base64,' + picture });
        at('send').onclick = () => answer(${json<WeChatResponse>({ type: 'share', errCode: 0 })});`,
    }),
  );

  payPages(platform);
}

interface Authorisation {
  title: string;
  color: string;
  explains: string;
  /** What the page does with the chosen `account` and its `authorisation`. */
  allow: string;
  refuse: string;
}

function authorisationPage(app: OtherApp, { title, color, explains, allow, refuse }: Authorisation) {
  const accounts = otherAccounts[app].map(
    ({ id, name, note }, index) =>
      `<label><span>${name}<small>${note}</small></span>
        <input type="radio" name="account" value="${id}" ${index === 0 ? 'checked' : ''}></label>`,
  );
  return otherAppPage({
    title,
    color,
    body: `<h1>${title}</h1><p>${explains}</p><main>${accounts.join('')}
      <button class="main" id="allow">允许</button><button class="other" id="refuse">拒绝</button></main>`,
    script: `
      at('allow').onclick = () => {
        const account = document.querySelector('input:checked').value;
        const authorisation = account + '.' + Math.random().toString(36).slice(2);
        ${allow};
      };
      at('refuse').onclick = () => ${refuse};`,
  });
}

const json = <T>(value: T) => JSON.stringify(value);
