// Reads and writes the scripts that the bundler has built for browsers.
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Matches a module in a built script: its code, its number, and the numbers of the modules that it imports. */
const MODULE = /^__d\(.*,(\d+),(\[[\d,]*\]|\{"0":.*\})\);\s*$/s;
export const ENTRY = 0;

/** Folder of the scripts in the build, which is also their path in the page. */
export const SCRIPTS_PATH = '/_expo/static/js/web';

/**
 * Returns the modules of a built script by their number, and the numbers of the modules that the bundler runs before
 * the app's entry.
 */
export function readScript(folder, path) {
  const modules = new Map();
  const beforeEntry = [];
  for (const statement of readFileSync(join(folder, path), 'utf8').split(/^(?=__[dr]\()/m)) {
    const [, id, written] = MODULE.exec(statement) ?? [];
    const [, run] = /^__r\((\d+)\)/.exec(statement) ?? [];
    if (run && Number(run) !== ENTRY) beforeEntry.push(Number(run));
    if (id === undefined && statement.startsWith('__d('))
      throw new Error('A module in a built script has an unknown format.');
    if (id === undefined) continue;
    // `paths` names the modules that are loaded later, from scripts of their own.
    const { paths = {}, ...numbers } = JSON.parse(written);
    const code = statement.trim();
    modules.set(Number(id), { code, imports: Object.values(numbers), paths, written });
  }
  return { modules, beforeEntry };
}

/** Returns the page's tag for this script, and the path of the script. */
export function findScriptTag(html, name) {
  const found = new RegExp(`<script src="([^"]*/${name}[^"]*)" defer></script>`).exec(html);
  if (!found) throw new Error(`The page has no script whose name begins with ${name}.`);
  return found;
}

/** Writes a script under a name that depends on its content, because browsers cache scripts forever. */
export function writeScript(folder, name, code) {
  const path = `${SCRIPTS_PATH}/${name}-${createHash('md5').update(code).digest('hex')}.js`;
  writeFileSync(join(folder, path), code);
  return path;
}
