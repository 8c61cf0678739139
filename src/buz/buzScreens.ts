/*
 * Builds the table that gives each business route its screen entry. The entries come from three
 * sources: `lazyScreen` calls in this module, entries of `consumer` passed on as they are, and
 * `createBuzMainTabs`, which receives the consumer's `Message` screen for its tabs. The return
 * type is a `Record` over the keys of `BuzStackParamList`, so a route without an entry is a type
 * error, and a new route has to be added in both places. Route names and screen names may differ:
 * `BuzWithdrawAccount` and `BuzAgentWithdrawAccount` import the same module but name
 * `MerchantBankAccounts` and `AgentBankAccounts`.
 */
import { lazyScreen, type ScreenEntry } from '../components/navigation/lazyScreen';
import type { BuzStackParamList } from '../services/navigation/businessRoutes';
import type { RootStackParamList } from '../services/navigation/routes';
import { createBuzMainTabs } from './buzMainTabs';

/**
 * The screens of the consumer side. The business side reuses some of them, such as the address book. `Message` is a
 * tab, so it isn't in `RootStackParamList`.
 */
export type ConsumerScreens = Record<keyof RootStackParamList | 'Message', ScreenEntry>;

/**
 * `BuzLogin` and `Login` both get this one object, so a change to its tone or header affects both
 * routes. `Login` stands in the table next to entries taken from `consumer`, but it points here
 * instead: a reused consumer screen that navigates to `Login` inside this stack lands at the
 * merchant entrance. The header text is an explicit empty string, separate from the title 商家入口.
 * The entry is created once, when the module loads, and not inside `createBuzScreens`, so repeated
 * calls of that function would return the same login entry.
 */
const loginScreen = lazyScreen('商家入口', 'BuzLogin', () => import('./shell/BuzLogin'), {
  tone: 'entrance',
  headerTitle: '',
});

/** Chats open this screen by a second route, `OrderDetail`. */
const shopOrderScreen = lazyScreen('订单详情', 'ShopOrderDetail', () => import('./orders/samples/ShopOrderDetail'));

