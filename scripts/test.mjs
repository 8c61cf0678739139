// npm test: types, lint, units and browser journeys, in the order of how soon they tell.
import { beside } from './beside.mjs';
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, tool } from './prepare.mjs';

const step = (name, work) => {
  const start = Date.now();
  console.log(`\n— ${name}`);
  work();
  console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`);
};

installPackages();
const browser = findBrowser();
try {
  step('Types', () => tool('tsc', ['--noEmit']));
  step('Lint', () => tool('oxlint', ['--deny-warnings']));
  const checks = [
    beside('Format', 'prettier', ['--check', '--log-level=warn', '.']),
    beside('Units', 'jest', ['--silent']),
  ];
  step('Browser version', buildBrowserVersion);
  for (const ended of checks) await ended();
  step('Journeys', () => tool('playwright', ['test'], { BROWSER_PATH: browser }));
} catch {
  process.exit(1);
}
