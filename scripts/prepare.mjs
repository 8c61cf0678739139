// Functions that every command needs first. This file uses only Node.js itself, because a fresh checkout has no
// packages yet.
import { execFileSync } from 'node:child_process';
import { copyFileSync, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

import { speedUpStart } from './speedUpStart.mjs';

export const root = fileURLToPath(new URL('..', import.meta.url));

export function exitWithMessage(sentence) {
  console.error(`\n${sentence}\n`);
  process.exit(1);
}

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12)) {
  exitWithMessage(`Lumora needs Node.js 20.19, 22.12 or newer; this is ${process.versions.node}.`);
}

// Ignore a `NODE_ENV` from the shell, which belongs to other projects. Each tool chooses its own mode (production, test
// or development).
delete process.env.NODE_ENV;
// Turn off Expo's usage statistics: Expo stores them in the home folder, and fails if it can't write there.
process.env.EXPO_NO_TELEMETRY = '1';

/** Windows can start `npm` and the packages' programs only through a shell. */
const shell = process.platform === 'win32';

/**
 * Returns the arguments for `execFile`. On Windows they become a single line for the shell, with quotes around
 * arguments that need them.
 */
export function commandLine(command, args, options) {
  if (!shell) return [command, args, options];
  const words = [command, ...args].map((word) => (/[^\w.:=/\\-]/.test(word) ? `"${word}"` : word));
  return [words.join(' '), [], { ...options, shell }];
}

/**
 * Runs a command and shows its output. With `stdio: 'pipe'`, the output is only kept for the error that the command may
 * throw.
 */
export const run = (command, args, env = {}, stdio = 'inherit') =>
  execFileSync(...commandLine(command, args, { cwd: root, stdio, env: { ...process.env, ...env } }));

/** Returns the path of a program from the project's packages. */
export const toolPath = (name) => join(root, 'node_modules/.bin', name);

export const runTool = (name, ...rest) => run(toolPath(name), ...rest);

/** Installs the packages if package-lock.json has changed since the last installation. */
export function installPackages() {
  const lock = join(root, 'package-lock.json');
  const installed = join(root, 'node_modules/.installed-lock.json');
  if (existsSync(installed) && readFileSync(installed, 'utf8') === readFileSync(lock, 'utf8')) return;
  console.log('Installing packages…');
  try {
    run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error']);
  } catch {
    exitWithMessage('The packages could not be installed: see above.');
  }
  copyFileSync(lock, installed);
}

/** Don't read .env: it names the servers for phones, and the browser version uses the local server. */
export const WITHOUT_DOTENV = { EXPO_NO_DOTENV: '1' };

/**
 * The arguments of `build` for the browser version. Without live bindings, exports take 5 % less code. They only matter
 * for exports that change later, which ours never do.
 */
export const BROWSER_BUILD = [['--platform', 'web'], { EXPO_UNSTABLE_LIVE_BINDINGS: '0', ...WITHOUT_DOTENV }];

/** Builds the browser version, unless nothing has changed since the last build. */
export const buildBrowserVersion = () => build('browser version', 'dist', ...BROWSER_BUILD, speedUpStart);

/** Builds the app with the vendor's chat SDK, as in a release. Reuses the cache of the normal build. */
export function buildWithCloudChat(what, name, options, settings, finish) {
  const folder = 'tests/cloudChat';
  const config = { EXPO_OVERRIDE_METRO_CONFIG: `${folder}/metro.config.cjs` };
  build(`${what} for the cloud chat`, name, options, { ...settings, ...config }, finish, [folder]);
}

/**
 * Exports the app to the folder `name`, and then calls `finish`. Does nothing if no source has changed since the last
 * build.
 */
export function build(what, name, options, settings, finish, extraSources = []) {
  const folder = join(root, name);
  const built = join(folder, '.built');
  const sources = ['src', 'public', 'modules', 'scripts', 'app.json', 'package-lock.json', 'metro.config.cjs'];
  sources.push(...extraSources);
  if (!settings.EXPO_NO_DOTENV) sources.push('.env');
  const newest = Math.max(...sources.map((each) => lastModified(join(root, each))));
  if (existsSync(built) && Number(readFileSync(built, 'utf8')) === newest) return;
  console.log(`Building the ${what}…`);
  try {
    runTool('expo', ['export', ...options, '--output-dir', name], { CI: '1', ...settings }, 'pipe');
    finish(folder);
  } catch (failure) {
    const reason = [failure.stdout, failure.stderr].join('') || failure.stack;
    exitWithMessage(`${reason}\nThe ${what} could not be built: see above.`);
  }
  writeFileSync(built, String(newest));
}

function lastModified(path) {
  if (!existsSync(path)) return 0;
  const { mtimeMs } = statSync(path);
  if (!statSync(path).isDirectory()) return mtimeMs;
  return Math.max(mtimeMs, ...readdirSync(path).map((name) => lastModified(join(path, name))));
}
