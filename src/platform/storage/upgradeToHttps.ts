/**
 * Release builds can't load anything by plain http. Older records still contain such URLs for images and videos, which
 * are available by https by now.
 */
export const upgradeToHttps = (address: string) => (__DEV__ ? address : address.replace(/^http:/i, 'https:'));
