const { AndroidConfig, withAndroidStyles } = require('expo/config-plugins');

/**
 * Turns off forced dark mode: phones of Xiaomi and other makers would change the app's colours, and QR codes on the
 * screen could no longer be scanned.
 */
module.exports = (config) =>
  withAndroidStyles(config, (android) => {
    android.modResults = AndroidConfig.Styles.assignStylesValue(android.modResults, {
      add: true,
      parent: AndroidConfig.Styles.getAppThemeGroup(),
      name: 'android:forceDarkAllowed',
      value: 'false',
      targetApi: '29',
    });
    return android;
  });
