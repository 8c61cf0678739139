import { dirname, relative, resolve, sep } from 'node:path';

/**
 * Each folder may import only from itself and from the folders above it in this list. docs/architecture.md has the same
 * order.
 */
const FOLDERS = [
  'src/config',
  'src/platform',
  'src/api',
  'src/store',
  'src/services',
  'src/hooks',
  'src/components',
  'src/domains',
  'src/screens',
  'src/buz/common',
  'src/buz',
  'src/app',
  'sandbox',
  'tests',
  'e2e',
];

/**
 * Every folder may import this module, even the settings: in a browser, the server that sent the page also answers the
 * requests, so the settings need the page's address.
 */
const ALLOWED_EVERYWHERE = 'src/platform/page/pageOrigin';

/** Returns the path as `FOLDERS` writes it, on Windows, too. */
const projectPath = (file) => relative(process.cwd(), file).replaceAll(sep, '/');

const indexOfFolder = (path) => FOLDERS.findIndex((folder) => path.startsWith(`${folder}/`));

/** Returns the area of a file, such as `src/screens/wallet`. Areas may not import from each other. */
const areaOf = (path) => /^src\/(?:screens|buz)\/[^/]+(?=\/)/.exec(path)?.[0];

const importOrder = {
  create(context) {
    const file = projectPath(context.filename);
    const check = ({ source }) => {
      if (!source?.value?.startsWith('.')) return;
      const used = projectPath(resolve(dirname(context.filename), source.value));
      if (indexOfFolder(used) > indexOfFolder(file) && used !== ALLOWED_EVERYWHERE) {
        const message = `${FOLDERS[indexOfFolder(file)]}/ may not import from ${FOLDERS[indexOfFolder(used)]}/: see "Folders" in docs/architecture.md.`;
        context.report({ node: source, message });
      }
      if (file.startsWith('src/buz/') && used.startsWith('src/screens/')) {
        context.report({ node: source, message: 'Code that both sides of the app show belongs in src/domains/.' });
      }
      const [here, there] = [areaOf(file), areaOf(used)];
      if (here && there && here !== there && indexOfFolder(file) === indexOfFolder(used)) {
        context.report({
          node: source,
          message: `${here}/ may not import from ${there}/: move code that two areas share to a folder above both.`,
        });
      }
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

export default { meta: { name: 'folders' }, rules: { importOrder } };
