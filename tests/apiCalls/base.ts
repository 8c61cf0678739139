import type { CallTable } from './CallTable';

/** Expected requests of the functions for cities, shops, payments, customer service and help. */
export const baseCalls = {
  getHelpCategories: [['buz'], 'GET help/help/categories?platform=buz'],
  getHelpFaqs: [[{ platform: '' }], 'GET help/help/faqs?platform=life'],
  getHelpFaqDetail: [[3], 'GET help/help/faqs/3?platform=life'],
  searchHelpFaqs: [['退款'], 'GET help/help/search?keyword=退款&platform=life'],
  getUserAgreement: [['privacy_policy'], 'GET help/help/agreements/privacy_policy?platform=life'],
  getDarenRuleCategories: [[], 'GET help/help/daren-rule-categories?platform=life'],
  getDarenRules: [
    [{ category_id: 2, keyword: '佣金' }],
    'GET help/help/daren-rules?platform=life&category_id=2&keyword=佣金',
  ],
  getDarenRuleDetail: [[3], 'GET help/help/daren-rules/3?platform=life'],
  searchDarenRules: [['佣金'], 'GET help/help/daren-rules/search?keyword=佣金&platform=life'],
  getHelpRule: [['realname_auth_agreement'], 'GET help/help/rules/realname_auth_agreement?platform=life'],
  getHelpAds: [[{ position: 'top' }], 'GET help/help/ads?platform=life&position=top'],
  recordAdClick: [[3], 'POST help/help/ads/3/click'],

  getSystemConfig: [['service_phone'], 'GET base/api/public/config/service_phone?platform=all'],
  getSystemConfigs: [[{ keys: 'a' }], 'GET base/api/public/configs?keys=a'],
  getCities: [[{ status: 1 }], 'GET base/api/public/cities?status=1'],
  resolveCityId: [
    [{ city: ' 贵阳市 ', province: '', latitude: 26.5 }],
    'GET base/api/public/cities/resolve?city=贵阳市',
  ],
  getLianlianMccTree: [[], 'GET base/api/public/merchant/lianlian-mcc'],
  getMerchantRegions: [[], 'GET base/api/public/merchant/regions'],
  getHotCities: [[], 'GET base/api/public/cities/hot'],
  getCitiesByInitial: [['G'], 'GET base/api/public/cities/by-initial/G'],
  getPublicAreas: [[{ city_id: '3' }], 'GET base/api/public/areas'],
  getAreasByCityId: [[3, { is_enabled: true }], 'GET base/api/public/areas/by-city/3?is_enabled=true'],
  getHomeNavIcons: [[], 'GET base/api/public/home-nav-icons'],
  getShopHomeIcons: [[], 'GET base/api/public/shop-home-icons'],
  getMarketingPromoPage: [[' Spring/Sale '], 'GET base/api/public/marketing-promo-pages/spring%2Fsale'],
  getRecommendBanners: [['recommend_home_top', ''], 'GET base/api/public/ads/banners?position=recommend_home_top'],
  getShopSubcategories: [[{ shop_category_id: 4 }], 'GET base/api/public/shop-subcategories?shop_category_id=4'],
  getNearbyShops: [
    [{ latitude: 26.5, longitude: 106.7 }],
    'GET base/api/public/shops/nearby?latitude=26.5&longitude=106.7',
  ],
  searchShops: [
    [{ keyword: '面', plateKey: '', cityId: 0, areaId: 12, maxDistanceKm: 0, limit: 20, offset: 0 }],
    'GET base/api/public/shops/search?keyword=面&limit=20&offset=0&areaId=12&maxDistanceKm=0',
  ],
  getShopDetail: [['7/8'], 'GET base/api/public/shops/7%2F8'],
  getMerchantInfoByOwnerUuids: [
    [['a', 'a', '', 'b']],
    'GET base/api/public/shops/merchant-info-by-owner-uuids?uuids=a,b',
  ],

  getMerchantPayQrUrl: [[7], 'POST base/api/public/pay/qr-url', { merchant_id: 7 }],
  getPayMerchantByShare: [[' s1 '], 'POST base/api/public/pay/merchant-by-share', { share: ' s1 ' }],
  createLianlianIpayOrder: [[{ txn_seqno: 't1' }], 'POST base/api/pay/lianlian/ipay-createpay', { txn_seqno: 't1' }],
  queryLianlianIpayOrder: [
    [{ mch_id: 'm', txn_seqno: 't1' }],
    'POST base/api/pay/lianlian/ipay-orderquery',
    { mch_id: 'm', txn_seqno: 't1' },
  ],
  scheduleLianlianIpayCloseAfterPaid: [
    [{ mch_id: 'm', txn_seqno: 't1', platform_txno: 'p1' }],
    'POST base/api/pay/lianlian/ipay-close',
    { mch_id: 'm', txn_seqno: 't1', platform_txno: 'p1' },
  ],
  payOfflineWithCoupon: [
    [' s1 ', 12.5, ' r1 ', '  '],
    'POST base/api/pay/offline/coupon',
    { share: 's1', amount: 12.5, request_id: 'r1' },
  ],
  payOfflineAggregate: [
    [{ share: 's1', amount: 12.5, payChannel: 'alipay', requestId: 'r1' }],
    'POST base/api/pay/offline/aggregate',
    { share: 's1', amount: 12.5, pay_channel: 'alipay', request_id: 'r1' },
  ],
  payOfflineCombined: [
    [{ share: 's1', amount: 1200, couponAmount: 200, payChannel: 'alipay', requestId: 'r1', smsCode: '123456 ' }],
    'POST base/api/pay/offline/combined',
    { share: 's1', amount: 1200, coupon_amount: 200, pay_channel: 'alipay', request_id: 'r1', sms_code: '123456' },
  ],
  getOfflinePayStatus: [[' LM1 '], 'GET base/api/pay/offline/status?order_no=LM1'],
  closeOfflinePayTimeout: [
    ['LM1', ''],
    'POST base/api/pay/offline/timeout-close',
    { order_no: 'LM1', reason: 'client_timeout_close' },
  ],
  getRegionDividendWeightPreview: [
    [{ poolIds: [3, 0, -1, 5], role: 'consumer' }],
    'GET base/frontend/user/region-dividend/weight-preview?pool_ids=3,5&role=consumer',
  ],

  sendMerchantApplyContactEmailCode: [
    ['a@b.cn'],
    'POST base/frontend/merchant/apply/send-contact-email-code',
    { email: 'a@b.cn', t: '1000' },
  ],
  verifyMerchantApplyContactEmailCode: [
    ['a@b.cn', '123456'],
    'POST base/frontend/merchant/apply/verify-contact-email-code',
    { email: 'a@b.cn', code: '123456' },
  ],
  sendAgentApplyContactEmailCode: [
    ['a@b.cn'],
    'POST base/frontend/agent/apply/send-contact-email-code',
    { email: 'a@b.cn', t: '1000' },
  ],
  verifyAgentApplyContactEmailCode: [
    ['a@b.cn', '123456'],
    'POST base/frontend/agent/apply/verify-contact-email-code',
    { email: 'a@b.cn', code: '123456' },
  ],
  sendEmailCode: [
    [{ email: 'a@b.cn', type: 'bind_email' }],
    'POST base/frontend/account/security/send.email.code',
    { email: 'a@b.cn', type: 'bind_email', t: '1000' },
  ],
  bindEmail: [
    [{ email: 'a@b.cn', code: '123456', phoneCode: '654321' }],
    'POST base/frontend/account/security/bind.email',
    { email: 'a@b.cn', code: '123456', phoneCode: '654321', t: '1000' },
  ],
  verifyIdCardOcr: [
    ['f.jpg', 'front'],
    'POST base/frontend/account/verify.idcard.ocr',
    { t: '1000', image: 'f.jpg', side: 'front' },
  ],
  verifyBusinessLicenseOcr: [['l.jpg'], 'POST base/frontend/account/verify.business.license.ocr', { image: 'l.jpg' }],
  csStartSession: [[], 'POST base/frontend/cs/session/start'],
  csGetCurrentSession: [[], 'GET base/frontend/cs/session/current'],
  csEndSession: [[5], 'POST base/frontend/cs/session/5/end'],
  csEnsureFriend: [[5], 'POST base/frontend/cs/session/5/ensure-friend'],
  csSubmitRating: [[5, 4, '很好'], 'POST base/frontend/cs/rating', { session_id: 5, score: 4, comment: '很好' }],
} satisfies Partial<CallTable>;
