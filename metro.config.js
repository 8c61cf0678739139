import { getDefaultConfig } from 'expo/metro-config.js';

const config = getDefaultConfig(import.meta.dirname);

// The browser's code reader comes as a WebAssembly file that the app serves itself.
config.resolver.assetExts.push('wasm');

export default config;
