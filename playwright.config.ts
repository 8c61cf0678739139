import { existsSync } from 'node:fs';
import { defineConfig } from '@playwright/test';

export const BROWSER = process.env.BROWSER_PATH ?? '/usr/bin/chromium';
/**
 * Chromium without a user interface, if the package manager has installed it. The journeys run 25 % faster in it, but
 * it has no camera.
 */
const LIGHT_BROWSER = `${BROWSER}-headless-shell`;

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: '75%',
  // Long enough for a busy machine: only a journey that hangs reaches these timeouts.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  // A busy machine can make a journey fail, but a fault of the app fails each time. The report lists the journeys that
  // needed a retry.
  retries: 2,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // 贵阳, where the local server has most of its shops. Without a position, the app would first ask for a city.
    geolocation: { latitude: 26.6505, longitude: 106.6262 },
    permissions: ['geolocation'],
    launchOptions: {
      executablePath: existsSync(LIGHT_BROWSER) ? LIGHT_BROWSER : BROWSER,
      // `--disable-gpu`: there is no graphics card here, and trying to use one only costs time.
      args: [
        '--disable-gpu',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-quic',
        '--no-first-run',
      ],
    },
  },
});
