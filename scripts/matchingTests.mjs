// npm run units Draft, npm run journeys favorites: runs the unit tests or the journeys whose file name matches.
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, runTool } from './prepare.mjs';

const [kind, ...patterns] = process.argv.slice(2);
installPackages();
try {
  if (kind === 'units') runTool('jest', patterns);
  else {
    const browser = findBrowser();
    buildBrowserVersion();
    runTool('playwright', ['test', ...patterns], { BROWSER_PATH: browser });
  }
} catch {
  process.exit(1);
}
