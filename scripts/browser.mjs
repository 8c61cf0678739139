import { execFileSync } from 'node:child_process';

import { run, stop } from './prepare.mjs';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser for the journeys: the one on this machine, else the package manager's. */
export function findBrowser() {
  const found = process.env.BROWSER_PATH ?? onPath();
  if (found) return found;
  console.log('Installing Chromium…');
  try {
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium', 'chromium-headless-shell', 'fonts-noto-cjk']);
  } catch {
    // Told below.
  }
  return onPath() ?? stop('The journeys need Chromium or Chrome: install one, or name it in BROWSER_PATH.');
}

function onPath() {
  for (const name of NAMES) {
    try {
      return execFileSync('which', [name], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
    } catch {
      // Not this one.
    }
  }
  return undefined;
}
