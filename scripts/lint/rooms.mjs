import { dirname, relative, resolve, sep } from 'node:path';

/** In the order of docs/architecture.md: each may use those before it. */
const ROOMS = [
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

/** A browser build talks to the server that it came from, so even the settings ask for the page's address. */
const FOR_ALL = 'src/platform/page/pageOrigin';

/** As the rooms are written, on Windows, too. */
const inProject = (file) => relative(process.cwd(), file).replaceAll(sep, '/');

const placeOf = (path) => ROOMS.findIndex((room) => path.startsWith(`${room}/`));

/** `src/screens/wallet` of a file in it: the areas stand side by side. */
const areaOf = (path) => /^src\/(?:screens|buz)\/[^/]+(?=\/)/.exec(path)?.[0];

const upwards = {
  create(context) {
    const file = inProject(context.filename);
    const check = ({ source }) => {
      if (!source?.value?.startsWith('.')) return;
      const used = inProject(resolve(dirname(context.filename), source.value));
      if (placeOf(used) > placeOf(file) && used !== FOR_ALL) {
        const message = `${ROOMS[placeOf(file)]}/ may not use ${ROOMS[placeOf(used)]}/: see the rooms in docs/architecture.md.`;
        context.report({ node: source, message });
      }
      if (file.startsWith('src/buz/') && used.startsWith('src/screens/')) {
        context.report({ node: source, message: 'What both sides of the app show stands in src/domains/.' });
      }
      const [here, there] = [areaOf(file), areaOf(used)];
      if (here && there && here !== there && placeOf(file) === placeOf(used)) {
        context.report({ node: source, message: `${here}/ may not use ${there}/: what two areas share moves up.` });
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

export default { meta: { name: 'rooms' }, rules: { upwards } };
