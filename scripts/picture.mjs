// npm run picture: takes new screenshots of the app for the README.
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, runTool } from './prepare.mjs';

installPackages();
const browser = findBrowser();
buildBrowserVersion();
runTool('tsx', ['scripts/picture.ts'], { BROWSER_PATH: browser });
