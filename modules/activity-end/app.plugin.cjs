const { CodeGenerator, withMainActivity } = require('expo/config-plugins');

const END_AT_ONCE = `\
  override fun onDestroy() {
    reactDelegate?.onHostDestroy()
    super.onDestroy()
  }`;

/**
 * Android recreates the activity when the user changes the text size or the language, or unfolds the phone. Expo cleans
 * up the old activity only after the new one has started, and thereby breaks what the app uses to open web pages and
 * photos. So this plugin cleans up at once.
 */
module.exports = (config) =>
  withMainActivity(config, (android) => {
    android.modResults.contents = CodeGenerator.mergeContents({
      src: android.modResults.contents,
      tag: 'activity-end',
      newSrc: END_AT_ONCE,
      anchor: /^class MainActivity /,
      offset: 1,
      comment: '  //',
    }).contents;
    return android;
  });
