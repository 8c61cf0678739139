const { AndroidConfig, withStringsXml } = require('expo/config-plugins');

/** The word under the app's icon on Android; app.json says it for iOS. The project itself is called "app". */
module.exports = (config) =>
  withStringsXml(config, (android) => {
    const label = AndroidConfig.Resources.buildResourceItem({ name: 'app_name', value: 'Lumora' });
    android.modResults = AndroidConfig.Strings.setStringItem([label], android.modResults);
    return android;
  });
