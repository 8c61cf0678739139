const { dirname, join } = require('node:path');
const withMendedFile = require('../withMendedFile.cjs');

const CLIENT = join(
  dirname(require.resolve('react-native-webview/package.json')),
  'android/src/main/java/com/reactnativecommunity/webview/RNCWebChromeClient.java',
);

/** Up to the end of the method. */
const ANSWER = /(public void onPermissionRequest\(final PermissionRequest request\) \{\n)([\s\S]*?\n)( {4}\}\n)/;
const REFUSAL = '        request.deny();\n';

function refuse(contents) {
  const [, , answer = ''] = ANSWER.exec(contents) ?? [];
  if (answer !== REFUSAL && !answer.includes('request.grant('))
    throw new Error('react-native-webview lets pages film in another way now: look at its RNCWebChromeClient.java.');
  return contents.replace(ANSWER, `$1${REFUSAL}$3`);
}

/**
 * On Android, react-native-webview gives every page camera and microphone without a question once the app itself may use
 * them, and has no setting for it. No page in the app needs them.
 */
module.exports = (config) => withMendedFile(config, 'android', CLIENT, refuse);
