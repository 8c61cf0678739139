// npm run bench: runs each program in scripts/bench/, which prints its measurements.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, root, runTool } from './prepare.mjs';

installPackages();
const browser = findBrowser();
buildBrowserVersion();
for (const file of readdirSync(join(root, 'scripts/bench')).filter((name) => name.endsWith('.ts'))) {
  runTool('tsx', [`scripts/bench/${file}`], { BROWSER_PATH: browser });
}
