import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';

import { run, stop, tool } from './prepare.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Where Chrome lies on a Mac, or else Edge, and below which folders on Windows. */
const ON_MAC = ['Google Chrome', 'Microsoft Edge'].flatMap((name) =>
  ['/Applications', `${process.env.HOME}/Applications`].map((folder) =>
    join(folder, `${name}.app/Contents/MacOS/${name}`),
  ),
);
const ON_WINDOWS = ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].flatMap((file) =>
  ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA'].map((name) => join(process.env[name] ?? '', file)),
);

/** The browser for the journeys: the one on this machine, else the package manager's, else Playwright's own. */
export function findBrowser() {
  const found = process.env.BROWSER_PATH ?? installed();
  if (found) return found;
  console.log('Installing Chromium…');
  if (process.platform === 'linux') {
    try {
      run('apt-get', ['update', '-qq']);
      run('apt-get', ['install', '-y', '-qq', 'chromium', 'chromium-headless-shell', 'fonts-noto-cjk']);
    } catch {
      // There are other package managers.
    }
  }
  return installed() ?? playwrights();
}

function installed() {
  if (process.platform === 'darwin') return ON_MAC.find(existsSync);
  if (process.platform === 'win32') return ON_WINDOWS.find(existsSync);
  for (const name of NAMES) {
    try {
      return execFileSync('which', [name], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
    } catch {
      // Not this one.
    }
  }
  return undefined;
}

function playwrights() {
  try {
    tool('playwright', ['install', 'chromium']);
    return createRequire(import.meta.url)('@playwright/test').chromium.executablePath();
  } catch {
    return stop('The journeys need Chromium or Chrome: install one, or name it in BROWSER_PATH.');
  }
}
