const { withEntitlementsPlist, withInfoPlist } = require('expo/config-plugins');

const appId = process.env.EXPO_PUBLIC_WECHAT_APPID;
// Universal links begin with https: only, which the local platform doesn't speak.
const site = process.env.EXPO_PUBLIC_SITE_URL?.startsWith('https://') ? process.env.EXPO_PUBLIC_SITE_URL : undefined;
const WECHAT_UNIVERSAL_LINK_IOS = site && new URL('/app/', site).href;

const SCHEMES = ['weixin', 'weixinULAPI', 'weixinURLParamsAPI'];
const DOMAINS = 'com.apple.developer.associated-domains';

/**
 * What iOS must know to open WeChat and to be opened by it. Android's part is in the module's manifest. Each list may
 * hold what an earlier run has written there, with other settings.
 */
module.exports = (config) =>
  withEntitlementsPlist(
    withInfoPlist(config, (ios) => {
      const { modResults: info } = ios;
      info.LSApplicationQueriesSchemes = [...new Set([...(info.LSApplicationQueriesSchemes ?? []), ...SCHEMES])];
      if (site) info.WeChatUniversalLink = WECHAT_UNIVERSAL_LINK_IOS;
      else delete info.WeChatUniversalLink;
      info.CFBundleURLTypes = (info.CFBundleURLTypes ?? []).filter(
        ({ CFBundleURLName }) => CFBundleURLName !== 'weixin',
      );
      if (appId) info.CFBundleURLTypes.push({ CFBundleURLName: 'weixin', CFBundleURLSchemes: [appId] });
      return ios;
    }),
    (ios) => {
      const others = (ios.modResults[DOMAINS] ?? []).filter((domain) => !domain.startsWith('applinks:'));
      const domains = site ? [...others, `applinks:${new URL(site).hostname}`] : others;
      if (domains.length) ios.modResults[DOMAINS] = domains;
      else delete ios.modResults[DOMAINS];
      return ios;
    },
  );
