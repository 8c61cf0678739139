const { withAndroidManifest } = require('expo/config-plugins');

/**
 * app.json keeps the app out of Android's backups. Where a library says otherwise about itself, as old ones do, Android's
 * build stops, unless the app's own word is marked to hold.
 */
module.exports = (config) =>
  withAndroidManifest(config, (android) => {
    const [application] = android.modResults.manifest.application;
    application.$['tools:replace'] = 'android:allowBackup';
    return android;
  });
