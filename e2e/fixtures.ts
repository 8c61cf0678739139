import { test as base, expect, type Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import type { ServerBehaviour } from '../sandbox/core/serverBehaviour';
import { startSandbox, type Sandbox } from '../sandbox/startSandbox';

interface Fixtures {
  sandbox: Sandbox;
  /** What `localStorage` contains when the app first opens, such as `AGREEMENT_ACCEPTED`. */
  initialStorage: Record<string, string>;
  /** Phone number of the user who is already signed in. Empty if nobody is. */
  signedInAs: string;
  /** Server behaviour that the test depends on. Overrides the set that the environment variable `HABITS` selects. */
  behaviour: Partial<ServerBehaviour>;
}

/** For users who have accepted the user agreement and the privacy policy in an earlier session. */
export const AGREEMENT_ACCEPTED = { '@app:agreement_accepted': 'true' };

/**
 * Whether the tested app is built with the vendor's chat SDK, as in a release. In the tests, a fake replaces that SDK.
 */
export const isCloudChat = process.env.CHAT === 'cloud';
const webFolder = isCloudChat ? 'build/cloudChat' : 'dist';

/** Gives each test its own local server, which also serves the app. */
export const test = base.extend<Fixtures>({
  initialStorage: [{}, { option: true }],
  signedInAs: ['', { option: true }],
  behaviour: [{}, { option: true }],

  sandbox: async ({ behaviour }, provide) => {
    const sandbox = await startSandbox({ webFolder, behaviour });
    await provide(sandbox);
    await sandbox.close();
  },

  baseURL: async ({ sandbox }, provide) => provide(sandbox.origin),

  page: async ({ page, sandbox, initialStorage, signedInAs }, provide) => {
    await page.addInitScript(
      (values) => {
        if (sessionStorage.getItem('filled')) return;
        sessionStorage.setItem('filled', 'yes');
        for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
      },
      { ...initialStorage, ...createStoredSession(sandbox, signedInAs) },
    );
    await provide(page);
  },
});

/**
 * Signs the user in on the server. Returns what the app stores after a sign-in, by storage key, or an empty object if
 * no user has this phone number.
 */
export function createStoredSession({ server }: Sandbox, phone: string): Record<string, string> {
  const user = server.users.findByPhone(phone);
  if (!user) return {};
  const { uuid } = user.profile;
  return {
    '@life:token': server.users.createToken(user),
    '@life:userInfo': JSON.stringify({ phone, uuid }),
    '@life:im_uid': uuid,
    '@life:im_token': server.getState(Chat).clients.issueSignature(uuid),
  };
}

/** Reloads the app and opens a screen through a fake icon on the home page. */
export async function reloadAndOpenScreen(page: Page, link_target: string, link_params?: object): Promise<void> {
  const icon = { id: 1, label: '打开', icon_id: 'xgouwu', link_type: 'navigation', link_target, link_params };
  await page.route('**/api/public/shop-home-icons', (request) =>
    request.fulfill({ json: { success: true, data: [icon] } }),
  );
  await page.goto('/');
  await page.getByRole('button', { name: '打开', exact: true }).click();
}

/** Signs in on the page that the app shows after a session has ended. */
export async function signInWithPassword(page: Page, { server }: Sandbox, phone: string): Promise<void> {
  server.users.findByPhone(phone)!.password = 'abc123';
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号', { exact: true }).fill(phone);
  await page.getByPlaceholder('请输入密码').fill('abc123');
  await page.getByPlaceholder('请输入密码').press('Enter');
}

/** Replaces the session in the phone's storage, as the app does when a response contains a new token. */
export const replaceStoredSession = (page: Page, sandbox: Sandbox, phone: string) =>
  page.evaluate((values) => Object.assign(localStorage, values), createStoredSession(sandbox, phone));

/**
 * Signs another user in on a page that guests can't see. The session of the previous user ends because they sign in on
 * another phone.
 */
export async function signInAsOtherUser(page: Page, sandbox: Sandbox, phone: string): Promise<void> {
  const { server } = sandbox;
  const token = await page.evaluate(() => localStorage.getItem('@life:token'));
  const { uuid } = server.users.findByToken(token!)!.profile;
  const message = page.getByRole('alert', { name: '登录已失效' });
  // The app learns of the other phone through chat, which may still be connecting.
  await expect(async () => {
    server.getState(Chat).clients.kick(uuid);
    await expect(message).toBeVisible({ timeout: 1000 });
  }).toPass();
  await message.getByRole('button', { name: '确定' }).click();
  await page.getByRole('button', { name: '去登录' }).click();
  await signInWithPassword(page, sandbox, phone);
  await expect(page.getByPlaceholder('请输入密码')).toBeHidden();
}

/** Drags the slider with which users prove that they are human, for example before the server sends an SMS code. */
export async function dragSlider(page: Page): Promise<void> {
  const thumb = (await page.getByRole('slider').boundingBox())!;
  const y = thumb.y + thumb.height / 2;
  await page.mouse.move(thumb.x + 20, y);
  await page.mouse.down();
  await page.mouse.move(thumb.x + 400, y, { steps: 4 });
  await page.mouse.up();
}

/** Lets the server process the next request to this address, but the app gets no response. */
export const loseNextResponse = (page: Page, method: string, url: string) =>
  page.route(
    url,
    async (route) => {
      if (route.request().method() !== method) return route.fallback();
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );

/** Holds all requests to this address back until the returned function is called. */
export async function holdRequests(page: Page, url: string): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(url, async (route) => {
    await released;
    await route.fallback();
  });
  return release;
}

/**
 * Lets the next request for the camera or microphone wait. The request fails with this error when the returned function
 * is called.
 */
export async function rejectMediaLater(page: Page, reason: string): Promise<() => Promise<void>> {
  await page.evaluate((name) => {
    navigator.mediaDevices.getUserMedia = () =>
      new Promise((_, refuse) => {
        // Restore the browser's own function for later calls.
        Reflect.deleteProperty(navigator.mediaDevices, 'getUserMedia');
        Object.assign(window, { refuse: () => refuse(new DOMException('', name)) });
      });
  }, reason);
  return () => page.evaluate('refuse()');
}

export { expect };
