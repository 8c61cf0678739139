// npm run cloud-chat: runs chat's unit tests and journeys again, with the chat that phones use in a release. A
// fake replaces the vendor's SDK.
import { findBrowser } from './browser.mjs';
import { BROWSER_BUILD, buildWithCloudChat, installPackages, runTool } from './prepare.mjs';
import { runInParallel } from './runInParallel.mjs';

const CLOUD = { CHAT: 'cloud' };
/** The unit tests that use the local server's chat. */
const UNITS = [
  'services/chat/(chat|startUp|voices)',
  'services/chat/store',
  'services/(customerService|people|unread)',
];
const JOURNEYS = ['e2e/chat.spec.ts', 'e2e/service.spec.ts'];

installPackages();
const browser = findBrowser();
try {
  const units = runInParallel('Units', 'jest', ['--silent', ...UNITS], CLOUD);
  buildWithCloudChat('browser version', 'build/cloudChat', ...BROWSER_BUILD, () => {});
  await units();
  runTool('playwright', ['test', ...JOURNEYS], { ...CLOUD, BROWSER_PATH: browser });
} catch {
  process.exit(1);
}
