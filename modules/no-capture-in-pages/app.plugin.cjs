const { dirname, join } = require('node:path');
const withPatchedFile = require('../withPatchedFile.cjs');

const CLIENT_FILE = join(
  dirname(require.resolve('react-native-webview/package.json')),
  'android/src/main/java/com/reactnativecommunity/webview/RNCWebChromeClient.java',
);

/** Matches the whole method that answers a page's permission request: first line, body and closing brace. */
const REQUEST_HANDLER =
  /(public void onPermissionRequest\(final PermissionRequest request\) \{\n)([\s\S]*?\n)( {4}\}\n)/;
const REFUSAL = '        request.deny();\n';

function refuseAll(contents) {
  const [, , body = ''] = REQUEST_HANDLER.exec(contents) ?? [];
  if (body !== REFUSAL && !body.includes('request.grant('))
    throw new Error('react-native-webview lets pages film in another way now: look at its RNCWebChromeClient.java.');
  return contents.replace(REQUEST_HANDLER, `$1${REFUSAL}$3`);
}

/**
 * Refuses camera and microphone to all web pages in the app: none needs them. By default, react-native-webview on
 * Android grants them without asking, once the app itself may use them, and has no setting for this.
 */
module.exports = (config) => withPatchedFile(config, 'android', CLIENT_FILE, refuseAll);
