// npm run bench: every measurement in scripts/bench/, each a program of its own that prints its lines.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, root, tool } from './prepare.mjs';

installPackages();
const browser = findBrowser();
buildBrowserVersion();
for (const file of readdirSync(join(root, 'scripts/bench')).filter((name) => name.endsWith('.ts'))) {
  tool('tsx', [`scripts/bench/${file}`], { BROWSER_PATH: browser });
}
