// How the bundler writes the browser's scripts: read and written for those who cut them.
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** A module: its code, its number, and the numbers of those that it imports. */
const MODULE = /^__d\(.*,(\d+),(\[[\d,]*\]|\{"0":.*\})\);\s*$/s;
export const ENTRY = 0;

/** Where the scripts lie in the build, and in the page's addresses. */
export const SCRIPTS = '/_expo/static/js/web';

/** Yields the modules by their number, and what the bundler runs by itself. */
export function readScript(folder, path) {
  const modules = new Map();
  const beforeEntry = [];
  for (const statement of readFileSync(join(folder, path), 'utf8').split(/^(?=__[dr]\()/m)) {
    const [, id, written] = MODULE.exec(statement) ?? [];
    const [, run] = /^__r\((\d+)\)/.exec(statement) ?? [];
    if (run && Number(run) !== ENTRY) beforeEntry.push(Number(run));
    if (id === undefined && statement.startsWith('__d(')) throw new Error('A module looks other than expected.');
    if (id === undefined) continue;
    // What lies in a script of its own is also named there, with the path of that script.
    const { paths = {}, ...numbers } = JSON.parse(written);
    const code = statement.trim();
    modules.set(Number(id), { code, imports: Object.values(numbers), paths, written });
  }
  return { modules, beforeEntry };
}

/** The page's own tag for a script, and the script's path. */
export function scriptIn(html, name) {
  const found = new RegExp(`<script src="([^"]*/${name}[^"]*)" defer></script>`).exec(html);
  if (!found) throw new Error(`The page has no script ${name}….`);
  return found;
}

/** Browsers keep a script for good, so its name changes with what it says. */
export function writeScript(folder, name, code) {
  const path = `${SCRIPTS}/${name}-${createHash('md5').update(code).digest('hex')}.js`;
  writeFileSync(join(folder, path), code);
  return path;
}
