// What any two screens share is one large script. Whoever opens a screen before that is there waits for less.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { readScript, SCRIPTS, writeScript } from './builtScripts.mjs';

/**
 * What Home leads to with one touch, and where the next one often goes, by the names of their files; beside them what they
 * open themselves at once. The chat also starts without a touch.
 */
const OPENED_FIRST = [
  ['startedService'],
  ['VideoDetail'],
  ['Talent'],
  ['MessageTab', 'startedService'],
  ['Profile'],
  ['ShopSimpleDetail'],
  ['ShopDetail'],
  ['ScanCode'],
  ['CitySelect'],
  ['ShopSearch'],
  ['TakeoutPage'],
  ['Login'],
];

/**
 * Writes each of these once more, as one script together with all that it needs of the shared code. What the bundler left
 * in the shared code, although it is opened by itself, gets such a script, too. Browsers ignore what they are told twice.
 *
 * A script that is there must be complete, since nobody asks for more once a module is known: each holds whatever its
 * modules need, and the shared code is never loaded in parts.
 *
 * Yields the table for the page (src/platform/page/sharedCode.web.ts). In `first`, the modules of the first script, it
 * names the new scripts as the bundler names its own.
 */
export function splitSharedCode(folder, sharedPath, first) {
  const { modules: shared } = readScript(folder, sharedPath);

  const withNeeds = (ids, own = new Map()) => {
    const taken = new Set();
    const take = (id) => {
      const module = own.get(id) ?? shared.get(id);
      if (taken.has(id) || (!module && first.has(id))) return [];
      if (!module) throw new Error(`Module ${id} is in no script that a screen could wait for.`);
      taken.add(id);
      return [...module.imports.filter((each) => !module.paths[each]).flatMap(take), module.code];
    };
    return ids.flatMap(take).join('\n');
  };

  /** The complete script by the path that the bundler's own code asks for. */
  const complete = {};
  const files = readdirSync(join(folder, SCRIPTS));
  const pathOf = (name) => {
    const file = files.find((each) => new RegExp(`^${name}-[0-9a-f]+\\.js$`).test(each));
    if (!file) console.warn(`Whoever opens ${name} first waits for all shared code: no script has that name.`);
    return file && `${SCRIPTS}/${file}`;
  };
  for (const names of OPENED_FIRST) {
    const paths = names.map(pathOf);
    if (paths.includes(undefined)) continue;
    const modules = new Map(paths.flatMap((path) => [...readScript(folder, path).modules]));
    complete[paths[0]] = writeScript(folder, `${names[0]}-complete`, withNeeds([...modules.keys()], modules));
  }

  const opened = new Map();
  for (const module of first.values()) {
    // The first script holds all that it needs at once, so this comes when it is opened.
    const later = module.imports.filter((id) => shared.has(id));
    if (later.length === 0) continue;
    for (const id of later) {
      if (!opened.has(id)) opened.set(id, writeScript(folder, 'opened', withNeeds([id])));
      complete[opened.get(id)] = opened.get(id);
    }
    const paths = { ...module.paths, ...Object.fromEntries(later.map((id) => [id, opened.get(id)])) };
    const end = `${module.written});`;
    module.code = `${module.code.slice(0, -end.length)}${JSON.stringify({ ...module.imports, paths })});`;
  }
  return complete;
}
