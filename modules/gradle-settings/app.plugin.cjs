const { withGradleProperties } = require('expo/config-plugins');

const SETTINGS = {
  // The map SDK needs Jetifier, which rewrites all library files during the build. The template's 2 GB of memory may
  // not be enough for that.
  'org.gradle.jvmargs': '-Xmx4096m -XX:MaxMetaspaceSize=1024m',
  // Minification (R8) removes code that looks unused. The map, WeChat and the video compressor need some of it, but
  // don't tell R8 so.
  'android.enableMinifyInReleaseBuilds': 'false',
  // Android's Gradle plugin would compile Kotlin itself, and the build would stop at packages that bring the Kotlin
  // plugin, such as the video compressor. Expo's current template has the same setting.
  'android.builtInKotlin': 'false',
  'android.newDsl': 'false',
};

/** Overrides Gradle properties of Expo's template. */
module.exports = (config) =>
  withGradleProperties(config, (android) => {
    android.modResults = [
      ...android.modResults.filter(({ key }) => !(key in SETTINGS)),
      ...Object.entries(SETTINGS).map(([key, value]) => ({ type: 'property', key, value })),
    ];
    return android;
  });
