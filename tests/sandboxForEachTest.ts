import { setImmediate as nextTurn } from 'node:timers/promises';

import type { ServerBehaviour } from '../sandbox/core/serverBehaviour';
import { startSandbox, type Sandbox } from '../sandbox/startSandbox';
import { storage } from '../src/platform/storage/storage';
import { logoutIM } from '../src/services/chat/startUp';
import { withTimeout } from '../src/services/exactlyOnce/withTimeout';
import { sandboxPort } from './addresses';

const CHAT_END_TIMEOUT_MS = 30_000;

/** Without this, the chat would reconnect by itself, to the server of the next test. */
async function endChat(): Promise<void> {
  await logoutIM();
  if (process.env.CHAT === 'cloud') await (await import('./cloudChat/sdk')).destroyAllInstances();
}

/** Starts a new local server and clears the phone's storage before each test of the file. */
export function sandboxForEachTest({ behaviour }: { behaviour?: Partial<ServerBehaviour> } = {}): {
  readonly server: Sandbox['server'];
} {
  let sandbox: Sandbox;
  beforeEach(async () => {
    await storage.clear();
    sandbox = await startSandbox({ port: sandboxPort, behaviour });
  });
  afterEach(async () => {
    // The next test needs the port, so close the server even if the chat can't be ended.
    await withTimeout(CHAT_END_TIMEOUT_MS, endChat(), 'The chat didn’t end after the test.').finally(sandbox.close);
    // Give `fetch` time to notice that its connections are closed. Otherwise, it would use them for the next server.
    for (let turns = 0; turns < 3; turns += 1) await nextTurn();
  });
  return {
    get server() {
      return sandbox.server;
    },
  };
}
