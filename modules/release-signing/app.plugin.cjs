const { withAppBuildGradle } = require('expo/config-plugins');

const TEMPLATES_KEY = /(buildTypes \{[\s\S]*release \{[^}]*signingConfig signingConfigs\.)debug/;

/** Read while the app is compiled, so that the generated project holds no password. */
const RELEASE_KEY = `
        release {
            storeFile System.getenv('RELEASE_KEYSTORE')?.with { file(it) }
            storePassword System.getenv('RELEASE_KEYSTORE_PASSWORD')
            keyAlias System.getenv('RELEASE_KEY_ALIAS')
            keyPassword System.getenv('RELEASE_KEY_PASSWORD')
        }`;

const STOP_WITHOUT_KEY = `
gradle.taskGraph.whenReady { graph ->
    def missing = ['RELEASE_KEYSTORE', 'RELEASE_KEYSTORE_PASSWORD', 'RELEASE_KEY_ALIAS', 'RELEASE_KEY_PASSWORD'].findAll { !System.getenv(it) }
    if (missing && graph.allTasks.any { it.path in [':app:packageRelease', ':app:packageReleaseBundle'] }) {
        throw new GradleException("A release needs a signing key of its own. Set \${missing.join(', ')}: docs/phones.md says how.")
    }
}
`;

/** Expo's template signs releases with a key that everybody has: whoever wants could replace such an app by another. */
module.exports = (config) =>
  withAppBuildGradle(config, (android) => {
    const { contents } = android.modResults;
    if (!TEMPLATES_KEY.test(contents))
      throw new Error('The template signs releases in another way now: look at its app/build.gradle.');
    android.modResults.contents =
      contents.replace(TEMPLATES_KEY, '$1release').replace('signingConfigs {', `signingConfigs {${RELEASE_KEY}`) +
      STOP_WITHOUT_KEY;
    return android;
  });
