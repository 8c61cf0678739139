const { withGradleProperties } = require('expo/config-plugins');

const SETTINGS = {
  // The map has Gradle rewrite every library that comes as a file (Jetifier): the template's 2 GB may not be enough.
  'org.gradle.jvmargs': '-Xmx4096m -XX:MaxMetaspaceSize=1024m',
  // R8 would take out what it sees nobody call. The map, WeChat and the film compressor don't tell it what they need.
  'android.enableMinifyInReleaseBuilds': 'false',
  // Android's plugin would compile Kotlin by itself, and stop at packages that bring Kotlin's own plugin, such as the
  // film compressor. Today's template says the same.
  'android.builtInKotlin': 'false',
  'android.newDsl': 'false',
};

/** What Gradle must know, whatever the template says. */
module.exports = (config) =>
  withGradleProperties(config, (android) => {
    android.modResults = [
      ...android.modResults.filter(({ key }) => !(key in SETTINGS)),
      ...Object.entries(SETTINGS).map(([key, value]) => ({ type: 'property', key, value })),
    ];
    return android;
  });
