import type { AgentApplication } from '../../src/api/account/agentApplication';
import type { MerchantApplication } from '../../src/api/account/merchantApplication';
import type { CallTable } from './CallTable';

const shopSettings = {
  store_avatar: null,
  store_cover_image: null,
  business_hours: '09:00-22:00',
  description: null,
  announcement: null,
  support_pickup: false,
  min_order_amount: 0,
  delivery_radius_km: 3,
};

const application = { shop_name: '面馆' } as MerchantApplication;
const agentApplication = { subject_name: '好味' } as AgentApplication;
const infoChange = { store_name: '面馆', contact_phone: null, store_address: null };
const speaker = { device_id: 's1', volume: 'high', broadcast_mode: 'full', repeat_count: 1 };

/** Expected requests of the functions for merchants, agents, 达人 (users who recommend shops) and members. */
export const businessCalls = {
  getBuzMerchantStatus: [[], 'GET account/user/buz/merchant-status'],
  syncMerchantAccountFromApplication: [[], 'POST account/user/buz/merchant-account/sync-from-application'],
  getMerchantAccount: [[], 'GET account/user/buz/merchant-account'],
  setUniversalExchangeCouponEnabled: [
    [{ enabled: false }],
    'POST account/user/buz/universal-exchange-coupon-enabled',
    { enabled: false },
  ],
  updateMerchantOpenStatus: [[true], 'PUT account/user/buz/merchant-account/is-open', { is_open: true }],
  postMerchantPayUrlLink: [[], 'POST account/user/buz/merchant-pay-url-link', {}],
  getShopWechatUrlLink: [[{ merchant_id: 7 }], 'GET account/user/buz/public/shop-wechat-url-link?merchant_id=7'],

  getShopSettings: [[], 'GET account/user/buz/shop-settings'],
  submitShopSettingsApply: [[shopSettings], 'POST account/user/buz/shop-settings/apply', shopSettings],
  getShopSettingsApplyStatus: [[], 'GET account/user/buz/shop-settings/apply/status'],
  getCloudSpeakerSettings: [[], 'GET account/user/buz/cloud-speaker-settings'],
  saveCloudSpeakerSettings: [[speaker], 'POST account/user/buz/cloud-speaker-settings', speaker],
  submitMerchantInfoChangeApply: [[infoChange], 'POST account/user/buz/merchant-info-change/apply', infoChange],
  getMerchantInfoChangeApplyStatus: [[], 'GET account/user/buz/merchant-info-change/apply/status'],
  getShopCustomMenu: [[], 'GET account/user/buz/shop-custom-menu'],
  submitShopCustomMenuApply: [
    [{ menu_items: [{ id: 1, name: '招牌' }] }],
    'POST account/user/buz/shop-custom-menu/apply',
    { menu_items: [{ id: 1, name: '招牌' }] },
  ],
  getShopCustomMenuApplyStatus: [[], 'GET account/user/buz/shop-custom-menu/apply/status'],
  getShopCustomMenuByMerchant: [['7?'], 'GET account/user/buz/public/shop/7%3F/custom-menu'],
  getOfflineProfitRatioApplyStatus: [[], 'GET account/user/buz/offline-profit-ratio/apply/status'],
  submitOfflineProfitRatioApply: [
    [15],
    'POST account/user/buz/offline-profit-ratio/apply',
    { offline_profit_ratio: 15 },
  ],

  getBuzAgentStatus: [[], 'GET account/user/buz/agent-status'],
  submitMerchantApplication: [[application], 'POST account/user/buz/merchant-apply', application],
  submitCorporateTransferVerify: [
    [{ biz_type: 'merchant_apply', application_id: 8 }],
    'POST account/user/buz/corporate-transfer-verify/submit',
    { biz_type: 'merchant_apply', application_id: 8 },
  ],
  getCorporateTransferPayeeConfig: [
    ['agent_apply'],
    'GET account/user/buz/corporate-transfer-verify/payee-config?biz_type=agent_apply',
  ],
  getMerchantApplyCheck: [[], 'GET account/user/buz/merchant-apply/check'],
  getMerchantApplyRegionHasAgent: [
    [1, 12],
    'GET account/user/buz/merchant-apply/region-has-agent?shop_city_id=1&shop_district_id=12',
  ],
  validateMerchantApplyAgentCode: [
    [' A1 '],
    'POST account/user/buz/merchant-apply/validate-agent-code',
    { agent_code: 'A1' },
  ],
  sendMerchantApplyAdminPhoneCode: [
    ['13800000002'],
    'POST account/user/buz/merchant-apply/admin-phone/send-sms',
    { admin_phone: '13800000002' },
  ],
  verifyMerchantApplyAdminPhoneCode: [
    ['13800000002', '123456'],
    'POST account/user/buz/merchant-apply/admin-phone/verify-sms',
    { admin_phone: '13800000002', code: '123456' },
  ],
  checkMerchantSubjectName: [
    ['好味餐饮'],
    'GET account/user/buz/merchant-apply/check-subject-name?subject_name=好味餐饮',
  ],
  getMerchantApplyList: [
    [{ page: 1, pageSize: 20, status: '' }],
    'GET account/user/buz/merchant-apply?page=1&pageSize=20&status=',
  ],
  getMerchantApplyDetail: [[8], 'GET account/user/buz/merchant-apply/8'],
  getAgentApplyCheck: [[], 'GET account/user/buz/agent-apply/check'],
  getAgentApplyBasicInfo: [[], 'GET account/user/buz/agent-apply/basic-info'],
  submitAgentApplication: [[agentApplication], 'POST account/user/buz/agent-apply', agentApplication],
  getAgentApplyList: [
    [{ page: 1, pageSize: 1, status: 'approved' }],
    'GET account/user/buz/agent-apply?page=1&pageSize=1&status=approved',
  ],
  getAgentApplyDetail: [[8], 'GET account/user/buz/agent-apply/8'],

  getPromoterApplyInfo: [[], 'GET account/user/promoter/apply-info'],
  sendPromoterApplyCode: [[], 'POST account/user/promoter/send-apply-code', {}],
  submitPromoterApply: [
    [{ code: '123456', agreedToRules: true }],
    'POST account/user/promoter/apply',
    { code: '123456', agreedToRules: true },
  ],
  getPromoterCenterData: [[], 'GET account/user/promoter/center'],
  getPromoterWechatUrlLink: [[{ path: 'p' }], 'GET account/user/promoter/wechat-url-link?path=p'],
  getPromoterShareEntryLinks: [
    [{ path: 'pages/home', query: 'ref=A1' }],
    'GET account/user/promoter/share-entry-links?path=pages/home&query=ref=A1',
  ],
  getPromoterWechatWxaCode: [[], 'GET account/user/promoter/wechat-wxacode'],
  getMyReferrer: [[], 'GET account/user/promoter/my-referrer'],
  getReferrerRebindEligibility: [[], 'GET account/user/promoter/referrer-rebind/eligibility'],
  sendReferrerRebindCode: [[], 'POST account/user/promoter/referrer-rebind/send-code', {}],
  submitReferrerRebind: [
    [{ referralCode: ' A1', code: '123456 ' }],
    'POST account/user/promoter/referrer-rebind/submit',
    { referralCode: 'A1', code: '123456' },
  ],
  getReferrerRebindRecords: [
    [{ page: 1, pageSize: 1 }],
    'GET account/user/promoter/referrer-rebind/records?page=1&pageSize=1',
  ],
  getPromoterReferrals: [
    [{ type: 'user', page: 1, pageSize: 20 }],
    'GET account/user/promoter/referrals?type=user&page=1&pageSize=20',
  ],
  getPromoterRecords: [[{ startDate: '2026-01-01' }], 'GET account/user/promoter/records?startDate=2026-01-01'],

  getMemberCenter: [[], 'GET account/user/member/center'],
  getMemberLevelConfig: [[], 'GET account/user/member/level-config'],
  memberCheckin: [[], 'POST account/user/member/checkin', { task_type: '7day_checkin' }],
  getMemberTasks: [[], 'GET account/user/member/tasks'],
  memberTaskShareReport: [['wechat'], 'POST account/user/member/task-share-report', { channel: 'wechat' }],
  getDiamondProducts: [[], 'GET account/user/member/products'],
  getDiamondProduct: [['p1'], 'GET account/user/member/products/p1'],
  createDiamondOrder: [['p1'], 'POST account/user/member/order', { product_uuid: 'p1', spec_index: 0 }],
  getMemberOrders: [
    [{ keyword: ' 杯 ', date_from: '' }],
    'GET account/user/member/orders?page=1&page_size=20&keyword=杯',
  ],
  getMemberOrderDetail: [['o/1'], 'GET account/user/member/orders/o%2F1'],
  getMemberDiamondLedger: [
    [{ page: 2, date_from: '2026-01-01', date_to: '2026-01-31' }],
    'GET account/user/member/diamond-ledger?page=2&page_size=20&date_from=2026-01-01&date_to=2026-01-31',
  ],
  getMemberActivities: [[], 'GET account/user/member/activities'],
  getMemberLevelUpgradeActivityDetail: [['a1'], 'GET account/user/member/activities/a1/level-upgrade-detail'],
  memberLottery: [['a1'], 'POST account/user/member/activity/a1/lottery'],
} satisfies Partial<CallTable>;
