// Measures the home screen on a slow phone and network, and compares it with a minimal app that uses the same libraries
// (see bare/).
import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { chromium, type Browser, type Page } from '@playwright/test';

import { createStoredSession } from '../../e2e/fixtures';
import { startSandbox, type Sandbox } from '../../sandbox/startSandbox';

const RUNS = 5;

/** Imitate a slow phone: a processor four times slower than this one, 150 ms latency and 1.6 Mbit/s. */
const SLOWDOWN = 4;
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 };

/** How long the user looks at the first shops before the first visit ends. */
const STAY_MS = 1000;

/**
 * How soon the first shops should appear, in milliseconds after the first request: on the first visit, and on the
 * second.
 */
const AIMS = { first: 2500, second: 1200 };

const root = join(import.meta.dirname, '../..');
const BUILD = join(root, 'dist');
const BARE_BUILD = join(root, 'build/bench/bare');

const SHOP = '慢时光咖啡';

interface FirstTouch {
  label: string;
  /** The button or tab that is tapped, and a text on the screen that it opens. */
  press: { role: 'button' | 'tab'; name: string };
  opens: string;
  /** How long the home screen is visible before the tap. */
  lookMs: number;
  signedInAs?: string;
  aim: number;
}

const openShop = { press: { role: 'button', name: SHOP }, opens: '店铺信息' } as const;
const TOUCHES: FirstTouch[] = [
  { label: 'a shop, tapped at once', ...openShop, lookMs: 0, aim: 700 },
  { label: 'a shop, tapped 3 s later', ...openShop, lookMs: 3000, aim: 400 },
  { label: 'a shop at once, signed in', ...openShop, lookMs: 0, signedInAs: '13800000001', aim: 700 },
  {
    label: 'the messages at once, signed in',
    press: { role: 'tab', name: '消息' },
    opens: '许佳宁',
    lookMs: 0,
    signedInAs: '13800000001',
    aim: 700,
  },
];

interface Visit {
  /** Milliseconds from the first request until the first text and the first shops appear. */
  text: number;
  shops: number;
  /** Milliseconds that the processor spent on scripts until the first shops appeared. */
  script: number;
  kilobytes: number;
}

async function slowDown(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await session.send('Performance.enable');
  let bytes = 0;
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  return {
    kilobytes: () => bytes / 1024,
    scriptMs: async () => {
      const { metrics } = await session.send('Performance.getMetrics');
      return (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? 0) * 1000;
    },
  };
}

/** Texts to wait for. Each has a name for the moment at which it appears, such as `shops`. */
type Words = Record<string, string>;

/**
 * Runs in the page, and logs to the console when each text appears. Polling from outside would keep the slow processor
 * busy, and distort the measurement.
 */
function logMoments(words: Words): void {
  const names = new Set(Object.keys(words));
  new MutationObserver(() => {
    const shown = document.getElementById('root')?.textContent ?? '';
    for (const name of names) {
      if (!shown.includes(words[name]!)) continue;
      names.delete(name);
      requestAnimationFrame(() => {
        document.body.getBoundingClientRect();
        console.info(`${name} ${performance.now()}`);
      });
    }
  }).observe(document, { childList: true, subtree: true, characterData: true });
}

async function waitForMoment(page: Page, name: string): Promise<number> {
  const message = await page.waitForEvent('console', (each) => each.text().startsWith(`${name} `));
  return Number(message.text().split(' ')[1]);
}

async function measureVisit(page: Page, address: string): Promise<Visit> {
  const line = await slowDown(page);
  const moments = Promise.all([waitForMoment(page, 'text'), waitForMoment(page, 'shops')]);
  await page.goto(address, { waitUntil: 'commit' });
  const [text, shops] = await moments;
  return { text, shops, script: await line.scriptMs(), kilobytes: line.kilobytes() };
}

async function createPhoneContext(browser: Browser, words: Words) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    geolocation: { latitude: 26.6505, longitude: 106.6262 },
    permissions: ['geolocation'],
  });
  await context.addInitScript(() => localStorage.setItem('@app:agreement_accepted', 'true'));
  await context.addInitScript(logMoments, words);
  return context;
}

