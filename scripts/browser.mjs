import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';

import { exitWithMessage, run, runTool } from './prepare.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Where Chrome or Edge is installed on a Mac, and on Windows. */
const MAC_PATHS = ['Google Chrome', 'Microsoft Edge'].flatMap((name) =>
  ['/Applications', `${process.env.HOME}/Applications`].map((folder) =>
    join(folder, `${name}.app/Contents/MacOS/${name}`),
  ),
);
const WINDOWS_PATHS = ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].flatMap(
  (file) => ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA'].map((name) => join(process.env[name] ?? '', file)),
);

/**
 * Returns the path of a browser for the journeys: one that is installed, else one from the package manager, else
 * the one that Playwright downloads.
 */
export function findBrowser() {
  const found = process.env.BROWSER_PATH ?? findInstalledBrowser();
  if (found) return found;
  console.log('Installing Chromium…');
  if (process.platform === 'linux') {
    try {
      run('apt-get', ['update', '-qq']);
      run('apt-get', ['install', '-y', '-qq', 'chromium', 'chromium-headless-shell', 'fonts-noto-cjk']);
    } catch {
      // This Linux has another package manager: go on with Playwright's own browser.
    }
  }
  return findInstalledBrowser() ?? installPlaywrightBrowser();
}

function findInstalledBrowser() {
  if (process.platform === 'darwin') return MAC_PATHS.find(existsSync);
  if (process.platform === 'win32') return WINDOWS_PATHS.find(existsSync);
  for (const name of NAMES) {
    try {
      return execFileSync('which', [name], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
    } catch {
      // No browser of this name is installed: try the next one.
    }
  }
  return undefined;
}

function installPlaywrightBrowser() {
  try {
    runTool('playwright', ['install', 'chromium']);
    return createRequire(import.meta.url)('@playwright/test').chromium.executablePath();
  } catch {
    return exitWithMessage(
      'The browser tests need Chromium or Chrome: install one of them, or set BROWSER_PATH to its path.',
    );
  }
}
