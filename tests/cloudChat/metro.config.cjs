// Settings for test builds in which the app uses the vendor's chat SDK, like release builds on phones. In browsers, a
// fake replaces that SDK.
const { join } = require('node:path');
const config = require('../../metro.config.cjs');

const insteadOf = (name, platform) => {
  if (name.endsWith('/platform/chat/chatSdk')) return 'chatSdk.ts';
  return platform === 'web' && name === '@tencentcloud/chat' ? 'sdk.ts' : undefined;
};

const { resolveRequest } = config.resolver;
config.resolver.resolveRequest = (context, name, platform) => {
  const file = insteadOf(name, platform);
  return file ? { type: 'sourceFile', filePath: join(__dirname, file) } : resolveRequest(context, name, platform);
};

module.exports = config;