/** Returns the milliseconds from the first tap on the home screen until the opened screen shows its text. */
async function measureFirstTap(browser: Browser, sandbox: Sandbox, touch: FirstTouch): Promise<number> {
  const context = await createPhoneContext(browser, { shops: SHOP, opened: touch.opens });
  await context.addInitScript(
    (values) => Object.assign(localStorage, values),
    touch.signedInAs ? createStoredSession(sandbox, touch.signedInAs) : {},
  );
  await context.addInitScript(() =>
    addEventListener('pointerdown', () => console.info(`press ${performance.now()}`), { capture: true, once: true }),
  );
  const page = await context.newPage();
  await slowDown(page);
  const home = waitForMoment(page, 'shops');
  const moments = Promise.all([waitForMoment(page, 'press'), waitForMoment(page, 'opened')]);
  await page.goto(sandbox.origin, { waitUntil: 'commit' });
  await home;
  await page.waitForTimeout(touch.lookMs);
  await page.getByRole(touch.press.role, { name: touch.press.name }).click();
  const [press, opened] = await moments;
  await context.close();
  return opened - press;
}

async function measureTwoVisits(browser: Browser, address: string, words: Words) {
  const context = await createPhoneContext(browser, words);
  const first = await context.newPage();
  const result = { first: await measureVisit(first, address), second: undefined as unknown as Visit };
  await first.waitForTimeout(STAY_MS);
  await first.close();
  result.second = await measureVisit(await context.newPage(), address);
  await context.close();
  return result;
}

const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

/** Compresses what every visitor loads as well as a real server does. The local server has less time for this. */
function compressFirstFiles(folder: string): void {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const [, script] = /<script src="([^"]+)"/.exec(page)!;
  for (const name of ['index.html', script!]) {
    const file = join(folder, name);
    writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file)));
  }
}

async function measure(): Promise<void> {
  const expo = join(root, 'node_modules/expo/bin/cli');
  execFileSync(process.execPath, [expo, 'export', '--platform', 'web', '--output-dir', BARE_BUILD], {
    cwd: join(import.meta.dirname, 'bare'),
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  compressFirstFiles(BUILD);
  const lumora = await startSandbox({ webFolder: BUILD });
  const bare = await startSandbox({ webFolder: BARE_BUILD });
  const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });

  // Measure both apps in turns, so that other load on this machine affects them equally.
  const ours: Awaited<ReturnType<typeof measureTwoVisits>>[] = [];
  const theirs: typeof ours = [];
  for (let turn = 0; turn < RUNS; turn += 1) {
    ours.push(await measureTwoVisits(browser, lumora.origin, { text: '首页', shops: SHOP }));
    theirs.push(await measureTwoVisits(browser, bare.origin, { text: '首页', shops: '首页' }));
  }
  const touchTimes = TOUCHES.map(() => [] as number[]);
  for (let turn = 0; turn < RUNS; turn += 1) {
    for (const [index, touch] of TOUCHES.entries())
      touchTimes[index]!.push(await measureFirstTap(browser, lumora, touch));
  }
  await browser.close();
  await Promise.all([lumora.close(), bare.close()]);

  for (const which of ['first', 'second'] as const) {
    const show = (visits: typeof ours, field: keyof Visit) =>
      Math.round(median(visits.map((each) => each[which][field])));
    console.log(`\nHome on a slow phone and network, ${which} visit, median of ${RUNS}`);
    console.log(`${'Lumora'.padStart(54)}${'empty app'.padStart(16)}`);
    const line = (label: string, field: keyof Visit, unit: string, aim = '') =>
      console.log(
        `  ${label.padEnd(38)}${`${show(ours, field)} ${unit}`.padStart(14)}${`${show(theirs, field)} ${unit}`.padStart(16)}  ${aim}`,
      );
    line('first text', 'text', 'ms');
    line('first shops', 'shops', 'ms', `aim: ${AIMS[which]} ms`);
    line('script', 'script', 'ms');
    line('loaded', 'kilobytes', 'KB');
  }

  console.log(`\nThe first screen opened from Home, from the tap until it is visible, median of ${RUNS}`);
  for (const [index, { label, aim }] of TOUCHES.entries())
    console.log(
      `  ${label.padEnd(38)}${`${Math.round(median(touchTimes[index]!))} ms`.padStart(14)}${''.padStart(16)}  aim: ${aim} ms`,
    );
}

void measure();
