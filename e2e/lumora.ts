import { test as base, type Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import type { Habits } from '../sandbox/core/habits';
import { startSandbox, type Sandbox } from '../sandbox/startSandbox';

interface Fixtures {
  sandbox: Sandbox;
  /** What the app finds in its storage when it first opens: an agreement given earlier, a session. */
  stored: Record<string, string>;
  /** The phone number of the person whose session the app finds; nobody's when left out. */
  signedInAs: string;
  /** Habits of the platform that the journey relies on, whatever `HABITS` says. */
  habits: Partial<Habits>;
}

/** The agreement was given in an earlier run. */
export const AGREED = { '@app:agreement_accepted': 'true' };

/** The browser chats as phones do in a release: by the chat service's own SDK, for which a fake stands in. */
export const isCloudChat = process.env.CHAT === 'cloud';
const webFolder = isCloudChat ? 'build/cloudChat' : 'dist';

/** Each journey gets a local platform of its own, fresh, with the app served by it. */
export const test = base.extend<Fixtures>({
  stored: [{}, { option: true }],
  signedInAs: ['', { option: true }],
  habits: [{}, { option: true }],

  sandbox: async ({ habits }, provide) => {
    const sandbox = await startSandbox({ webFolder, habits });
    await provide(sandbox);
    await sandbox.close();
  },

  baseURL: async ({ sandbox }, provide) => provide(sandbox.origin),

  page: async ({ page, sandbox, stored, signedInAs }, provide) => {
    await page.addInitScript(
      (values) => {
        if (sessionStorage.getItem('filled')) return;
        sessionStorage.setItem('filled', 'yes');
        for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
      },
      { ...stored, ...session(sandbox, signedInAs) },
    );
    await provide(page);
  },
});

/** What a browser keeps of somebody who has signed in. */
export function session({ platform }: Sandbox, phone: string): Record<string, string> {
  const person = platform.people.withPhone(phone);
  if (!person) return {};
  const { uuid } = person.profile;
  return {
    '@life:token': platform.people.signIn(person),
    '@life:userInfo': JSON.stringify({ phone, uuid }),
    '@life:im_uid': uuid,
    '@life:im_token': platform.of(Chat).clients.issueSignature(uuid),
  };
}

/** Opens any screen by its name, as an icon does that the platform puts on the home page. */
export async function openScreen(page: Page, link_target: string, link_params?: object): Promise<void> {
  const icon = { id: 1, label: '打开', icon_id: 'xgouwu', link_type: 'navigation', link_target, link_params };
  await page.route('**/api/public/shop-home-icons', (request) =>
    request.fulfill({ json: { success: true, data: [icon] } }),
  );
  await page.goto('/');
  await page.getByRole('button', { name: '打开', exact: true }).click();
}

/** Fills in the page that has come up since a session ended. */
export async function signInAgain(page: Page, { platform }: Sandbox, phone: string): Promise<void> {
  platform.people.withPhone(phone)!.password = 'abc123';
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号', { exact: true }).fill(phone);
  await page.getByPlaceholder('请输入密码').fill('abc123');
  await page.getByPlaceholder('请输入密码').press('Enter');
}

/** As if another window had just signed somebody in, and this one hadn't heard of it yet. */
export const storeSession = (page: Page, sandbox: Sandbox, phone: string) =>
  page.evaluate((values) => Object.assign(localStorage, values), session(sandbox, phone));

/** Another window signs somebody in, and this one hears of it. */
export async function signInBeside(page: Page, sandbox: Sandbox, phone: string): Promise<void> {
  const beside = await page.context().newPage();
  await beside.goto('/icon.svg');
  await storeSession(beside, sandbox, phone);
}

/** The check of the hand that stands before an SMS code. */
export async function drawSlider(page: Page): Promise<void> {
  const thumb = (await page.getByRole('slider').boundingBox())!;
  const y = thumb.y + thumb.height / 2;
  await page.mouse.move(thumb.x + 20, y);
  await page.mouse.down();
  await page.mouse.move(thumb.x + 400, y, { steps: 4 });
  await page.mouse.up();
}

/** The platform does what it is asked for once, but the app never hears of it. */
export const loseAnswer = (page: Page, method: string, address: string) =>
  page.route(
    address,
    async (route) => {
      if (route.request().method() !== method) return route.fallback();
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );

/** The answer is on its way until it is sent. */
export async function holdAnswer(page: Page, address: string): Promise<() => void> {
  let send = () => {};
  const isSent = new Promise<void>((resolve) => (send = resolve));
  await page.route(address, async (route) => {
    await isSent;
    await route.fallback();
  });
  return send;
}

/** The browser takes its time to refuse the next camera or microphone: until the returned function is called. */
export async function refuseLate(page: Page, reason: string): Promise<() => Promise<void>> {
  await page.evaluate((name) => {
    navigator.mediaDevices.getUserMedia = () =>
      new Promise((_, refuse) => {
        // Those after it are the browser's own again.
        Reflect.deleteProperty(navigator.mediaDevices, 'getUserMedia');
        Object.assign(window, { refuse: () => refuse(new DOMException('', name)) });
      });
  }, reason);
  return () => page.evaluate('refuse()');
}

export { expect } from '@playwright/test';
