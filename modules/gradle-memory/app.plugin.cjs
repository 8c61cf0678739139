const { withGradleProperties } = require('expo/config-plugins');

const JVM_ARGS = { type: 'property', key: 'org.gradle.jvmargs', value: '-Xmx4096m -XX:MaxMetaspaceSize=1024m' };

/** The map has Gradle rewrite every library that comes as a file (Jetifier): the template's 2 GB may not be enough. */
module.exports = (config) =>
  withGradleProperties(config, (android) => {
    android.modResults = [...android.modResults.filter(({ key }) => key !== JVM_ARGS.key), JVM_ARGS];
    return android;
  });
