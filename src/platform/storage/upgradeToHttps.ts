/**
 * Changes an http: URL to https: in release builds, which can't load http: URLs. Older records still contain them for
 * images and videos, which are also available by https.
 */
export const upgradeToHttps = (address: string) => (__DEV__ ? address : address.replace(/^http:/i, 'https:'));
