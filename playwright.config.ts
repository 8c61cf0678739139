import { existsSync } from 'node:fs';
import { defineConfig } from '@playwright/test';

export const BROWSER = process.env.BROWSER_PATH ?? '/usr/bin/chromium';
/** The same browser without its windows, where the package manager has it: a quarter quicker, but without a camera. */
const LIGHT_BROWSER = `${BROWSER}-headless-shell`;

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: '50%',
  // Only what hangs runs into them, not what a slow or busy machine holds up.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  // A journey that waits its turn on a busy machine is no fault of the app; one that fails again is. The report ends with
  // those that needed another try.
  retries: 2,
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // In 贵阳, where the local platform has most of its shops. Without a position the app asks for a city first.
    geolocation: { latitude: 26.6505, longitude: 106.6262 },
    permissions: ['geolocation'],
    launchOptions: {
      executablePath: existsSync(LIGHT_BROWSER) ? LIGHT_BROWSER : BROWSER,
      // Without a screen, drawing by way of a graphics card that isn't there only costs time.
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
