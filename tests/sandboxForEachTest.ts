import { setImmediate as nextTurn } from 'node:timers/promises';

import type { Habits } from '../sandbox/core/habits';
import { startSandbox, type Sandbox } from '../sandbox/startSandbox';
import { storage } from '../src/platform/storage/storage';
import { logoutIM } from '../src/services/chat/startUp';
import { sandboxPort } from './addresses';

/** A fresh local platform and an empty phone for each test of the file. */
export function sandboxForEachTest({ habits }: { habits?: Partial<Habits> } = {}): {
  readonly platform: Sandbox['platform'];
} {
  let sandbox: Sandbox;
  beforeEach(async () => {
    await storage.clear();
    sandbox = await startSandbox({ port: sandboxPort, habits });
  });
  afterEach(async () => {
    // Chat would come back by itself, to the platform of the next test.
    await logoutIM();
    if (process.env.CHAT === 'cloud') await (await import('./cloudChat/sdk')).destroyAllInstances();
    await sandbox.close();
    // By the next turn the client has heard that its connections are gone, and takes none of them to the next platform.
    await nextTurn();
  });
  return {
    get platform() {
      return sandbox.platform;
    },
  };
}
