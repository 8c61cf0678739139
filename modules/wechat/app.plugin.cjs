const { withEntitlementsPlist, withInfoPlist } = require('expo/config-plugins');

const { EXPO_PUBLIC_WECHAT_APPID: appId, EXPO_PUBLIC_SITE_URL: address } = process.env;
// iOS accepts only https: addresses as universal links, and the local test server has none.
const site = address?.startsWith('https:') && address;
const WECHAT_UNIVERSAL_LINK_IOS = site && new URL('/app/', site).href;

/**
 * Adds the iOS settings for opening WeChat and for returning from it. Android's settings are in this module's manifest.
 */
module.exports = (config) =>
  withEntitlementsPlist(
    withInfoPlist(config, (ios) => {
      const { modResults: info } = ios;
      info.LSApplicationQueriesSchemes = [
        ...(info.LSApplicationQueriesSchemes ?? []),
        'weixin',
        'weixinULAPI',
        'weixinURLParamsAPI',
      ];
      // An earlier build may have left this key in Info.plist. The lists are rebuilt every time.
      delete info.WeChatUniversalLink;
      if (site) info.WeChatUniversalLink = WECHAT_UNIVERSAL_LINK_IOS;
      if (appId)
        info.CFBundleURLTypes = [
          ...(info.CFBundleURLTypes ?? []),
          { CFBundleURLName: 'weixin', CFBundleURLSchemes: [appId] },
        ];
      return ios;
    }),
    (ios) => {
      if (site) {
        const domains = ios.modResults['com.apple.developer.associated-domains'] ?? [];
        ios.modResults['com.apple.developer.associated-domains'] = [...domains, `applinks:${new URL(site).hostname}`];
      }
      return ios;
    },
  );
