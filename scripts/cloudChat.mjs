// npm run cloud-chat: chat's units and journeys once more, as phones chat in a release. A fake stands in for the service's SDK.
import { beside } from './beside.mjs';
import { findBrowser } from './browser.mjs';
import { buildInCloud, FOR_BROWSERS, installPackages, tool } from './prepare.mjs';

const CLOUD = { CHAT: 'cloud' };
/** Those that talk to the local platform's chat. */
const UNITS = [
  'services/chat/(chat|startUp|voices)',
  'services/chat/store',
  'services/(customerService|people|unread)',
];
const JOURNEYS = ['e2e/chat.spec.ts', 'e2e/service.spec.ts'];

installPackages();
const browser = findBrowser();
try {
  const units = beside('Units', 'jest', ['--silent', ...UNITS], CLOUD);
  buildInCloud('browser version', 'build/cloudChat', ...FOR_BROWSERS, () => {});
  await units();
  tool('playwright', ['test', ...JOURNEYS], { ...CLOUD, BROWSER_PATH: browser });
} catch {
  process.exit(1);
}
