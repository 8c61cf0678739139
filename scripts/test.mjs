// npm test: types, lint, units and browser journeys, in the order of how soon they tell.
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, tool } from './prepare.mjs';

installPackages();
const browser = findBrowser();

const step = (name, work) => {
  const start = Date.now();
  console.log(`\n— ${name}`);
  work();
  console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`);
};

try {
  step('Types', () => tool('tsc', ['--noEmit']));
  step('Lint', () => tool('oxlint', ['--deny-warnings']));
  step('Format', () => tool('prettier', ['--check', '--log-level=warn', '.']));
  step('Units', () => tool('jest', ['--silent']));
  step('Browser version', buildBrowserVersion);
  step('Journeys', () => tool('playwright', ['test'], { BROWSER_PATH: browser }));
} catch {
  process.exit(1);
}
