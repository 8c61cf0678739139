// What every command needs before it can run. Plain Node.js: nothing is installed yet on a fresh checkout.
import { execFileSync } from 'node:child_process';
import { copyFileSync, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliCompressSync } from 'node:zlib';

import { splitFirstScript } from './splitFirstScript.mjs';

export const root = fileURLToPath(new URL('..', import.meta.url));

export function stop(sentence) {
  console.error(`\n${sentence}\n`);
  process.exit(1);
}

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12)) {
  stop(`Lumora needs Node.js 20.19, 22.12 or newer; this is ${process.versions.node}.`);
}

// Each tool knows best whether it builds, tests or develops. What stands in the shell is meant for other projects.
delete process.env.NODE_ENV;
// What Expo would tell its makers, it first notes in the home folder, and fails where that can't be written.
process.env.EXPO_NO_TELEMETRY = '1';

/** Windows starts `npm` and the packages' tools by its shell only. */
const shell = process.platform === 'win32';

/** What `execFile` and its like take. A shell gets one line, where quotes hold together whatever has a space. */
export function commandLine(command, args, options) {
  if (!shell) return [command, args, options];
  const words = [command, ...args].map((word) => (/[^\w.:=/\\-]/.test(word) ? `"${word}"` : word));
  return [words.join(' '), [], { ...options, shell }];
}

/** What a command says is shown, or with `pipe` kept for the error that it may end in. */
export const run = (command, args, env = {}, stdio = 'inherit') =>
  execFileSync(...commandLine(command, args, { cwd: root, stdio, env: { ...process.env, ...env } }));

/** Where a tool of the project's own packages lies. */
export const pathOf = (name) => join(root, 'node_modules/.bin', name);

/** Runs such a tool. */
export const tool = (name, ...rest) => run(pathOf(name), ...rest);

/** Installs the packages when the lock file is another than the one that was installed last. */
export function installPackages() {
  const lock = join(root, 'package-lock.json');
  const installed = join(root, 'node_modules/.installed-lock.json');
  if (existsSync(installed) && readFileSync(installed, 'utf8') === readFileSync(lock, 'utf8')) return;
  console.log('Installing packages…');
  try {
    run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error']);
  } catch {
    stop('The packages could not be installed: see above.');
  }
  copyFileSync(lock, installed);
}

/**
 * Leaves out of the browser version what nothing uses, and the functions by which each module would tell what its exports
 * have become since: none of them changes. Without these settings it is larger, and works just as well.
 */
const SMALLER = {
  EXPO_UNSTABLE_TREE_SHAKING: '1',
  EXPO_UNSTABLE_METRO_OPTIMIZE_GRAPH: '1',
  EXPO_UNSTABLE_LIVE_BINDINGS: '0',
};

/** The platform that phones are to talk to stands in .env. The browser version has the local one behind it. */
export const LOCAL_PLATFORM = { EXPO_NO_DOTENV: '1' };

/** What `build` and its like take for browsers. */
export const FOR_BROWSERS = [['--platform', 'web'], { ...SMALLER, ...LOCAL_PLATFORM }];

/** Builds the browser version unless nothing has changed since the last time. */
export const buildBrowserVersion = () =>
  build('browser version', 'dist', ...FOR_BROWSERS, (folder) => {
    for (const file of hastenFirstPicture(folder)) writeFileSync(`${file}.br`, brotliCompressSync(readFileSync(file)));
  });

/** For tests in which the app chats as in a release. It shares what was prepared for the same build without that. */
export function buildInCloud(what, name, options, settings, finish) {
  const instead = 'tests/cloudChat';
  const config = { EXPO_OVERRIDE_METRO_CONFIG: `${instead}/metro.config.cjs` };
  build(`${what} for the cloud chat`, name, options, { ...settings, ...config }, finish, [instead]);
}

/** Exports the app to this folder, unless that has been done since the last change, and hands it to `finish`. */
export function build(what, name, options, settings, finish, ownSources = []) {
  const folder = join(root, name);
  const built = join(folder, '.built');
  const sources = ['src', 'public', 'modules', 'scripts', 'app.json', 'package-lock.json', 'metro.config.cjs'];
  sources.push(...ownSources);
  if (!settings.EXPO_NO_DOTENV) sources.push('.env');
  const newest = Math.max(...sources.map((each) => lastChange(join(root, each))));
  if (existsSync(built) && Number(readFileSync(built, 'utf8')) === newest) return;
  console.log(`Building the ${what}…`);
  try {
    tool('expo', ['export', ...options, '--output-dir', name], { CI: '1', ...settings }, 'pipe');
  } catch (failure) {
    stop(`${failure.stdout ?? ''}${failure.stderr ?? ''}\nThe ${what} could not be built: see above.`);
  }
  finish(folder);
  writeFileSync(built, String(newest));
}

/**
 * Has the page load first what it shows first, and yields the files that nearly every visitor loads. This reads what the bundler
 * writes for itself only: when that looks other than expected, the page stays as it is, and works just as well.
 */
export function hastenFirstPicture(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  try {
    return splitFirstScript(folder);
  } catch (failure) {
    console.warn(
      `The first picture will take longer to come, since the page stays as the bundler made it: ${failure.message}`,
    );
    writeFileSync(page, html);
    return [page, ...[...html.matchAll(/<script src="([^"]+)"/g)].map(([, path]) => join(folder, path))];
  }
}

function lastChange(path) {
  if (!existsSync(path)) return 0;
  const { mtimeMs } = statSync(path);
  if (!statSync(path).isDirectory()) return mtimeMs;
  return Math.max(mtimeMs, ...readdirSync(path).map((name) => lastChange(join(path, name))));
}
