const { dirname, join } = require('node:path');
const withPatchedFile = require('../withPatchedFile.cjs');

const SCREEN_FILE = join(dirname(require.resolve('react-native-screens/package.json')), 'ios/RNSScreen.mm');

const SCREEN_STYLE =
  '  return [RNSScreenWindowTraits statusBarStyleForRNSStatusBarStyle:self.screenView.statusBarStyle];\n';
const APP_STYLE = `\
  if (!self.screenView.hasStatusBarStyleSet) {
    return RCTStatusBarAppearance.style;
  }
`;

const EXISTING_IMPORT = '#import <React/RCTScrollViewComponentView.h>\n';
const ADDED_IMPORT = '#import <React/RCTStatusBarAppearance.h>\n';

function addAppStyle(contents) {
  if (contents.includes(APP_STYLE + SCREEN_STYLE)) return contents;
  if (!contents.includes(SCREEN_STYLE) || !contents.includes(EXISTING_IMPORT) || contents.includes(ADDED_IMPORT))
    throw new Error('react-native-screens colours the clock in another way now: look at its RNSScreen.mm.');
  return contents
    .replace(EXISTING_IMPORT, EXISTING_IMPORT + ADDED_IMPORT)
    .replace(SCREEN_STYLE, APP_STYLE + SCREEN_STYLE);
}

/**
 * Lets screens without a status bar style of their own use the one that the app has set with `StatusBar`. By default,
 * react-native-screens on iPhones only knows each screen's own setting.
 */
module.exports = (config) => withPatchedFile(config, 'ios', SCREEN_FILE, addAppStyle);
