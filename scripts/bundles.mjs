// npm run bundles: builds the bundles that phones get, starts them, and opens every page, or only those that are named.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { build, buildInCloud, installPackages, root, run, stop, tool } from './prepare.mjs';

/** Each phone of the tests finds its own local platform behind this host (tests/bundles/Line.ts). */
const HOSTS = ['ACCOUNT_API', 'BASE_API', 'HELP_API', 'MALL_API', 'CHAT', 'COS', 'MAP_SERVICE'];
const SETTINGS = {
  ...Object.fromEntries(HOSTS.map((name) => [`EXPO_PUBLIC_${name}_HOST`, 'http://platform.test'])),
  EXPO_PUBLIC_SITE_URL: 'http://platform.test',
  EXPO_PUBLIC_APP_FILING_NUMBER: '黔ICP备2026000001号-1A',
  EXPO_PUBLIC_AMAP_WEB_API_KEY: 'web-key',
  EXPO_PUBLIC_FRIEND_CODE_PASSPHRASE: 'a_passphrase_for_tests_012345',
};

const COMPILERS = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };

/** What the phones' engine lacks and packages could call where no test comes. */
const LACKING =
  /\b((Object|Map)\.groupBy|Array\.fromAsync|Promise\.(try|withResolvers)|FinalizationRegistry|Atomics|WebAssembly)\b.*/;

installPackages();
// As code, which Node.js reads, too.
const AS_CODE = ['--no-bytecode', '--no-minify'];
build(
  "phones' bundles",
  'build/phone',
  ['--platform', 'android', '--platform', 'ios', ...AS_CODE],
  SETTINGS,
  checkEngine,
);
buildInCloud('Android bundle', 'build/cloudPhone', ['--platform', 'android', ...AS_CODE], SETTINGS, checkEngine);

function checkEngine(folder) {
  const { fileMetadata } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8'));
  for (const { bundle } of Object.values(fileMetadata)) {
    const path = join(folder, bundle);
    const [call] = LACKING.exec(readFileSync(path, 'utf8')) ?? [];
    if (call) stop(`The phones' engine lacks what ${bundle} calls: ${call}`);
    // The phones' own compiler refuses what their engine can't read.
    const compiler = join(root, 'node_modules/hermes-compiler/hermesc', COMPILERS[process.platform]);
    run(compiler, ['-w', '-emit-binary', '-out', join(folder, 'bytecode'), path]);
  }
}

try {
  tool('tsx', ['tests/bundles/main.ts', ...process.argv.slice(2)]);
} catch {
  process.exit(1);
}
