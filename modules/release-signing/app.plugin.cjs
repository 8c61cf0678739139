const { CodeGenerator, withAppBuildGradle } = require('expo/config-plugins');

const SIGNING = /(buildTypes \{[\s\S]*release \{[^}]*signingConfig signingConfigs\.)(?:debug|release)\b/;

/** Gradle reads these environment variables during the build, so that the generated project contains no password. */
const RELEASE_KEY = `\
        release {
            if (System.getenv('RELEASE_KEYSTORE')) storeFile file(System.getenv('RELEASE_KEYSTORE'))
            storePassword System.getenv('RELEASE_KEYSTORE_PASSWORD')
            keyAlias System.getenv('RELEASE_KEY_ALIAS')
            keyPassword System.getenv('RELEASE_KEY_PASSWORD')
        }`;

const STOP_WITHOUT_KEY = `\
gradle.taskGraph.whenReady { graph ->
    def missing = ['RELEASE_KEYSTORE', 'RELEASE_KEYSTORE_PASSWORD', 'RELEASE_KEY_ALIAS', 'RELEASE_KEY_PASSWORD'].findAll { !System.getenv(it) }
    if (missing && graph.allTasks.any { it.path in [':app:packageRelease', ':app:packageReleaseBundle'] }) {
        throw new GradleException("A release needs a signing key of its own. Set \${missing.join(', ')}: docs/phones.md says how.")
    }
}`;

/**
 * Rebuilds the JavaScript bundle each time: Gradle doesn't know that it also depends on .env, and would reuse the old
 * one.
 */
const ALWAYS_NEW_JAVASCRIPT = `\
tasks.withType(com.facebook.react.tasks.BundleHermesCTask).configureEach {
    outputs.upToDateWhen { false }
}`;

/**
 * Signs releases with the app's own key. Expo's template uses a key that everybody has: with it, anybody could replace
 * the app by a fake one.
 */
module.exports = (config) =>
  withAppBuildGradle(config, (android) => {
    const { contents } = android.modResults;
    if (!SIGNING.test(contents))
      throw new Error('The template signs releases in another way now: look at its app/build.gradle.');

    const add = (src, tag, newSrc, anchor, offset) =>
      CodeGenerator.mergeContents({ src, tag, newSrc, anchor, offset, comment: '//' }).contents;
    const signed = add(contents.replace(SIGNING, '$1release'), 'release-key', RELEASE_KEY, /^ {4}signingConfigs \{/, 1);
    android.modResults.contents = add(
      signed,
      'releases',
      `${STOP_WITHOUT_KEY}\n\n${ALWAYS_NEW_JAVASCRIPT}`,
      /^dependencies \{/,
      0,
    );
    return android;
  });
