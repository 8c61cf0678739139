// npm test: types, lint, units and browser journeys, in the order of how soon they tell.
import { execFile } from 'node:child_process';

import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, commandLine, installPackages, pathOf, root, tool } from './prepare.mjs';

const step = (name, work) => {
  const start = Date.now();
  console.log(`\n— ${name}`);
  work();
  console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`);
};

/** Jest waits half a second for its workers, and a busy machine may take longer to free their memory. */
const NO_FAULT = /^A worker process has failed to exit gracefully.*\n/m;

/** Runs beside what follows; what it says is shown when somebody waits for its end. */
const beside = (name, tool, ...args) => {
  const ended = new Promise((resolve) => {
    execFile(...commandLine(pathOf(tool), args, { cwd: root, maxBuffer: Infinity }), (failure, out, errors) =>
      resolve({ failure, words: out + errors }),
    );
  });
  return async () => {
    const { failure, words } = await ended;
    console.log(`\n— ${name}\n${words.replace(NO_FAULT, '')}`);
    if (failure) throw failure;
  };
};

installPackages();
const browser = findBrowser();
try {
  step('Types', () => tool('tsc', ['--noEmit']));
  step('Lint', () => tool('oxlint', ['--deny-warnings']));
  const checks = [
    beside('Format', 'prettier', '--check', '--log-level=warn', '.'),
    beside('Units', 'jest', '--silent'),
  ];
  step('Browser version', buildBrowserVersion);
  for (const ended of checks) await ended();
  step('Journeys', () => tool('playwright', ['test'], { BROWSER_PATH: browser }));
} catch {
  process.exit(1);
}
