// Cuts the browser's first script in parts, so that a phone reads one while the next is still on its way.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { ENTRY, readScript, scriptIn, writeScript } from './builtScripts.mjs';
import { splitSharedCode } from './splitSharedCode.mjs';

/** What only older browsers load (public/index.html). */
const OLDER_ENGINES = '/olderEngines.js';

/** Has browsers that know it compile the whole script beside the page's work, instead of each function at its first call. */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad';

/**
 * In the order of the entry's imports: what asks for Home's first data (src/app/firstData.web.ts) stands in the page
 * itself, the toolkit and the app follow as a script each. A part holds what it needs and no earlier one has.
 * Yields the files that nearly every visitor loads.
 */
export function splitFirstScript(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const [runtimeTag, runtimePath] = scriptIn(html, '__expo-metro-runtime-');
  const [scriptTag, scriptPath] = scriptIn(html, 'index-');
  const [sharedTag, sharedPath] = scriptIn(html, '__common-');
  const { modules, beforeEntry } = readScript(folder, scriptPath);
  if (!modules.has(ENTRY)) throw new Error('The first script looks other than expected.');
  const complete = splitSharedCode(folder, sharedPath, modules);

  const taken = new Set([ENTRY]);
  const take = (id) => {
    // A module that comes later, when it is opened, has no code here.
    if (taken.has(id) || !modules.has(id)) return [];
    taken.add(id);
    return [...modules.get(id).imports.flatMap(take), modules.get(id).code];
  };
  const withNeeds = (id) => [...take(id), `__r(${id});`];
  const [firstData, toolkit] = modules.get(ENTRY).imports;
  if (!modules.has(firstData) || !modules.has(toolkit))
    throw new Error('The entry imports other things than expected.');
  const inPage = [readFileSync(join(folder, runtimePath), 'utf8'), ...withNeeds(firstData)].join('\n');
  const parts = [
    [...beforeEntry, toolkit].flatMap(withNeeds),
    [...[...modules.keys()].flatMap(take), modules.get(ENTRY).code, `__r(${ENTRY});`],
  ];

  const paths = parts.map((part) => writeScript(folder, 'part', [COMPILE_AHEAD, ...part].join('\n')));
  const olderEngines = writeScript(folder, 'olderEngines', readFileSync(join(folder, OLDER_ENGINES), 'utf8'));
  const sharedCode = JSON.stringify({ path: sharedPath, complete });
  // Words in the code must not end the script that it stands in.
  const escaped = inPage.replace(/<(?=\/script|!--)/gi, '\\x3C');
  writeFileSync(
    page,
    html
      .replace(OLDER_ENGINES, olderEngines)
      .replace(runtimeTag, () => `<script>${escaped}</script>`)
      .replace(sharedTag, () => `<script type="application/json" id="shared-code">${sharedCode}</script>`)
      .replace(scriptTag, () => paths.map((path) => `<script src="${path}" defer></script>`).join('')),
  );
  rmSync(join(folder, scriptPath));
  rmSync(join(folder, OLDER_ENGINES));
  return [page, ...[...paths, sharedPath, ...Object.values(complete)].map((path) => join(folder, path))];
}
