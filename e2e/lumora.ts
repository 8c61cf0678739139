import { test as base } from '@playwright/test';

import { startSandbox, type Sandbox } from '../sandbox/startSandbox';

/** Each journey gets a local platform of its own, fresh, with the app served by it. */
export const test = base.extend<{ sandbox: Sandbox }>({
  sandbox: async ({}, provide) => {
    const sandbox = await startSandbox({ webFolder: 'dist' });
    await provide(sandbox);
    await sandbox.close();
  },
  baseURL: async ({ sandbox }, provide) => provide(sandbox.origin),
});

export { expect } from '@playwright/test';
