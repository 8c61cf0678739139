// Cuts the browser's first script in parts, so that a phone reads one while the next is still on its way.
import { createHash } from 'node:crypto';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** A module as the bundler writes it: its code, its number, and the numbers of those that it imports. */
const MODULE = /^__d\(.*,(\d+),(\[[\d,]*\]|\{"0":.*\})\);\s*$/s;
const ENTRY = 0;
/** Has browsers that know it compile the whole script beside the page's work, instead of each function at its first call. */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad';

/**
 * In the order of the entry's imports: what asks for Home's first data (src/app/firstData.web.ts) stands in the page
 * itself, the toolkit and the app follow as a script each. A part holds what it needs and no earlier one has.
 * Yields the files that every visitor loads.
 */
export function splitFirstScript(folder) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const [runtimeTag, runtimePath] = scriptIn(html, '__expo-metro-runtime-');
  const [scriptTag, scriptPath] = scriptIn(html, 'index-');
  const { modules, beforeEntry } = readScript(readFileSync(join(folder, scriptPath), 'utf8'));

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

  const paths = parts.map((part) => {
    const code = [COMPILE_AHEAD, ...part].join('\n');
    const path = `${dirname(scriptPath)}/part-${createHash('md5').update(code).digest('hex')}.js`;
    writeFileSync(join(folder, path), code);
    return path;
  });
  // Words in the code must not end the script that it stands in.
  const escaped = inPage.replace(/<(?=\/script|!--)/gi, '\\x3C');
  writeFileSync(
    page,
    html
      .replace(runtimeTag, () => `<script>${escaped}</script>`)
      .replace(scriptTag, () => paths.map((path) => `<script src="${path}" defer></script>`).join('')),
  );
  rmSync(join(folder, scriptPath));
  return [page, ...paths.map((path) => join(folder, path))];
}

function readScript(script) {
  const modules = new Map();
  /** What the bundler runs by itself. */
  const beforeEntry = [];
  for (const statement of script.split(/^(?=__[dr]\()/m)) {
    const [, id, imports] = MODULE.exec(statement) ?? [];
    const [, run] = /^__r\((\d+)\)/.exec(statement) ?? [];
    if (run && Number(run) !== ENTRY) beforeEntry.push(Number(run));
    if (id === undefined && statement.startsWith('__d(')) throw new Error('A module looks other than expected.');
    if (id === undefined) continue;
    const numbers = Object.values(JSON.parse(imports)).filter((each) => typeof each === 'number');
    modules.set(Number(id), { code: statement.trim(), imports: numbers });
  }
  if (!modules.has(ENTRY)) throw new Error('The first script looks other than expected.');
  return { modules, beforeEntry };
}

function scriptIn(html, name) {
  const found = new RegExp(`<script src="([^"]*/${name}[^"]*)" defer></script>`).exec(html);
  if (!found) throw new Error(`The page has no script ${name}….`);
  return found;
}
