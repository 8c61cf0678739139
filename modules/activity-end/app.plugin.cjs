const { CodeGenerator, withMainActivity } = require('expo/config-plugins');

const END_AT_ONCE = `\
  override fun onDestroy() {
    reactDelegate?.onHostDestroy()
    super.onDestroy()
  }`;

/**
 * Android begins the activity anew when people choose larger text or another language, or unfold the phone. Expo ends the
 * former one only once the next is there, and takes from that what the app opens pages and photos with.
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
