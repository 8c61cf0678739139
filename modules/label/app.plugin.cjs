const { AndroidConfig, withStringsXml } = require('expo/config-plugins');

/** Sets the app's name under its icon on Android. For iOS, app.json does. The project itself is called "app". */
module.exports = (config) =>
  withStringsXml(config, (android) => {
    const label = AndroidConfig.Resources.buildResourceItem({ name: 'app_name', value: 'Lumora' });
    android.modResults = AndroidConfig.Strings.setStringItem([label], android.modResults);
    return android;
  });
