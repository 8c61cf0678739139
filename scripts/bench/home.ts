// The Home tab in the browser, beside an app that holds nothing but the same toolkit (see bare/).
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium, type Browser } from '@playwright/test';

import { startSandbox } from '../../sandbox/startSandbox';

const RUNS = 15;

/** At most so many times what the toolkit alone costs. */
const AIM = 1.5;

const root = join(import.meta.dirname, '../..');
const BARE_BUILD = join(root, 'build/bench/bare');

interface Visit {
  /** From the first request until the tab is drawn. */
  ms: number;
  /** All scripts that were loaded until then. */
  brotli: number;
  gzip: number;
}

async function visit(browser: Browser, address: string): Promise<Visit> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript(() => localStorage.setItem('@app:agreement_accepted', 'true'));
  const scripts: Promise<[brotli: number, gzip: number]>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() !== 'script') return;
    const size = async () => [
      (await response.request().sizes()).responseBodySize,
      gzipSync(await response.body()).length,
    ];
    scripts.push(size() as Promise<[number, number]>);
  });
  await page.goto(address, { waitUntil: 'commit' });
  const drawn = await page.waitForFunction(() => {
    const there = document.querySelector('[role=tab]') && !document.querySelector('[role=progressbar]');
    return there && performance.now();
  });
  const sizes = await Promise.all(scripts);
  const sum = (index: 0 | 1) => sizes.reduce((total, size) => total + size[index], 0);
  const result = { ms: Number(await drawn.jsonValue()), brotli: sum(0), gzip: sum(1) };
  await page.context().close();
  return result;
}

const median = (visits: Visit[], field: keyof Visit) =>
  visits.map((each) => each[field]).toSorted((a, b) => a - b)[Math.floor(visits.length / 2)]!;

async function measure(): Promise<void> {
  execFileSync(join(root, 'node_modules/.bin/expo'), ['export', '--platform', 'web', '--output-dir', BARE_BUILD], {
    cwd: join(import.meta.dirname, 'bare'),
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  const lumora = await startSandbox({ webFolder: join(root, 'dist') });
  const bare = await startSandbox({ webFolder: BARE_BUILD });
  const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });

  // In turns, since whatever else this machine does then weighs on both alike. The first turn only warms up.
  const visits: Record<'lumora' | 'bare', Visit[]> = { lumora: [], bare: [] };
  for (let turn = 0; turn <= RUNS; turn += 1) {
    const pair = { lumora: await visit(browser, lumora.origin), bare: await visit(browser, bare.origin) };
    if (turn > 0) for (const app of ['lumora', 'bare'] as const) visits[app].push(pair[app]);
  }
  await browser.close();
  await Promise.all([lumora.close(), bare.close()]);

  console.log(`\nThe Home tab, median of ${RUNS} first visits       Lumora   toolkit alone   ratio (aim: ${AIM})`);
  const line = (label: string, field: keyof Visit, unit: string, scale = 1) => {
    const [ours, theirs] = [median(visits.lumora, field), median(visits.bare, field)];
    const show = (value: number) => `${Math.round(value / scale)} ${unit}`;
    console.log(
      `  ${label.padEnd(38)}${show(ours).padStart(12)}${show(theirs).padStart(16)}${(ours / theirs).toFixed(2).padStart(8)}`,
    );
  };
  line('until it is drawn', 'ms', 'ms');
  line('scripts, brotli', 'brotli', 'KiB', 1024);
  line('scripts, gzip', 'gzip', 'KiB', 1024);
}

void measure();
