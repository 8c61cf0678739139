// npm run bundles: builds the phones' bundles, starts them, and opens every page, or only those that are named as
// arguments.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { build, buildWithCloudChat, exitWithMessage, installPackages, root, run, runTool } from './prepare.mjs';

/**
 * The made-up host of all servers. In the tests, tests/bundles/Network.ts connects it to the phone's own local server.
 */
const HOSTS = ['ACCOUNT_API', 'BASE_API', 'HELP_API', 'MALL_API', 'CHAT', 'COS', 'MAP_SERVICE'];
const SETTINGS = {
  ...Object.fromEntries(HOSTS.map((name) => [`EXPO_PUBLIC_${name}_HOST`, 'http://platform.test'])),
  EXPO_PUBLIC_SITE_URL: 'http://platform.test',
  EXPO_PUBLIC_APP_FILING_NUMBER: '黔ICP备2026000001号-1A',
  EXPO_PUBLIC_AMAP_WEB_API_KEY: 'web-key',
  EXPO_PUBLIC_FRIEND_CODE_PASSPHRASE: 'a_passphrase_for_tests_012345',
};

const COMPILERS = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };

/**
 * Functions that the phones' JavaScript engine lacks. The tests don't reach all code of the packages, so search the
 * bundle for them.
 */
const MISSING_IN_ENGINE =
  /\b((Object|Map)\.groupBy|Array\.fromAsync|Promise\.(try|withResolvers)|FinalizationRegistry|Atomics|WebAssembly)\b.*/;

installPackages();
// Build plain JavaScript in place of bytecode, so that Node.js can run the bundles.
const PLAIN_JAVASCRIPT = ['--no-bytecode', '--no-minify'];
build(
  "phones' bundles",
  'build/phone',
  ['--platform', 'android', '--platform', 'ios', ...PLAIN_JAVASCRIPT],
  SETTINGS,
  checkEngineSupport,
);
buildWithCloudChat(
  'Android bundle',
  'build/cloudPhone',
  ['--platform', 'android', ...PLAIN_JAVASCRIPT],
  SETTINGS,
  checkEngineSupport,
);

function checkEngineSupport(folder) {
  const { fileMetadata } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8'));
  for (const { bundle } of Object.values(fileMetadata)) {
    const path = join(folder, bundle);
    const [call] = MISSING_IN_ENGINE.exec(readFileSync(path, 'utf8')) ?? [];
    if (call) exitWithMessage(`${bundle} uses a function that the phones' JavaScript engine doesn't have: ${call}`);
    // The compiler of the phones' engine fails if the bundle holds syntax that the engine doesn't know.
    const compiler = join(root, 'node_modules/hermes-compiler/hermesc', COMPILERS[process.platform]);
    run(compiler, ['-w', '-emit-binary', '-out', join(folder, 'bytecode'), path]);
  }
}

try {
  runTool('tsx', ['tests/bundles/main.ts', ...process.argv.slice(2)]);
} catch {
  process.exit(1);
}
