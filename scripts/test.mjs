// npm test: checks types and lint, then runs the unit tests and the journeys. The fastest checks come first.
import { findBrowser } from './browser.mjs';
import { buildBrowserVersion, installPackages, runTool } from './prepare.mjs';
import { runInParallel } from './runInParallel.mjs';

const step = (name, work) => {
  const start = Date.now();
  console.log(`\n— ${name}`);
  work();
  console.log(`  ${((Date.now() - start) / 1000).toFixed(1)} s`);
};

installPackages();
const browser = findBrowser();
try {
  step('Types', () => runTool('tsc', ['--noEmit']));
  step('Lint', () => runTool('oxlint', ['--deny-warnings']));
  const checks = [
    runInParallel('Format', 'prettier', ['--check', '--log-level=warn', '.']),
    runInParallel('Units', 'jest', ['--silent']),
  ];
  step('Browser version', buildBrowserVersion);
  for (const ended of checks) await ended();
  step('Journeys', () => runTool('playwright', ['test'], { BROWSER_PATH: browser }));
} catch {
  process.exit(1);
}
