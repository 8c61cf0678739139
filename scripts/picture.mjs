// npm run picture: takes the README's picture from the app as it is now.
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, tool } from './prepare.mjs';

installPackages();
const browser = findBrowser();
buildBrowserVersion();
tool('tsx', ['scripts/picture.ts'], { BROWSER_PATH: browser });
