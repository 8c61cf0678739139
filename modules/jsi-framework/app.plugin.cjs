const { readFileSync, renameSync, statSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { withDangerousMod } = require('expo/config-plugins');

const SCRIPT = join(dirname(require.resolve('expo-modules-jsi/package.json')), 'apple/scripts/build-xcframework.sh');

const LAST_SETTING = 'SWIFT_COMPILATION_MODE=wholemodule \\\n';
const FOLDERS = `\
    SYMROOT="\${BUILD_PRODUCTS_PATH}" \\
    OBJROOT="\${DERIVED_DATA_PATH}/Build/Intermediates.noindex" \\
`;

function nameFolders() {
  const contents = readFileSync(SCRIPT, 'utf8');
  if (contents.includes('SYMROOT=')) return;
  if (!contents.includes(LAST_SETTING))
    throw new Error('expo-modules-jsi builds its framework in another way now: look at its build-xcframework.sh.');

  // A new file in the place of the old one, which other projects may share.
  const mended = `${SCRIPT}.mended`;
  writeFileSync(mended, contents.replace(LAST_SETTING, LAST_SETTING + FOLDERS), { mode: statSync(SCRIPT).mode });
  renameSync(mended, SCRIPT);
}

/**
 * expo-modules-jsi builds its framework with an xcodebuild of its own, and looks for it in the folder that it has asked
 * for. Xcode 26.5 may put it elsewhere, unless these settings name the folder, too.
 */
module.exports = (config) =>
  withDangerousMod(config, [
    'ios',
    (ios) => {
      nameFolders();
      return ios;
    },
  ]);