/** Returns the screen for each route of the business side. `consumer` has the screens that both sides use. */
export const createBuzScreens = (consumer: ConsumerScreens): Record<keyof BuzStackParamList, ScreenEntry> => ({
  // Sign-in and account
  BuzLogin: loginScreen,
  BuzMainTabs: createBuzMainTabs(consumer.Message),
  BuzAbout: lazyScreen('关于商家Brennix', 'BuzAbout', () => import('./shell/BuzAbout')),
  ChangePassword: lazyScreen('修改密码', 'ChangePassword', () => import('./shell/ChangePassword'), {
    tone: 'white',
  }),
  BuzAccountSecurity: lazyScreen('账户安全', 'BuzAccountSecurity', () => import('./shell/BuzAccountSecurity')),
  LanguageSettings: lazyScreen('语言设置', 'LanguageSettings', () => import('./shell/LanguageSettings')),
  BuzServiceAgreement: lazyScreen('商家服务协议', 'BuzServiceAgreement', () => import('./shell/agreements'), {
    tone: 'white',
  }),
  BuzPrivacyPolicy: lazyScreen('隐私策略', 'BuzPrivacyPolicy', () => import('./shell/agreements'), {
    tone: 'white',
  }),
  BuzForgotPassword: lazyScreen('找回密码', 'BuzForgotPassword', () => import('./shell/BuzForgotPassword'), {
    tone: 'white',
    headerTitle: '',
  }),
  HelpCenter: lazyScreen('帮助中心', 'HelpCenter', () => import('./service/HelpCenter')),
  CustomerService: lazyScreen('客服小助手', 'CustomerService', () => import('./service/CustomerService')),
  Feedback: lazyScreen('意见反馈', 'Feedback', () => import('./service/Feedback'), { tone: 'white' }),

  // Wallet
  BuzWallet: lazyScreen('钱包', 'Wallet', () => import('./wallet/Wallet')),
  BuzDividendRight: lazyScreen('分红权明细', 'BuzDividendRight', () => import('./wallet/BuzDividendRight')),
  WalletDetails: lazyScreen('详细明细', 'WalletDetails', () => import('./wallet/ledger/WalletDetails')),
  BuzWalletTransactionDetail: lazyScreen(
    '账变详情',
    'TransactionDetail',
    () => import('./wallet/ledger/TransactionDetail'),
  ),
  AggregatePayOrders: lazyScreen(
    '聚合支付订单',
    'AggregatePayOrders',
    () => import('./wallet/aggregate/AggregatePayOrders'),
  ),
  AggregatePayOrderDetail: lazyScreen(
    '订单详情',
    'AggregatePayOrderDetail',
    () => import('./wallet/aggregate/AggregatePayOrderDetail'),
  ),
  BuzWithdrawAccount: lazyScreen('提现账户', 'MerchantBankAccounts', () => import('./wallet/accounts/BankAccounts')),
  BuzSettlementAccount: lazyScreen(
    '结算账户',
    'SettlementAccount',
    () => import('./wallet/settlement/SettlementAccount'),
  ),
  BuzAddWithdrawAccount: lazyScreen(
    '添加提现账户',
    'AddMerchantBankAccount',
    () => import('./wallet/accounts/AddMerchantBankAccount'),
    { tone: 'white' },
  ),
  BuzAddAgentWithdrawAccount: lazyScreen(
    '添加代理商银行卡',
    'AddAgentBankAccount',
    () => import('./wallet/accounts/AddAgentBankAccount'),
    { tone: 'white' },
  ),
  BuzAgentWithdrawAccount: lazyScreen(
    '代理商提现账户',
    'AgentBankAccounts',
    () => import('./wallet/accounts/BankAccounts'),
  ),
  BuzUnifiedWithdraw: consumer.UnifiedWithdraw,
  BuzUnifiedWithdrawRecords: consumer.UnifiedWithdrawRecords,
  DepositPay: lazyScreen('缴纳保证金', 'DepositPay', () => import('./wallet/DepositPay')),

  // Shop and products
  ShopSettings: lazyScreen('店铺设置', 'ShopSettings', () => import('./shop/settings/ShopSettings')),
  MyShopList: lazyScreen('我的店铺', 'MyShopList', () => import('./shop/shops/MyShopList')),
  BindNewShop: lazyScreen('绑定新店铺', 'BindNewShop', () => import('./shop/shops/BindNewShop')),
  ShopGoods: lazyScreen('商品管理', 'ShopGoods', () => import('./goods/ShopGoods')),
  ShopGoodsDetail: lazyScreen('商品详情', 'ShopGoodsDetail', () => import('./goods/ShopGoodsDetail')),
  ShopGoodsEdit: lazyScreen('编辑商品', 'ShopGoodsEdit', () => import('./goods/edit/ShopGoodsEdit'), {
    // One screen serves two tasks, and the route parameters decide which header it gets. Opened
    // with a `product`, it reads 编辑商品; opened without one, it reads 添加商品. Only whether `product`
    // is truthy counts, not what it contains. The function takes `product` out of its argument, so
    // it needs an object even when the route was opened without parameters; destructuring
    // undefined would throw. `PromotionOrderDetail` further down follows the same pattern: with an
    // `order` its header is 推广订单详情, otherwise 订单详情.
    headerTitle: ({ product }) => (product ? '编辑商品' : '添加商品'),
  }),
  MaterialLibrary: lazyScreen('素材库', 'MaterialLibrary', () => import('./goods/materials/MaterialLibrary')),
  ReviewManage: lazyScreen('评价管理', 'ReviewManage', () => import('./shop/reviews/ReviewManage')),
  VideoManage: lazyScreen('视频管理', 'VideoManage', () => import('./videos/VideoManage')),
  ReplenishDetail: lazyScreen('补货提醒', 'ReplenishDetail', () => import('./shop/lists/ReplenishDetail')),
  TodoDetail: lazyScreen('待办事项', 'TodoDetail', () => import('./shop/lists/TodoDetail')),
  NotificationDetail: lazyScreen('官方通知', 'NotificationDetail', () => import('./shop/lists/NotificationDetail')),

  // Orders and payments
  ScanReceive: lazyScreen('扫一扫收款', 'ScanReceive', () => import('./paymentCode/ScanReceive')),
  QRReceive: lazyScreen('二维码收款', 'QRReceive', () => import('./paymentCode/QRReceive')),
  ShopOrders: lazyScreen('店铺订单', 'ShopOrders', () => import('./orders/samples/ShopOrders'), {
    // The header tells whether the screen was opened for one order or for the list. With an
    // `initialOrderId` it reads 订单详情, without one 店铺订单. An id of 0 or an empty string is falsy and
    // counts as no id. The result depends on the parameters alone, so a step from the list to an
    // order inside the screen wouldn't change it unless the parameters change too.
    // `ShopOrderDetail` and `OrderDetail` below are separate routes with another module, although
    // their title is also 订单详情, so the header text doesn't tell which route is open.
    headerTitle: ({ initialOrderId }) => (initialOrderId ? '订单详情' : '店铺订单'),
  }),
  ShopOrderDetail: shopOrderScreen,
  OrderDetail: shopOrderScreen,
  OrderReceiving: lazyScreen('接单中心', 'OrderReceiving', () => import('./orders/samples/OrderReceiving')),
  RiderTrack: lazyScreen('骑手轨迹', 'RiderTrack', () => import('./orders/samples/RiderTrack')),
  LogisticsDetail: lazyScreen('物流详情', 'LogisticsDetail', () => import('./orders/samples/LogisticsDetail')),
  ShopOfflineOrders: lazyScreen('线下订单', 'ShopOfflineOrders', () => import('./orders/ShopOfflineOrders'), {
    // An offline order can be given by its id or by its order number, and either is enough for the
    // detail header. With only `initialOrderNo` set, the first operand is undefined, the second is
    // truthy, and the header is 线下订单详情; with neither, it is 线下订单. Because the operator is `||`, an
    // empty id still falls through to the number, whereas `??` would stop at the empty string and
    // give the list header. `FactoryWalletDetails` near the end of the table handles a missing
    // parameter, too: no `type` counts as `union` and gives 联盟订单明细, while another type gives an
    // empty header.
    headerTitle: ({ initialOrderId, initialOrderNo }) =>
      initialOrderId || initialOrderNo ? '线下订单详情' : '线下订单',
  }),
  ShopOfflineOrderDetail: lazyScreen(
    '线下订单详情',
    'ShopOfflineOrderDetail',
    () => import('./orders/ShopOfflineOrderDetail'),
  ),
  ShopPaymentCode: lazyScreen('收钱', 'ShopPaymentCode', () => import('./paymentCode/ShopPaymentCode')),
  ShopOfflineProfitSetting: lazyScreen(
    '线下订单积分比',
    'ShopOfflineProfitSetting',
    () => import('./orders/ShopOfflineProfitSetting'),
  ),

  // Marketing and the materials mall
  ShopWindow: lazyScreen('店铺橱窗', 'ShopWindow', () => import('./marketing/shelf/ShopWindow')),
  UnionMall: lazyScreen('联盟商城', 'UnionMall', () => import('./marketing/union/UnionMall')),
  UnionSelect: lazyScreen('联盟选品', 'UnionSelect', () => import('./marketing/union/UnionSelect')),
  UnionProductDetail: lazyScreen(
    '商品详情',
    'UnionProductDetail',
    () => import('./marketing/union/UnionProductDetail'),
  ),
  UnionOrders: lazyScreen('联盟订单', 'UnionOrders', () => import('./marketing/union/UnionOrders')),
  ActivityManage: lazyScreen('活动管理', 'ActivityManage', () => import('./marketing/activities/ActivityManage')),
  MemberRenewal: lazyScreen('会员续费', 'MemberRenewal', () => import('./marketing/membership/MemberRenewal')),
  PromotionService: lazyScreen('推广投放', 'PromotionService', () => import('./marketing/promotion/PromotionService')),
  PromotionOrders: lazyScreen('推广曝光订单', 'PromotionOrders', () => import('./marketing/promotion/PromotionOrders')),
  PromotionOrderDetail: lazyScreen(
    '订单详情',
    'PromotionOrderDetail',
    () => import('./marketing/promotion/PromotionOrderDetail'),
    { headerTitle: ({ order }) => (order ? '推广订单详情' : '订单详情') },
  ),
  TerminalMall: lazyScreen('Lumora物料商城', 'TerminalMall', () => import('./mall/TerminalMall')),
  TerminalProductDetail: lazyScreen('商品详情', 'TerminalProductDetail', () => import('./mall/TerminalProductDetail'), {
    tone: 'white',
    headerTitle: '',
  }),
  TerminalCart: lazyScreen('购物车', 'TerminalCartScreen', () => import('./mall/TerminalCartScreen')),
  TerminalCheckout: lazyScreen('确认订单', 'TerminalCheckout', () => import('./mall/checkout/TerminalCheckout')),
  TerminalOrders: lazyScreen('Lumora物料商城订单', 'TerminalOrders', () => import('./mall/orders/TerminalOrders')),
  TerminalOrderDetail: lazyScreen('订单详情', 'TerminalOrderDetail', () => import('./mall/orders/TerminalOrderDetail')),
  BuzAddress: consumer.Address,
  BuzAddAddress: consumer.AddAddress,

  // Agents and factories
  AgentWallet: lazyScreen('我的钱包', 'AgentWallet', () => import('./agent/money/AgentWallet')),
  AgentWalletDetails: lazyScreen('账变明细', 'AgentWalletDetails', () => import('./agent/money/AgentWalletDetails')),
  AgentTransactionDetail: lazyScreen(
    '账单详情',
    'AgentTransactionDetail',
    () => import('./agent/money/AgentTransactionDetail'),
  ),
  AgentShopDetail: lazyScreen('店铺详情', 'AgentShopDetail', () => import('./agent/shops/AgentShopDetail')),
  FactoryWallet: lazyScreen('我的钱包', 'FactoryWallet', () => import('./factory/money/FactoryWallet')),
  FactoryWalletDetails: lazyScreen(
    '订单明细',
    'FactoryWalletDetails',
    () => import('./factory/money/FactoryWalletDetails'),
    { headerTitle: ({ type }) => (!type || type === 'union' ? '联盟订单明细' : '') },
  ),
  FactoryOrderDetail: lazyScreen('订单详情', 'FactoryOrderDetail', () => import('./factory/orders/FactoryOrderDetail')),
  FactoryTransactionDetail: lazyScreen(
    '交易详情',
    'FactoryTransactionDetail',
    () => import('./factory/money/FactoryTransactionDetail'),
  ),
  FactoryGoodsDetail: lazyScreen('商品详情', 'FactoryGoodsDetail', () => import('./factory/goods/FactoryGoodsDetail')),

  // Applications and contracts
  AgentApply: lazyScreen('代理商', 'AgentApply', () => import('./applications/agent/AgentApply')),
  MerchantApply: lazyScreen('店铺商家', 'MerchantApply', () => import('./applications/merchant/MerchantApply')),
  FactoryApply: lazyScreen('工厂申请', 'FactoryApply', () => import('./applications/factory/FactoryApply'), {
    tone: 'white',
  }),
  ApplicationRecord: lazyScreen(
    '申请记录',
    'ApplicationRecord',
    () => import('./applications/records/ApplicationRecord'),
  ),
  MyContract: lazyScreen('我的合同', 'MyContract', () => import('./applications/contracts/MyContract')),

  // Consumer screens that the business side also uses
  OrderDividendSchedule: consumer.OrderDividendSchedule,
  Contacts: consumer.Contacts,
  AddFriend: consumer.AddFriend,
  SingleChat: consumer.SingleChat,
  GroupChat: consumer.GroupChat,
  SystemNotification: consumer.SystemNotification,
  SystemNotificationSettings: consumer.SystemNotificationSettings,
  DarenNotification: consumer.DarenNotification,
  FriendDetail: consumer.FriendDetail,
  ChatSettings: consumer.ChatSettings,
  ChatSearch: consumer.ChatSearch,
  ScanCode: consumer.ScanCode,
  MapPicker: consumer.MapPicker,
  Login: loginScreen,
});
