const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's code reader comes as a WebAssembly file that the app serves itself.
config.resolver.assetExts.push('wasm');

// In a browser `Animated` brings React Native's own lists along, 14 KB of the first script even when compressed.
// The app's long lists are FlashLists: nothing draws with `Animated.FlatList` or `Animated.SectionList`.
const UNUSED = /react-native-web\/dist\/vendor\/react-native\/Animated\/components\/Animated(Flat|Section)List\.js$/;

config.resolver.resolveRequest = (context, name, platform) => {
  const found = context.resolveRequest(context, name, platform);
  return UNUSED.test(found.filePath) ? { type: 'empty' } : found;
};

module.exports = config;
