/*
 * Serves the pages on which a developer plays the part of the other app. A page reads its request
 * from the URL hash as `handed` and posts the result to the window that contains it. The two
 * sign-in routes differ only in texts and in the snippets for their buttons, which
 * createAuthorisationPage() puts into a common page. These snippets are strings that run in the
 * browser, so TypeScript does not check the names in them.
 */
import type { AppleIdentity } from '../../src/platform/otherApps/appleSignIn';
import type { WeChatResponse } from '../../src/platform/otherApps/wechat';
import type { LocalServer } from '../core/LocalServer';
import { otherAppAccounts, type OtherApp } from './accounts';
import { createOtherAppPage } from './page';
import { addPayPages } from './payPages';

const WECHAT_GREEN = '#07c160';

/**
 * Imitates WeChat, Apple sign-in and Alipay as web pages. The browser version of the app opens them instead of the real
 * apps.
 */
export function addEndpoints(server: LocalServer): void {
  // The reply returns `state` as it came, so that the app can match it to its request.
  server.addRoute('GET /wechat/authorize', () =>
    createAuthorisationPage('wechat', {
      title: '微信登录',
      color: WECHAT_GREEN,
      explanation: 'Lumora 申请使用你的昵称和头像',
      allow: `answer({ type: 'auth', errCode: 0, code: authorisation, state: handed.state })`,
      refuse: `answer(${json<WeChatResponse>({ type: 'auth', errCode: -4, errStr: '用户拒绝授权' })})`,
    }),
  );

  // Refusing answers with no result, just as the back button does.
  server.addRoute('GET /apple/authorize', () =>
    createAuthorisationPage('apple', {
      title: '通过 Apple 登录',
      color: '#1c1c1e',
      explanation: '使用你的 Apple 账户登录 Lumora',
      allow: `answer({ ...${json<Omit<AppleIdentity, 'user' | 'identityToken'>>({ email: null, fullName: null })}, user: account, identityToken: authorisation })`,
      refuse: 'answer()',
    }),
  );

  // Values from the hash are text, hence the comparison with '0'. A picture that has no data, blob
  // or http prefix is taken as bare base64.
  server.addRoute('GET /wechat/share', () =>
    createOtherAppPage({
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

  addPayPages(server);
}

interface Authorisation {
  title: string;
  color: string;
  explanation: string;
  /** JavaScript that runs when the user allows the sign-in. It can use the variables `account` and `authorisation`. */
  allow: string;
  /**
   * Has to be a single expression, because it is placed right after `() =>`. `allow` stands inside
   * a block.
   */
  refuse: string;
}

function createAuthorisationPage(app: OtherApp, { title, color, explanation, allow, refuse }: Authorisation) {
  // The first account starts out checked, so the script finds a chosen one even if the user
  // touches nothing.
  const accounts = otherAppAccounts[app].map(
    ({ id, name, note }, index) =>
      `<label><span>${name}<small>${note}</small></span>
        <input type="radio" name="account" value="${id}" ${index === 0 ? 'checked' : ''}></label>`,
  );
  // The authorisation starts with the account id, as in 'wx-lin.' plus random characters, and
  // differs with each click.
  return createOtherAppPage({
    title,
    color,
    body: `<h1>${title}</h1><p>${explanation}</p><main>${accounts.join('')}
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

/**
 * The type parameter lets TypeScript check a reply before it becomes script text.
 */
const json = <T>(value: T) => JSON.stringify(value);
