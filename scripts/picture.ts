// Draws the README's picture: four screens of the app side by side.
import { join } from 'node:path';
import { chromium, type Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import { startSandbox } from '../sandbox/startSandbox';

const root = join(import.meta.dirname, '..');
const SIZE = { width: 390, height: 844 };
const USER = '13800000001';

/** How to open each screen, and the text that appears last on it. */
const SCREENS: { open?: (page: Page) => Promise<void>; shows: string }[] = [
  { shows: '慢时光咖啡' },
  { open: (page) => page.getByRole('button', { name: '慢时光咖啡' }).click(), shows: '在线联系' },
  { open: (page) => page.getByRole('tab', { name: '消息' }).click(), shows: '周末爬山小分队' },
  { open: (page) => page.getByRole('tab', { name: '我的' }).click(), shows: '林晓雨' },
];

/** Whether all images in the visible part of the page have loaded. */
const allLoaded = () =>
  [...document.images].every((image) => {
    // Playwright runs this function inside the page, so it can use only the page's globals, not
    // this module's constants.
    const { top, left, right, height } = image.getBoundingClientRect();
    // Images outside the window don't hold up the picture, since a lazily loaded one may never
    // start. In a window 390 wide, an image with `left` 390 is passed over.
    return image.complete || height === 0 || top > innerHeight || left >= innerWidth || right <= 0;
  });

const sandbox = await startSandbox({ webFolder: join(root, 'dist') });
/**
 * Without BROWSER_PATH, Playwright starts the browser that it has installed itself.
 */
const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });
const context = await browser.newContext({
  viewport: SIZE,
  deviceScaleFactor: 2,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
  geolocation: { latitude: 26.6505, longitude: 106.6262 },
  permissions: ['geolocation'],
});
const { users } = sandbox.server;
const chat = sandbox.server.getState(Chat);
const user = users.findByPhone(USER)!;
const { uuid, phone } = user.profile;
// Runs in each page before the app's own scripts, so the app already finds the session in its
// storage when it starts. The values go in as an argument because the function can't reach
// variables of this process.
await context.addInitScript(
  (values) => Object.entries(values).forEach(([key, value]) => localStorage.setItem(key, value)),
  {
    '@app:agreement_accepted': 'true',
    '@security_alert_dont_show': 'true',
    '@life:token': users.createToken(user),
    '@life:userInfo': JSON.stringify({ phone, uuid }),
    '@life:im_uid': uuid,
    '@life:im_token': chat.clients.issueSignature(uuid),
  },
);

const pictures: string[] = [];
for (const { open, shows } of SCREENS) {
  const page = await context.newPage();
  await page.goto(sandbox.origin);
  // The start screen has to be there first: `open` clicks on something that it shows.
  await page.getByText('慢时光咖啡').first().waitFor();
  await open?.(page);
  await page.getByText(shows).last().waitFor();
  await page.waitForFunction(allLoaded);
  pictures.push((await page.screenshot({ animations: 'disabled' })).toString('base64'));
  await page.close();
}

const sheet = await context.newPage();
// The padding leaves 612 of the 660 for the height, so each screen becomes about 283 wide. Four of
// them with three gaps of 20 take about 1191 of the 1192 available: another size or number of
// screens needs a new width.
await sheet.setViewportSize({ width: 1240, height: 660 });
await sheet.setContent(
  `<body style="margin:0;height:100vh;box-sizing:border-box;padding:24px;display:flex;gap:20px;justify-content:center;background:#ebe5df">${pictures
    .map((data) => `<img src="data:image/png;base64,${data}" style="height:100%;border-radius:20px">`)
    .join('')}`,
);
await sheet.screenshot({ path: join(root, 'docs/lumora.jpg'), type: 'jpeg', quality: 82 });
await browser.close();
await sandbox.close();
