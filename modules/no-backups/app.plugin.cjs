const { withAndroidManifest } = require('expo/config-plugins');

/**
 * app.json excludes the app from Android's backups. Old libraries declare the opposite for themselves, and the build
 * fails unless the app's value is marked to override theirs.
 */
module.exports = (config) =>
  withAndroidManifest(config, (android) => {
    const [application] = android.modResults.manifest.application;
    application.$['tools:replace'] = 'android:allowBackup';
    return android;
  });
