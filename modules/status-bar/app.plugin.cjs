const { dirname, join } = require('node:path');
const withMendedFile = require('../withMendedFile.cjs');

const SCREEN = join(dirname(require.resolve('react-native-screens/package.json')), 'ios/RNSScreen.mm');

const OWN_STYLE =
  '  return [RNSScreenWindowTraits statusBarStyleForRNSStatusBarStyle:self.screenView.statusBarStyle];\n';
const APP_STYLE = `\
  if (!self.screenView.hasStatusBarStyleSet) {
    return RCTStatusBarAppearance.style;
  }
`;

const BESIDE = '#import <React/RCTScrollViewComponentView.h>\n';
const HEADER = '#import <React/RCTStatusBarAppearance.h>\n';

function askStatusBar(contents) {
  if (contents.includes(APP_STYLE + OWN_STYLE)) return contents;
  if (!contents.includes(OWN_STYLE) || !contents.includes(BESIDE) || contents.includes(HEADER))
    throw new Error('react-native-screens colours the clock in another way now: look at its RNSScreen.mm.');
  return contents.replace(BESIDE, BESIDE + HEADER).replace(OWN_STYLE, APP_STYLE + OWN_STYLE);
}

/**
 * On iPhones, each screen answers for the colour of clock and battery, and react-native-screens knows only its own setting
 * for it. A screen without that is to show what the app has asked for by `StatusBar`.
 */
module.exports = (config) => withMendedFile(config, 'ios', SCREEN, askStatusBar);
