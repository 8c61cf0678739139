const { dirname, join } = require('node:path');
const withMendedFile = require('../withMendedFile.cjs');

const SCRIPT = join(dirname(require.resolve('expo-modules-jsi/package.json')), 'apple/scripts/build-xcframework.sh');

const LAST_SETTING = 'SWIFT_COMPILATION_MODE=wholemodule \\\n';
const FOLDERS = `\
    SYMROOT="\${BUILD_PRODUCTS_PATH}" \\
    OBJROOT="\${DERIVED_DATA_PATH}/Build/Intermediates.noindex" \\
`;

function nameFolders(contents) {
  if (contents.includes('SYMROOT=')) return contents;
  if (!contents.includes(LAST_SETTING))
    throw new Error('expo-modules-jsi builds its framework in another way now: look at its build-xcframework.sh.');
  return contents.replace(LAST_SETTING, LAST_SETTING + FOLDERS);
}

/**
 * expo-modules-jsi builds its framework with an xcodebuild of its own, and looks for it in the folder that it has asked
 * for. Xcode 26.5 may put it elsewhere, unless these settings name the folder, too.
 */
module.exports = (config) => withMendedFile(config, 'ios', SCRIPT, nameFolders);
