// Splits the browser's first script into parts, so that a phone can run one part while the next is still loading.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { ENTRY, findScriptTag, readScript, writeScript } from './builtScripts.mjs';
import { splitSharedCode } from './splitSharedCode.mjs';

/** Tells the browser to compile the whole script in the background, not each function when it is first called. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad';

/**
 * Splits the first script by the imports of the app's entry. The code that requests the home screen's first data
 * (src/app/prefetchHomeData.web.ts) goes into the page itself. The libraries and the app each become a script.
 *
 * Each part holds the modules that it needs and that no earlier part has. Returns the files that nearly every visitor
 * loads.
 */
export function splitFirstScript(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const [runtimeTag, runtimePath] = findScriptTag(html, '__expo-metro-runtime-');
  const [scriptTag, scriptPath] = findScriptTag(html, 'index-');
  const [sharedTag, sharedPath] = findScriptTag(html, '__common-');
  const { modules, beforeEntry } = readScript(folder, scriptPath);
  if (!modules.has(ENTRY)) throw new Error("The first script doesn't contain the app's entry.");
  const complete = splitSharedCode(folder, sharedPath, modules);

  const added = new Set([ENTRY]);
  const collect = (id) => {
    // The first script doesn't contain this module: the app loads it later, when the user opens its screen.
    if (added.has(id) || !modules.has(id)) return [];
    added.add(id);
    return [...modules.get(id).imports.flatMap(collect), modules.get(id).code];
  };
  const codeWithImports = (id) => [...collect(id), `__r(${id});`];
  const [firstData, toolkit] = modules.get(ENTRY).imports;
  if (!modules.has(firstData) || !modules.has(toolkit))
    throw new Error("The first script doesn't contain the first two imports of the app's entry.");
  const inPage = [readFileSync(join(folder, runtimePath), 'utf8'), ...codeWithImports(firstData)].join('\n');
  const parts = [
    [...beforeEntry, toolkit].flatMap(codeWithImports),
    [...[...modules.keys()].flatMap(collect), modules.get(ENTRY).code, `__r(${ENTRY});`],
  ];

  const paths = parts.map((part) => writeScript(folder, 'part', [COMPILE_AT_ONCE, ...part].join('\n')));
  const sharedCode = JSON.stringify({ path: sharedPath, complete });
  // Escape `</script` and `<!--` in the code: they would end the page's script too early.
  const escaped = inPage.replace(/<(?=\/script|!--)/gi, '\\x3C');
  writeFileSync(
    page,
    html
      .replace(runtimeTag, () => `<script>${escaped}</script>`)
      .replace(sharedTag, () => `<script type="application/json" id="shared-code">${sharedCode}</script>`)
      .replace(scriptTag, () => paths.map((path) => `<script src="${path}" defer></script>`).join('')),
  );
  rmSync(join(folder, scriptPath));
  return [page, ...[...paths, sharedPath, ...Object.values(complete)].map((path) => join(folder, path))];
}
