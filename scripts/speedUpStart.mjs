// Changes the built browser version, so that it shows the first shops and opens screens faster on a slow network.
import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Matches the tags of the bundler's runtime and of the app's first script, and the paths of both. */
const SCRIPT_TAGS = /<script src="([^"]+)" defer><\/script><script src="([^"]+)" defer><\/script>/;

/** Matches a module in a script: its number, and a list with the numbers of the modules that it imports. */
const MODULE = /^__d\(.*,(\d+),(\[[\d,]*\]|\{"0":.*\})\);\s*$/s;

/** Matches the list of all scripts that a screen needs. The first one is named after the screen. */
const SCREEN_SCRIPTS = /\["\/_expo[^\]]+"\]/g;

/** Tells the browser to compile the whole script in the background, not each function when it is first called. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad\n';

const hash = (text) => createHash('md5').update(text).digest('hex');

export function speedUpStart(folder) {
  const read = (path) => readFileSync(join(folder, path), 'utf8');
  const html = read('index.html');
  const [tags, runtimePath, firstPath] = SCRIPT_TAGS.exec(html);

  // The bundler writes a small script for each group of modules that the same screens share, so a screen may need 50
  // scripts. Join them into one. If a module arrives again with the next screen, the browser ignores the second copy.
  const joined = new Set();
  const joinScreenScripts = (code) =>
    code.replace(SCREEN_SCRIPTS, (list) => {
      const paths = JSON.parse(list);
      const path = paths[0].replace(/\w+\.js$/, `${hash(list)}.js`);
      if (!joined.has(path)) {
        joined.add(path);
        writeFileSync(join(folder, path), paths.map((each) => joinScreenScripts(read(each))).join('\n'));
      }
      return JSON.stringify(path);
    });

  const firstScript = joinScreenScripts(read(firstPath));
  const statements = firstScript.split(/^(?=__[dr]\()/m);
  const modules = new Map();
  for (const code of statements) {
    const [, id, imports] = MODULE.exec(code) ?? [];
    if (id) modules.set(Number(id), { code, imports: Object.values(JSON.parse(imports)) });
  }

  // Move the first import of the app's entry into the page: src/app/prefetchHomeData.web.ts requests the home screen's
  // data while the browser is still loading the first script.
  const [, entry] = /__r\((\d+)\);\s*$/.exec(firstScript);
  const [prefetch] = modules.get(Number(entry)).imports;
  const inPage = new Set();
  const moveIntoPage = (id) => {
    const { code, imports } = modules.get(id) ?? {};
    if (!code || inPage.has(code)) return;
    inPage.add(code);
    imports.forEach(moveIntoPage);
  };
  moveIntoPage(prefetch);
  const pageScript = `${read(runtimePath)}\n${[...inPage].join('')}__r(${prefetch});`;
  const otherCode = COMPILE_AT_ONCE + statements.filter((code) => !inPage.has(code)).join('');
  const otherPath = firstPath.replace(/\w+\.js$/, `${hash(otherCode)}.js`);
  writeFileSync(join(folder, otherPath), otherCode);

  // Escape `</script` and `<!--` in the code: they would end the page's script too early.
  const escaped = pageScript.replace(/<(?=\/script|!--)/gi, '\\x3C');
  const newTags = `<script src="${otherPath}" defer></script><script>${escaped}</script>`;
  writeFileSync(
    join(folder, 'index.html'),
    html.replace(tags, () => newTags),
  );
}
