const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');

// Use React Native's own `fetch` on phones, not Expo's. If a response breaks off, Expo's version waits forever on
// iPhones, and returns the incomplete response as if it were whole on Android.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const config = getDefaultConfig(__dirname);

// The bundler writes the settings of .env into the transformed code, and caches that code. Make the settings part of
// the cache key, so that a build never reuses code with other settings.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion += createHash('sha256').update(JSON.stringify(settings.toSorted())).digest('hex');

// Don't watch .env files: the development server would send their content to the page.
if (process.env.EXPO_NO_DOTENV) config.watcher.additionalExts = [];

// Run each module when it is first used, not all of them before the first render.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: false, inlineRequires: true },
});

// Phones need the polyfills before any other code runs.
const { getPolyfills } = config.serializer;
config.serializer.getPolyfills = (bundle) =>
  bundle.platform === 'web'
    ? getPolyfills(bundle)
    : [...getPolyfills(bundle), require.resolve('./src/app/phonePolyfills')];

// The barcode reader for browsers is a WebAssembly file that the app serves itself.
config.resolver.assetExts.push('wasm');

// Leave React Native's `Animated.FlatList` and `Animated.SectionList` out of the browser version: nothing uses them,
// and they add 14 KB (compressed) to the first script.
const UNUSED = /react-native-web[\\/]dist[\\/].*[\\/]Animated(Flat|Section)List\.js$/;

// Leave out the colour library of React Navigation, too (6 KB). The navigators use it only for default headers, badges
// and tab colours, and the app replaces all of these.
const UNUSED_IN_BROWSERS = 'color';

config.resolver.resolveRequest = (context, name, platform) => {
  if (platform === 'web' && name === UNUSED_IN_BROWSERS) return { type: 'empty' };
  const found = context.resolveRequest(context, name, platform);
  return UNUSED.test(found.filePath) ? { type: 'empty' } : found;
};

module.exports = config;
