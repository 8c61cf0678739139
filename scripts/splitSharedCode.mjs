// The bundler puts all code that two or more screens share into one large script. This file writes smaller scripts for
// the screens that users open first, so that they needn't wait for all of it.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { readScript, SCRIPTS_PATH, writeScript } from './builtScripts.mjs';

/**
 * Screens that users often open first from the home screen, by the names of their files. A second name in a row is code
 * that the screen loads at once. `startedService` is the chat, which also starts by itself.
 */
const LIKELY_NEXT_SCREENS = [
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
 * Writes one complete script for each of these screens: its own code and all shared code that it needs. Also writes
 * such a script for each shared module that is loaded on its own.
 *
 * Each script must be complete: once the app has a module, it loads no other script for what the module imports. If a
 * module arrives twice, the browser ignores the second copy.
 *
 * Returns a table for the page (see src/platform/page/sharedCode.web.ts). Also writes the paths of the new scripts into
 * `first`, the modules of the first script.
 */
export function splitSharedCode(folder, sharedPath, first) {
  const { modules: shared } = readScript(folder, sharedPath);

  const codeWithImports = (ids, own = new Map()) => {
    const added = new Set();
    const collect = (id) => {
      const module = own.get(id) ?? shared.get(id);
      if (added.has(id) || (!module && first.has(id))) return [];
      if (!module) throw new Error(`No script that a screen can wait for contains module ${id}.`);
      added.add(id);
      return [...module.imports.filter((each) => !module.paths[each]).flatMap(collect), module.code];
    };
    return ids.flatMap(collect).join('\n');
  };

  /** The path of each complete script, by the path that the bundler's code would load. */
  const complete = {};
  const files = readdirSync(join(folder, SCRIPTS_PATH));
  const pathOf = (name) => {
    const file = files.find((each) => new RegExp(`^${name}-[0-9a-f]+\\.js$`).test(each));
    if (!file)
      console.warn(`Found no script for ${name}: if a user opens this screen first, it has to load all shared code.`);
    return file && `${SCRIPTS_PATH}/${file}`;
  };
  for (const names of LIKELY_NEXT_SCREENS) {
    const paths = names.map(pathOf);
    if (paths.includes(undefined)) continue;
    const modules = new Map(paths.flatMap((path) => [...readScript(folder, path).modules]));
    complete[paths[0]] = writeScript(folder, `${names[0]}-complete`, codeWithImports([...modules.keys()], modules));
  }

  const opened = new Map();
  for (const module of first.values()) {
    // Modules that the first script imports but doesn't contain are loaded later, when the user opens their screens.
    const later = module.imports.filter((id) => shared.has(id));
    if (later.length === 0) continue;
    for (const id of later) {
      if (!opened.has(id)) opened.set(id, writeScript(folder, 'opened', codeWithImports([id])));
      complete[opened.get(id)] = opened.get(id);
    }
    const paths = { ...module.paths, ...Object.fromEntries(later.map((id) => [id, opened.get(id)])) };
    const end = `${module.written});`;
    module.code = `${module.code.slice(0, -end.length)}${JSON.stringify({ ...module.imports, paths })});`;
  }
  return complete;
}
