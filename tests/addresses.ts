/**
 * Port of the local server that `sandboxForEachTest` starts. Each Jest worker has its own port. The app gets the
 * address through the variables below.
 */
export const sandboxPort = Number(process.env.SANDBOX_FIRST_PORT) + Number(process.env.JEST_WORKER_ID);

const origin = `http://127.0.0.1:${sandboxPort}`;
for (const host of [
  'ACCOUNT_API_HOST',
  'BASE_API_HOST',
  'HELP_API_HOST',
  'MALL_API_HOST',
  'CHAT_HOST',
  'COS_HOST',
  'MAP_SERVICE_HOST',
  'SITE_URL',
]) {
  process.env[`EXPO_PUBLIC_${host}`] = origin;
}
process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY = 'web-key';
process.env.EXPO_PUBLIC_FRIEND_CODE_PASSPHRASE = 'a_passphrase_for_tests_012345';
