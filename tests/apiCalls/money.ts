import type { CallTable } from './CallTable';

const bankCard = { realName: '林晓雨', idCard: '520', bankcard: '6222', cardType: '储蓄卡' };
const account = { realName: '林晓雨', idCard: '520', bankcard: '6222', accountType: 'personal' } as const;

const settlementChange = {
  sms_code: '123456',
  account_number: '6222',
  settlement_method: 'legal_person',
  corporate_open_permit_url: null,
  settlement_bank_card_front_url: 'f.jpg',
  settlement_bank_card_back_url: null,
} as const;

/** Expected requests of the functions for orders, coupons, dividends, bank cards and withdrawals. */
export const moneyCalls = {
  getMyOfflineOrders: [[], 'GET account/user/offline-orders'],
  sendOfflineCouponPaySms: [[], 'POST account/user/offline-pay/send-sms', {}],
  createMiniPayBridge: [[], 'POST account/user/mini-pay-bridge/create', {}],
  getCouponLedger: [
    [{ type: 'all', page: 1, pageSize: 100 }],
    'GET account/user/coupon-ledger?type=all&page=1&pageSize=100',
  ],
  getCouponClawbackDebtSummary: [[], 'GET account/user/coupon-clawback-debt-summary'],
  getDividendRightSummary: [[], 'GET account/user/dividend-right/summary'],
  getDividendRightRegionPools: [[], 'GET account/user/dividend-right/region-pools'],
  getDividendRightDetail: [
    [{ page: 1, pageSize: 20, status: 'active', keyword: undefined, regionId: 4 }],
    'GET account/user/dividend-right/detail?page=1&pageSize=20&status=active&regionId=4',
  ],
  getDividendRightInstallments: [[9], 'GET account/user/dividend-right/installments?order_id=9'],

  getBankCardList: [[], 'GET account/user/bankcard/list'],
  addBankCard: [[bankCard], 'POST account/user/bankcard/add', bankCard],
  deleteBankCard: [[4], 'DELETE account/user/bankcard/4'],
  setDefaultBankCard: [[4], 'PUT account/user/bankcard/4/default'],
  bankcardOcr: [[{ image: 'a.jpg' }], 'POST account/user/bankcard/ocr', { image: 'a.jpg' }],
  getBankCardBin: [['6222 02'], 'GET account/user/bankcard/bin?cardNo=622202'],
  verifyBankCard3Elements: [
    [{ realName: ' 林晓雨', idCard: '520 ', bankcard: '6222 0211' }],
    'POST account/user/bankcard/verify-3-elements',
    { realName: '林晓雨', idCard: '520', bankcard: '62220211' },
  ],
  searchLianlianBanks: [[{ keyword: '', pageSize: 100 }], 'GET account/user/bankcard/lianlian-banks?pageSize=100'],
  queryBankCardCnaps: [
    [{ province: '贵州省', city: '贵阳市', cityCode: '52010', bank: '工商', keyword: '' }],
    'GET account/user/bankcard/cnaps?province=贵州省&city=贵阳市&bank=工商',
  ],
  getBankCardRegionOptions: [[], 'GET account/user/bankcard/region-options'],

  getWithdrawUnifiedContext: [['agent'], 'GET account/user/withdraw/unified/context?role=agent'],
  getWithdrawUnifiedBankCards: [['merchant'], 'GET account/user/withdraw/unified/bank-cards?role=merchant'],
  applyWithdrawUnified: [
    [{ role: 'consumer', amount: 12.5, bankCardId: 4, paymentPassword: '123456' }],
    'POST account/user/withdraw/unified/apply',
    { role: 'consumer', amount: 12.5, bankCardId: 4, paymentPassword: '123456' },
  ],
  getWithdrawUnifiedRecords: [
    [{ role: 'consumer', page: 1, pageSize: 20, status: 'all' }],
    'GET account/user/withdraw/unified/records?role=consumer&page=1&pageSize=20&status=all',
  ],

  getMyShopOfflineOrders: [
    [{ orderKeyword: ' LM1 ', paymentMethods: ['wechat', '', 'coupon'], orderStatuses: [1, '2', 4, 1.5], page: 0 }],
    'GET account/user/buz/offline-orders?orderKeyword=LM1&paymentMethods=wechat,coupon&orderStatuses=1,2',
  ],
  getBuzAggregateChannelOfflineOrders: [
    [{ startDate: '2026-01-01', endDate: '2026-01-31', page: 2, pageSize: 20 }],
    'GET account/user/buz/offline-orders?aggregateChannel=1&startDate=2026-01-01&endDate=2026-01-31&page=2&pageSize=20',
  ],
  getBuzOfflineOrdersTodayStats: [[], 'GET account/user/buz/offline-orders/today-stats'],
  getBuzOfflineOrdersStats: [['month'], 'GET account/user/buz/offline-orders/stats?period=month'],
  checkBuzOfflineOrderRefund: [[' LM1 '], 'POST account/user/buz/offline-orders/refund/check', { orderNo: 'LM1' }],
  applyBuzOfflineOrderRefund: [
    ['LM1'],
    'POST account/user/buz/offline-orders/refund/apply',
    { orderNo: 'LM1', reason: '' },
  ],
  executeBuzOfflineOrderRefund: [
    ['LM1', ' 多付了 '],
    'POST account/user/buz/offline-orders/refund/execute',
    { orderNo: 'LM1', reason: '多付了' },
  ],
  runBuzOfflineOrderRefund: [
    ['LM1', '多付了'],
    'POST account/user/buz/offline-orders/refund/check',
    { orderNo: 'LM1' },
  ],

  getBuzWalletTransactions: [
    [{ type: 'all', page: 1, pageSize: 30, startDate: undefined }],
    'GET account/user/buz/wallet-transactions?type=all&page=1&pageSize=30',
  ],
  getBuzAgentWallet: [[], 'GET account/user/buz/agent-wallet'],
  getBuzAgentWalletLedger: [
    [{ category: 'commission', page: 1, pageSize: 8 }],
    'GET account/user/buz/agent-wallet-ledger?category=commission&page=1&pageSize=8',
  ],
  getBuzAgentRegionShops: [[], 'GET account/user/buz/agent-region-shops'],
  getBuzAgentRegionShopOrders: [
    [{ merchant_id: '7', startDate: '2026-01-01', endDate: '' }],
    'GET account/user/buz/agent-region-shop/orders?merchant_id=7&startDate=2026-01-01',
  ],
  getBuzDividendRightSummary: [[], 'GET account/user/buz/dividend-right/summary'],
  getBuzDividendRightRegionPools: [[], 'GET account/user/buz/dividend-right/region-pools'],
  getBuzDividendRightDetail: [
    [{ page: 2, pageSize: 20 }],
    'GET account/user/buz/dividend-right/detail?page=2&pageSize=20',
  ],
  getBuzDividendRightInstallments: [[9], 'GET account/user/buz/dividend-right/installments?order_id=9'],

  getBuzWithdrawAccountList: [[], 'GET account/user/buz/withdraw-account/list'],
  addBuzWithdrawAccount: [[account], 'POST account/user/buz/withdraw-account/add', account],
  deleteBuzWithdrawAccount: [[4], 'DELETE account/user/buz/withdraw-account/4'],
  setDefaultBuzWithdrawAccount: [[4], 'PUT account/user/buz/withdraw-account/4/default'],
  getAgentWithdrawAccountList: [[], 'GET account/user/buz/agent-withdraw-account/list'],
  addAgentWithdrawAccount: [[account], 'POST account/user/buz/agent-withdraw-account/add', account],
  deleteAgentWithdrawAccount: [[4], 'DELETE account/user/buz/agent-withdraw-account/4'],
  setDefaultAgentWithdrawAccount: [[4], 'PUT account/user/buz/agent-withdraw-account/4/default'],
  getAgentWithdrawLegalInfo: [[], 'GET account/user/buz/agent-withdraw-account/legal-person-info'],
  getBuzSettlementAccount: [[], 'GET account/user/buz/settlement-account'],
  revealBuzSettlementAccount: [
    [{ paymentPassword: '123456' }],
    'POST account/user/buz/settlement-account/reveal',
    { paymentPassword: '123456' },
  ],
  sendBuzSettlementAccountSms: [[], 'POST account/user/buz/settlement-account/send-sms', {}],
  updateBuzSettlementAccount: [[settlementChange], 'PUT account/user/buz/settlement-account', settlementChange],
} satisfies Partial<CallTable>;
