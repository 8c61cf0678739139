const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');

// On phones, React Native's own `fetch`: with the one that the toolkit puts in its place, an iPhone waits for ever for an
// answer that breaks off, and Android takes the part that came for all of it.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const config = getDefaultConfig(__dirname);

// The settings of .env are written into the code while it is transformed, so code that was kept from a build with other
// settings doesn't serve.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion += createHash('sha256').update(JSON.stringify(settings.toSorted())).digest('hex');

// The development server hands every .env file to the page, also one that is written while it runs.
if (process.env.EXPO_NO_DOTENV) config.watcher.additionalExts = [];

// Modules run when they are first used, not all before the first picture.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

// What a phone's engine lacks is there before the first line of app and packages.
const { getPolyfills } = config.serializer;
config.serializer.getPolyfills = (bundle) =>
  bundle.platform === 'web'
    ? getPolyfills(bundle)
    : [...getPolyfills(bundle), require.resolve('./public/olderEngines')];

// The browser's code reader comes as a WebAssembly file that the app serves itself.
config.resolver.assetExts.push('wasm');

// In a browser `Animated` brings React Native's own lists along, 14 KB of the first script even when compressed.
// The app's long lists are `VirtualList`s: nothing draws with `Animated.FlatList` or `Animated.SectionList`.
const UNUSED = /react-native-web[\\/]dist[\\/].*[\\/]Animated(Flat|Section)List\.js$/;

// The navigators bring a calculator of colours for the headers, tabs and badges that they would draw by themselves, another
// 6 KB. The app draws its own headers and badges, and gives its tabs all of their colours.
const UNUSED_IN_BROWSERS = 'color';

config.resolver.resolveRequest = (context, name, platform) => {
  if (platform === 'web' && name === UNUSED_IN_BROWSERS) return { type: 'empty' };
  const found = context.resolveRequest(context, name, platform);
  return UNUSED.test(found.filePath) ? { type: 'empty' } : found;
};

module.exports = config;
