const { AndroidConfig, withAndroidStyles } = require('expo/config-plugins');

/** In dark mode, phones of Xiaomi and others repaint apps that don't refuse it: nobody can scan a code then. */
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
