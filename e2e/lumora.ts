import { test as base } from '@playwright/test';

import { startSandbox, type Sandbox } from '../sandbox/startSandbox';

interface Fixtures {
  sandbox: Sandbox;
  /** What the app finds in its storage when it first opens: an agreement given earlier, a session. */
  stored: Record<string, string>;
}

/** The agreement was given in an earlier run. */
export const AGREED = { '@app:agreement_accepted': 'true' };

/** Each journey gets a local platform of its own, fresh, with the app served by it. */
export const test = base.extend<Fixtures>({
  stored: [{}, { option: true }],

  sandbox: async ({}, provide) => {
    const sandbox = await startSandbox({ webFolder: 'dist' });
    await provide(sandbox);
    await sandbox.close();
  },

  baseURL: async ({ sandbox }, provide) => provide(sandbox.origin),

  page: async ({ page, stored }, provide) => {
    await page.addInitScript((values) => {
      if (sessionStorage.getItem('filled')) return;
      sessionStorage.setItem('filled', 'yes');
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value);
    }, stored);
    await provide(page);
  },
});

export { expect } from '@playwright/test';
