import { screen, type ScreenEntry } from '../components/navigation/screen';
import type { BuzStackParamList } from '../services/navigation/businessRoutes';
import type { RootStackParamList } from '../services/navigation/routes';
import { buzMainTabs } from './buzMainTabs';

/** The consumer's own entries, so that a screen which stands on both sides is named once. `Message` is a tab. */
export type ConsumerScreens = Record<keyof RootStackParamList | 'Message', ScreenEntry>;

const entrance = screen('商家入口', 'BuzLogin', () => import('./shell/BuzLogin'), {
  tone: 'entrance',
  heading: '',
});

/** Under two names: chats know it by the second. */
const shopOrder = screen('订单详情', 'ShopOrderDetail', () => import('./orders/samples/ShopOrderDetail'));

/** The screen behind each route of the business side, area by area, as `rootScreens` has them for the consumer's. */
export const buzScreens = (consumer: ConsumerScreens): Record<keyof BuzStackParamList, ScreenEntry> => ({
  // Ways in, and the account
  BuzLogin: entrance,
  BuzMainTabs: buzMainTabs(consumer.Message),
  BuzAbout: screen('关于商家Brennix', 'BuzAbout', () => import('./shell/BuzAbout')),
  ChangePassword: screen('修改密码', 'ChangePassword', () => import('./shell/ChangePassword'), {
    tone: 'white',
  }),
  BuzAccountSecurity: screen('账户安全', 'BuzAccountSecurity', () => import('./shell/BuzAccountSecurity')),
  LanguageSettings: screen('语言设置', 'LanguageSettings', () => import('./shell/LanguageSettings')),
  BuzServiceAgreement: screen('商家服务协议', 'BuzServiceAgreement', () => import('./shell/agreements'), {
    tone: 'white',
  }),
  BuzPrivacyPolicy: screen('隐私策略', 'BuzPrivacyPolicy', () => import('./shell/agreements'), {
    tone: 'white',
  }),
  BuzForgotPassword: screen('找回密码', 'BuzForgotPassword', () => import('./shell/BuzForgotPassword'), {
    tone: 'white',
    heading: '',
  }),
  HelpCenter: screen('帮助中心', 'HelpCenter', () => import('./service/HelpCenter')),
  CustomerService: screen('客服小助手', 'CustomerService', () => import('./service/CustomerService')),
  Feedback: screen('意见反馈', 'Feedback', () => import('./service/Feedback'), { tone: 'white' }),

  // Wallet
  BuzWallet: screen('钱包', 'Wallet', () => import('./wallet/Wallet')),
  BuzDividendRight: screen('分红权明细', 'BuzDividendRight', () => import('./wallet/BuzDividendRight')),
  WalletDetails: screen('详细明细', 'WalletDetails', () => import('./wallet/ledger/WalletDetails')),
  BuzWalletTransactionDetail: screen(
    '账变详情',
    'TransactionDetail',
    () => import('./wallet/ledger/TransactionDetail'),
  ),
  AggregatePayOrders: screen(
    '聚合支付订单',
    'AggregatePayOrders',
    () => import('./wallet/aggregate/AggregatePayOrders'),
  ),
  AggregatePayOrderDetail: screen(
    '订单详情',
    'AggregatePayOrderDetail',
    () => import('./wallet/aggregate/AggregatePayOrderDetail'),
  ),
  BuzWithdrawAccount: screen('提现账户', 'MerchantAccounts', () => import('./wallet/accounts/WithdrawAccounts')),
  BuzSettlementAccount: screen('结算账户', 'SettlementAccount', () => import('./wallet/settlement/SettlementAccount')),
  BuzAddWithdrawAccount: screen(
    '添加提现账户',
    'AddMerchantAccount',
    () => import('./wallet/accounts/AddMerchantAccount'),
    { tone: 'white' },
  ),
  BuzAddAgentWithdrawAccount: screen(
    '添加代理商银行卡',
    'AddAgentAccount',
    () => import('./wallet/accounts/AddAgentAccount'),
    { tone: 'white' },
  ),
  BuzAgentWithdrawAccount: screen(
    '代理商提现账户',
    'AgentAccounts',
    () => import('./wallet/accounts/WithdrawAccounts'),
  ),
  BuzUnifiedWithdraw: consumer.UnifiedWithdraw,
  BuzUnifiedWithdrawRecords: consumer.UnifiedWithdrawRecords,
  DepositPay: screen('缴纳保证金', 'DepositPay', () => import('./wallet/DepositPay')),

  // Shop and goods
  ShopSettings: screen('店铺设置', 'ShopSettings', () => import('./shop/settings/ShopSettings')),
  MyShopList: screen('我的店铺', 'MyShopList', () => import('./shop/shops/MyShopList')),
  BindNewShop: screen('绑定新店铺', 'BindNewShop', () => import('./shop/shops/BindNewShop')),
  ShopGoods: screen('商品管理', 'ShopGoods', () => import('./goods/ShopGoods')),
  ShopGoodsDetail: screen('商品详情', 'ShopGoodsDetail', () => import('./goods/ShopGoodsDetail')),
  ShopGoodsEdit: screen('编辑商品', 'ShopGoodsEdit', () => import('./goods/edit/ShopGoodsEdit'), {
    heading: ({ product }) => (product ? '编辑商品' : '添加商品'),
  }),
  MaterialLibrary: screen('素材库', 'MaterialLibrary', () => import('./goods/materials/MaterialLibrary')),
  ReviewManage: screen('评价管理', 'ReviewManage', () => import('./shop/reviews/ReviewManage')),
  VideoManage: screen('视频管理', 'VideoManage', () => import('./videos/VideoManage')),
  ReplenishDetail: screen('补货提醒', 'ReplenishDetail', () => import('./shop/lists/ReplenishDetail')),
  TodoDetail: screen('待办事项', 'TodoDetail', () => import('./shop/lists/TodoDetail')),
  NotificationDetail: screen('官方通知', 'NotificationDetail', () => import('./shop/lists/NotificationDetail')),

  // Orders and collection
  ScanReceive: screen('扫一扫收款', 'ScanReceive', () => import('./till/ScanReceive')),
  QRReceive: screen('二维码收款', 'QRReceive', () => import('./till/QRReceive')),
  ShopOrders: screen('店铺订单', 'ShopOrders', () => import('./orders/samples/ShopOrders'), {
    heading: ({ initialOrderId }) => (initialOrderId ? '订单详情' : '店铺订单'),
  }),
  ShopOrderDetail: shopOrder,
  OrderDetail: shopOrder,
  OrderReceiving: screen('接单中心', 'OrderReceiving', () => import('./orders/samples/OrderReceiving')),
  RiderTrack: screen('骑手轨迹', 'RiderTrack', () => import('./orders/samples/RiderTrack')),
  LogisticsDetail: screen('物流详情', 'LogisticsDetail', () => import('./orders/samples/LogisticsDetail')),
  ShopOfflineOrders: screen('线下订单', 'ShopOfflineOrders', () => import('./orders/ShopOfflineOrders'), {
    heading: ({ initialOrderId, initialOrderNo }) => (initialOrderId || initialOrderNo ? '线下订单详情' : '线下订单'),
  }),
  ShopOfflineOrderDetail: screen(
    '线下订单详情',
    'ShopOfflineOrderDetail',
    () => import('./orders/ShopOfflineOrderDetail'),
  ),
  ShopPaymentCode: screen('收钱', 'ShopPaymentCode', () => import('./till/ShopPaymentCode')),
  ShopOfflineProfitSetting: screen(
    '线下订单积分比',
    'ShopOfflineProfitSetting',
    () => import('./orders/ShopOfflineProfitSetting'),
  ),

  // Procurement and marketing
  ShopWindow: screen('店铺橱窗', 'ShopWindow', () => import('./marketing/shelf/ShopWindow')),
  UnionMall: screen('联盟商城', 'UnionMall', () => import('./marketing/union/UnionMall')),
  UnionSelect: screen('联盟选品', 'UnionSelect', () => import('./marketing/union/UnionSelect')),
  UnionProductDetail: screen('商品详情', 'UnionProductDetail', () => import('./marketing/union/UnionProductDetail')),
  UnionOrders: screen('联盟订单', 'UnionOrders', () => import('./marketing/union/UnionOrders')),
  ActivityManage: screen('活动管理', 'ActivityManage', () => import('./marketing/activities/ActivityManage')),
  MemberRenewal: screen('会员续费', 'MemberRenewal', () => import('./marketing/membership/MemberRenewal')),
  PromotionService: screen('推广投放', 'PromotionService', () => import('./marketing/promotion/PromotionService')),
  PromotionOrders: screen('推广曝光订单', 'PromotionOrders', () => import('./marketing/promotion/PromotionOrders')),
  PromotionOrderDetail: screen(
    '订单详情',
    'PromotionOrderDetail',
    () => import('./marketing/promotion/PromotionOrderDetail'),
    { heading: ({ order }) => (order ? '推广订单详情' : '订单详情') },
  ),
  TerminalMall: screen('Lumora物料商城', 'TerminalMall', () => import('./mall/TerminalMall')),
  TerminalProductDetail: screen('商品详情', 'TerminalProductDetail', () => import('./mall/TerminalProductDetail'), {
    tone: 'white',
    heading: '',
  }),
  TerminalCart: screen('购物车', 'TerminalCartScreen', () => import('./mall/TerminalCartScreen')),
  TerminalCheckout: screen('确认订单', 'TerminalCheckout', () => import('./mall/checkout/TerminalCheckout')),
  TerminalOrders: screen('Lumora物料商城订单', 'TerminalOrders', () => import('./mall/orders/TerminalOrders')),
  TerminalOrderDetail: screen('订单详情', 'TerminalOrderDetail', () => import('./mall/orders/TerminalOrderDetail')),
  BuzAddress: consumer.Address,
  BuzAddAddress: consumer.AddAddress,

  // Agents and factories
  AgentWallet: screen('我的钱包', 'AgentWallet', () => import('./agent/money/AgentWallet')),
  AgentWalletDetails: screen('账变明细', 'AgentWalletDetails', () => import('./agent/money/AgentWalletDetails')),
  AgentTransactionDetail: screen(
    '账单详情',
    'AgentTransactionDetail',
    () => import('./agent/money/AgentTransactionDetail'),
  ),
  AgentShopDetail: screen('店铺详情', 'AgentShopDetail', () => import('./agent/shops/AgentShopDetail')),
  FactoryWallet: screen('我的钱包', 'FactoryWallet', () => import('./factory/money/FactoryWallet')),
  FactoryWalletDetails: screen(
    '订单明细',
    'FactoryWalletDetails',
    () => import('./factory/money/FactoryWalletDetails'),
    { heading: ({ type }) => (!type || type === 'union' ? '联盟订单明细' : '') },
  ),
  FactoryOrderDetail: screen('订单详情', 'FactoryOrderDetail', () => import('./factory/orders/FactoryOrderDetail')),
  FactoryTransactionDetail: screen(
    '交易详情',
    'FactoryTransactionDetail',
    () => import('./factory/money/FactoryTransactionDetail'),
  ),
  FactoryGoodsDetail: screen('商品详情', 'FactoryGoodsDetail', () => import('./factory/goods/FactoryGoodsDetail')),

  // Applications and contracts
  AgentApply: screen('代理商', 'AgentApply', () => import('./applications/agent/AgentApply')),
  MerchantApply: screen('店铺商家', 'MerchantApply', () => import('./applications/merchant/MerchantApply')),
  FactoryApply: screen('工厂申请', 'FactoryApply', () => import('./applications/factory/FactoryApply'), {
    tone: 'white',
  }),
  ApplicationRecord: screen('申请记录', 'ApplicationRecord', () => import('./applications/records/ApplicationRecord')),
  MyContract: screen('我的合同', 'MyContract', () => import('./applications/contracts/MyContract')),

  // Consumer screens that open within the business side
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
  Login: entrance,
});
