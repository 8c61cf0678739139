// What every command needs before it can run. Plain Node.js: nothing is installed yet on a fresh checkout.
import { execFileSync } from 'node:child_process';
import { copyFileSync, existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export const root = join(import.meta.dirname, '..');

export function stop(sentence) {
  console.error(`\n${sentence}\n`);
  process.exit(1);
}

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  stop(`Lumora needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
}

export const run = (command, args, env = {}) =>
  execFileSync(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } });

/** Runs a tool of the project's own packages. */
export const tool = (name, args, env) => run(join(root, 'node_modules/.bin', name), args, env);

/** Installs the packages when the lock file is another than the one that was installed last. */
export function installPackages() {
  const lock = join(root, 'package-lock.json');
  const installed = join(root, 'node_modules/.installed-lock.json');
  if (existsSync(installed) && readFileSync(installed, 'utf8') === readFileSync(lock, 'utf8')) return;
  console.log('Installing packages…');
  run('npm', ['ci', '--no-audit', '--no-fund']);
  copyFileSync(lock, installed);
}

/** Builds the browser version unless nothing has changed since the last time. */
export function buildBrowserVersion() {
  const built = join(root, 'dist/.built');
  const sources = ['src', 'assets', 'public', 'modules', 'app.json', 'package-lock.json', 'metro.config.cjs', '.env'];
  const newest = Math.max(...sources.map((each) => lastChange(join(root, each))));
  if (existsSync(built) && Number(readFileSync(built, 'utf8')) === newest) return;
  console.log('Building the browser version…');
  tool('expo', ['export', '--platform', 'web', '--output-dir', 'dist'], { CI: '1' });
  leaveSharedCodeForLater(join(root, 'dist/index.html'));
  writeFileSync(built, String(newest));
}

/** The bundler has the page load what any two screens share; src/app/sharedCode.web.ts loads it when it is needed. */
function leaveSharedCodeForLater(page) {
  const html = readFileSync(page, 'utf8');
  const later = html.replace(/<script src="([^"]*__common-[^"]*)" defer><\/script>/, '<meta name="shared-code" content="$1">');
  writeFileSync(page, later);
}

function lastChange(path) {
  if (!existsSync(path)) return 0;
  const { mtimeMs } = statSync(path);
  if (!statSync(path).isDirectory()) return mtimeMs;
  return Math.max(mtimeMs, ...readdirSync(path).map((name) => lastChange(join(path, name))));
}
