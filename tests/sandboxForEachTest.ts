import { startSandbox, type Sandbox } from '../sandbox/startSandbox';
import { storage } from '../src/platform/storage';
import { sandboxPort } from './addresses';

/** A fresh local platform and an empty phone for each test of the file. */
export function sandboxForEachTest(): { readonly platform: Sandbox['platform'] } {
  let sandbox: Sandbox;
  beforeEach(async () => {
    await storage.clear();
    sandbox = await startSandbox({ port: sandboxPort });
  });
  afterEach(() => sandbox.close());
  return {
    get platform() {
      return sandbox.platform;
    },
  };
}
