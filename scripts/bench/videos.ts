// Measures how many requests precede the first short video, and how soon the next video plays after a swipe on a slow
// network.
import { chromium, type Page } from '@playwright/test';

import { createStoredSession } from '../../e2e/fixtures';
import { startSandbox } from '../../sandbox/startSandbox';
import { PostedVideos } from '../../sandbox/videos/PostedVideos';

const SWIPES = 20;
const AIM_MS = 300;

/** Imitate a slow network: 150 ms latency and 1.6 Mbit/s. */
const SLOW_NETWORK = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 };

/**
 * Both fields hold performance.now() of the page, so they share one clock; 0 means that the event
 * hasn't happened since the last touch began.
 */
interface Watch {
  lifted: number;
  moved: number;
}

const getTimes = (page: Page) => page.evaluate(() => (window as unknown as { watch: Watch }).watch);

/**
 * Returns at once if `moved` is still set from an earlier video, so after a swipe it relies on
 * `touchstart` having reset it. Rejects after 30 seconds without playback.
 */
const waitUntilPlaying = (page: Page) =>
  page.waitForFunction(() => (window as unknown as { watch: Watch }).watch.moved > 0, undefined, { timeout: 30_000 });

async function measure(): Promise<void> {
  const sandbox = await startSandbox({ webFolder: 'dist' });
  const browser = await chromium.launch({ executablePath: process.env.BROWSER_PATH });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
  // Init scripts run before the page's own scripts, so the app finds the session in localStorage
  // when it starts.
  await page.addInitScript((values) => Object.assign(localStorage, values), {
    '@app:agreement_accepted': 'true',
    ...createStoredSession(sandbox, '13800000001'),
  });
  await page.addInitScript(() => {
    const watch = { lifted: 0, moved: 0 };
    Object.assign(window, { watch });
    let started = false;
    document.addEventListener('touchstart', () => Object.assign(watch, { lifted: 0, moved: 0 }), true);
    document.addEventListener('touchend', () => (watch.lifted = performance.now()), true);
    // Wait for "play" before "playing": a video that loops fires only "playing".
    document.addEventListener('play', () => (started = true), true);
    // Media events don't bubble, so a listener on the document receives them only in the capture
    // phase.
    document.addEventListener(
      'playing',
      () => {
        if (started) watch.moved = performance.now();
        started = false;
      },
      true,
    );
  });
  for (const video of sandbox.server.getState(PostedVideos).all)
    video.videoUrl = video.videoUrl.replace('gone', 'cake');
  // Filters the request log anew at each call, so the count covers what has arrived by then.
  const details = () =>
    sandbox.server.requests.filter(
      ({ method, path }) => method === 'GET' && /^\/api\/public\/videos\/(feed|v\d)/.test(path),
    );

  await page.goto(sandbox.origin);
  await page.getByRole('tab', { name: '视频' }).click();
  await waitUntilPlaying(page);
  console.log(`\nShort videos`);
  console.log(`  ${'requests before the first video plays'.padEnd(38)}${details().length} (aim: 1)`);

  // The network slows down only from here on: the first video has loaded at full speed.
  const line = await page.context().newCDPSession(page);
  await line.send('Network.enable');
  await line.send('Network.emulateNetworkConditions', SLOW_NETWORK);
  const times: number[] = [];
  let most = 0;
  for (let swipe = 0; swipe < SWIPES; swipe += 1) {
    // The finger moves up from 700 to 150 in steps of 25: one touchStart, then 22 touchMove
    // events.
    for (let y = 700; y >= 150; y -= 25) {
      await line.send('Input.dispatchTouchEvent', {
        type: y === 700 ? 'touchStart' : 'touchMove',
        touchPoints: [{ x: 160, y }],
      });
    }
    await line.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await waitUntilPlaying(page);
    const { lifted, moved } = await getTimes(page);
    // The next video may start while the finger is still down: with `moved` at 1000 and `lifted`
    // at 1040, the wait counts as 0, not -40.
    times.push(Math.max(0, moved - lifted));
    // Keeps the highest count seen after any swipe. `src` is an empty string for a player without
    // a source, so such players don't count.
    most = Math.max(
      most,
      await page.evaluate(() => [...document.querySelectorAll('video')].filter(({ src }) => src).length),
    );
    // Watch each video for a moment, as a user does, so that the next one can load.
    await page.waitForTimeout(1500);
  }
  const inTime = times.filter((time) => time <= AIM_MS).length;
  // With 20 swipes this takes index 10, the upper of the two middle values.
  const median = times.toSorted((a, b) => a - b)[Math.floor(SWIPES / 2)]!;
  console.log(
    `  ${'from a swipe until the next one plays'.padEnd(38)}${Math.round(median)} ms, ${inTime} of ${SWIPES} within ${AIM_MS} ms`,
  );
  console.log(`  ${'players that keep a connection'.padEnd(38)}${most} (aim: at most 3)`);

  // A throughput of -1 turns the throttling off.
  await line.send('Network.emulateNetworkConditions', {
    ...SLOW_NETWORK,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: -1,
  });
  await browser.close();
  await sandbox.close();
}

void measure();
