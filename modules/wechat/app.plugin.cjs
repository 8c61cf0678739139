const { withEntitlementsPlist, withInfoPlist } = require('expo/config-plugins');

const { EXPO_PUBLIC_WECHAT_APPID: appId, EXPO_PUBLIC_SITE_URL: address } = process.env;
// Universal links begin with https:, which the local platform doesn't speak.
const site = address?.startsWith('https:') && address;
const WECHAT_UNIVERSAL_LINK_IOS = site && new URL('/app/', site).href;

/** What iOS must know to open WeChat and to be opened by it. Android's part is in the module's manifest. */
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
      // Stands there from the last time, unlike the lists.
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
