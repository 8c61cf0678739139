import { screen, type ScreenEntry } from '../components/navigation/screen';
import type { BuzStackParamList } from '../services/navigation/businessRoutes';
import type { RootStackParamList } from '../services/navigation/routes';
import { buzMainTabs } from './buzMainTabs';

/** The consumer's own entries, so that a screen which stands on both sides is named once. `Message` is a tab. */
export type ConsumerScreens = Record<keyof RootStackParamList | 'Message', ScreenEntry>;

const entrance = screen('商家入口', () => import('./shell/BuzLogin').then((module) => module.BuzLogin), {
  tone: 'entrance',
  heading: '',
});

/** Under two names: chats know it by the second. */
const shopOrder = screen('订单详情', () =>
  import('./orders/samples/ShopOrderDetail').then((module) => module.ShopOrderDetail),
);

/** The screen behind each route of the business side, area by area, as `rootScreens` has them for the consumer's. */
export const buzScreens = (consumer: ConsumerScreens): Record<keyof BuzStackParamList, ScreenEntry> => ({
  // Ways in, and the account
  BuzLogin: entrance,
  BuzMainTabs: buzMainTabs(consumer.Message),
  BuzAbout: screen('关于商家Brennix', () => import('./shell/BuzAbout').then((module) => module.BuzAbout)),
  ChangePassword: screen('修改密码', () => import('./shell/ChangePassword').then((module) => module.ChangePassword), {
    tone: 'white',
  }),
  BuzAccountSecurity: screen('账户安全', () =>
    import('./shell/BuzAccountSecurity').then((module) => module.BuzAccountSecurity),
  ),
  LanguageSettings: screen('语言设置', () =>
    import('./shell/LanguageSettings').then((module) => module.LanguageSettings),
  ),
  BuzServiceAgreement: screen(
    '商家服务协议',
    () => import('./shell/agreements').then((module) => module.BuzServiceAgreement),
    { tone: 'white' },
  ),
  BuzPrivacyPolicy: screen('隐私策略', () => import('./shell/agreements').then((module) => module.BuzPrivacyPolicy), {
    tone: 'white',
  }),
  BuzForgotPassword: screen(
    '找回密码',
    () => import('./shell/BuzForgotPassword').then((module) => module.BuzForgotPassword),
    { tone: 'white', heading: '' },
  ),
  HelpCenter: screen('帮助中心', () => import('./service/HelpCenter').then((module) => module.HelpCenter)),
  CustomerService: screen('客服小助手', () =>
    import('./service/CustomerService').then((module) => module.CustomerService),
  ),
  Feedback: screen('意见反馈', () => import('./service/Feedback').then((module) => module.Feedback), { tone: 'white' }),

  // Wallet
  BuzWallet: screen('钱包', () => import('./wallet/Wallet').then((module) => module.Wallet)),
  BuzDividendRight: screen('分红权明细', () =>
    import('./wallet/BuzDividendRight').then((module) => module.BuzDividendRight),
  ),
  WalletDetails: screen('详细明细', () =>
    import('./wallet/ledger/WalletDetails').then((module) => module.WalletDetails),
  ),
  BuzWalletTransactionDetail: screen('账变详情', () =>
    import('./wallet/ledger/TransactionDetail').then((module) => module.TransactionDetail),
  ),
  AggregatePayOrders: screen('聚合支付订单', () =>
    import('./wallet/aggregate/AggregatePayOrders').then((module) => module.AggregatePayOrders),
  ),
  AggregatePayOrderDetail: screen('订单详情', () =>
    import('./wallet/aggregate/AggregatePayOrderDetail').then((module) => module.AggregatePayOrderDetail),
  ),
  BuzWithdrawAccount: screen('提现账户', () =>
    import('./wallet/accounts/WithdrawAccounts').then((module) => module.MerchantAccounts),
  ),
  BuzSettlementAccount: screen('结算账户', () =>
    import('./wallet/settlement/SettlementAccount').then((module) => module.SettlementAccount),
  ),
  BuzAddWithdrawAccount: screen(
    '添加提现账户',
    () => import('./wallet/accounts/AddMerchantAccount').then((module) => module.AddMerchantAccount),
    { tone: 'white' },
  ),
  BuzAddAgentWithdrawAccount: screen(
    '添加代理商银行卡',
    () => import('./wallet/accounts/AddAgentAccount').then((module) => module.AddAgentAccount),
    { tone: 'white' },
  ),
  BuzAgentWithdrawAccount: screen('代理商提现账户', () =>
    import('./wallet/accounts/WithdrawAccounts').then((module) => module.AgentAccounts),
  ),
  BuzUnifiedWithdraw: consumer.UnifiedWithdraw,
  BuzUnifiedWithdrawRecords: consumer.UnifiedWithdrawRecords,
  DepositPay: screen('缴纳保证金', () => import('./wallet/DepositPay').then((module) => module.DepositPay)),

  // Shop and goods
  ShopSettings: screen('店铺设置', () => import('./shop/settings/ShopSettings').then((module) => module.ShopSettings)),
  MyShopList: screen('我的店铺', () => import('./shop/shops/MyShopList').then((module) => module.MyShopList)),
  BindNewShop: screen('绑定新店铺', () => import('./shop/shops/BindNewShop').then((module) => module.BindNewShop)),
  ShopGoods: screen('商品管理', () => import('./goods/ShopGoods').then((module) => module.ShopGoods)),
  ShopGoodsDetail: screen('商品详情', () => import('./goods/ShopGoodsDetail').then((module) => module.ShopGoodsDetail)),
  ShopGoodsEdit: screen('编辑商品', () => import('./goods/edit/ShopGoodsEdit').then((module) => module.ShopGoodsEdit), {
    heading: ({ product }) => (product ? '编辑商品' : '添加商品'),
  }),
  MaterialLibrary: screen('素材库', () =>
    import('./goods/materials/MaterialLibrary').then((module) => module.MaterialLibrary),
  ),
  ReviewManage: screen('评价管理', () => import('./shop/reviews/ReviewManage').then((module) => module.ReviewManage)),
  VideoManage: screen('视频管理', () => import('./videos/VideoManage').then((module) => module.VideoManage)),
  ReplenishDetail: screen('补货提醒', () =>
    import('./shop/lists/ReplenishDetail').then((module) => module.ReplenishDetail),
  ),
  TodoDetail: screen('待办事项', () => import('./shop/lists/TodoDetail').then((module) => module.TodoDetail)),
  NotificationDetail: screen('官方通知', () =>
    import('./shop/lists/NotificationDetail').then((module) => module.NotificationDetail),
  ),

  // Orders and collection
  ScanReceive: screen('扫一扫收款', () => import('./till/ScanReceive').then((module) => module.ScanReceive)),
  QRReceive: screen('二维码收款', () => import('./till/QRReceive').then((module) => module.QRReceive)),
  ShopOrders: screen('店铺订单', () => import('./orders/samples/ShopOrders').then((module) => module.ShopOrders), {
    heading: ({ initialOrderId }) => (initialOrderId ? '订单详情' : '店铺订单'),
  }),
  ShopOrderDetail: shopOrder,
  OrderDetail: shopOrder,
  OrderReceiving: screen('接单中心', () =>
    import('./orders/samples/OrderReceiving').then((module) => module.OrderReceiving),
  ),
  RiderTrack: screen('骑手轨迹', () => import('./orders/samples/RiderTrack').then((module) => module.RiderTrack)),
  LogisticsDetail: screen('物流详情', () =>
    import('./orders/samples/LogisticsDetail').then((module) => module.LogisticsDetail),
  ),
  ShopOfflineOrders: screen(
    '线下订单',
    () => import('./orders/ShopOfflineOrders').then((module) => module.ShopOfflineOrders),
    {
      heading: ({ initialOrderId, initialOrderNo }) => (initialOrderId || initialOrderNo ? '线下订单详情' : '线下订单'),
    },
  ),
  ShopOfflineOrderDetail: screen('线下订单详情', () =>
    import('./orders/ShopOfflineOrderDetail').then((module) => module.ShopOfflineOrderDetail),
  ),
  ShopPaymentCode: screen('收钱', () => import('./till/ShopPaymentCode').then((module) => module.ShopPaymentCode)),
  ShopOfflineProfitSetting: screen('线下订单积分比', () =>
    import('./orders/ShopOfflineProfitSetting').then((module) => module.ShopOfflineProfitSetting),
  ),

  // Procurement and marketing
  ShopWindow: screen('店铺橱窗', () => import('./marketing/shelf/ShopWindow').then((module) => module.ShopWindow)),
  UnionMall: screen('联盟商城', () => import('./marketing/union/UnionMall').then((module) => module.UnionMall)),
  UnionSelect: screen('联盟选品', () => import('./marketing/union/UnionSelect').then((module) => module.UnionSelect)),
  UnionProductDetail: screen('商品详情', () =>
    import('./marketing/union/UnionProductDetail').then((module) => module.UnionProductDetail),
  ),
  UnionOrders: screen('联盟订单', () => import('./marketing/union/UnionOrders').then((module) => module.UnionOrders)),
  ActivityManage: screen('活动管理', () =>
    import('./marketing/activities/ActivityManage').then((module) => module.ActivityManage),
  ),
  MemberRenewal: screen('会员续费', () =>
    import('./marketing/membership/MemberRenewal').then((module) => module.MemberRenewal),
  ),
  PromotionService: screen('推广投放', () =>
    import('./marketing/promotion/PromotionService').then((module) => module.PromotionService),
  ),
  PromotionOrders: screen('推广曝光订单', () =>
    import('./marketing/promotion/PromotionOrders').then((module) => module.PromotionOrders),
  ),
  PromotionOrderDetail: screen(
    '订单详情',
    () => import('./marketing/promotion/PromotionOrderDetail').then((module) => module.PromotionOrderDetail),
    { heading: ({ order }) => (order ? '推广订单详情' : '订单详情') },
  ),
  TerminalMall: screen('Lumora物料商城', () => import('./mall/TerminalMall').then((module) => module.TerminalMall)),
  TerminalProductDetail: screen(
    '商品详情',
    () => import('./mall/TerminalProductDetail').then((module) => module.TerminalProductDetail),
    { tone: 'white', heading: '' },
  ),
  TerminalCart: screen('购物车', () => import('./mall/TerminalCartScreen').then((module) => module.TerminalCartScreen)),
  TerminalCheckout: screen('确认订单', () =>
    import('./mall/checkout/TerminalCheckout').then((module) => module.TerminalCheckout),
  ),
  TerminalOrders: screen('Lumora物料商城订单', () =>
    import('./mall/orders/TerminalOrders').then((module) => module.TerminalOrders),
  ),
  TerminalOrderDetail: screen('订单详情', () =>
    import('./mall/orders/TerminalOrderDetail').then((module) => module.TerminalOrderDetail),
  ),
  BuzAddress: consumer.Address,
  BuzAddAddress: consumer.AddAddress,

  // Agents and factories
  AgentWallet: screen('我的钱包', () => import('./agent/money/AgentWallet').then((module) => module.AgentWallet)),
  AgentWalletDetails: screen('账变明细', () =>
    import('./agent/money/AgentWalletDetails').then((module) => module.AgentWalletDetails),
  ),
  AgentTransactionDetail: screen('账单详情', () =>
    import('./agent/money/AgentTransactionDetail').then((module) => module.AgentTransactionDetail),
  ),
  AgentShopDetail: screen('店铺详情', () =>
    import('./agent/shops/AgentShopDetail').then((module) => module.AgentShopDetail),
  ),
  FactoryWallet: screen('我的钱包', () =>
    import('./factory/money/FactoryWallet').then((module) => module.FactoryWallet),
  ),
  FactoryWalletDetails: screen(
    '订单明细',
    () => import('./factory/money/FactoryWalletDetails').then((module) => module.FactoryWalletDetails),
    { heading: ({ type }) => (!type || type === 'union' ? '联盟订单明细' : '') },
  ),
  FactoryOrderDetail: screen('订单详情', () =>
    import('./factory/orders/FactoryOrderDetail').then((module) => module.FactoryOrderDetail),
  ),
  FactoryTransactionDetail: screen('交易详情', () =>
    import('./factory/money/FactoryTransactionDetail').then((module) => module.FactoryTransactionDetail),
  ),
  FactoryGoodsDetail: screen('商品详情', () =>
    import('./factory/goods/FactoryGoodsDetail').then((module) => module.FactoryGoodsDetail),
  ),

  // Applications and contracts
  AgentApply: screen('代理商', () => import('./applications/agent/AgentApply').then((module) => module.AgentApply)),
  MerchantApply: screen('店铺商家', () =>
    import('./applications/merchant/MerchantApply').then((module) => module.MerchantApply),
  ),
  FactoryApply: screen(
    '工厂申请',
    () => import('./applications/factory/FactoryApply').then((module) => module.FactoryApply),
    { tone: 'white' },
  ),
  ApplicationRecord: screen('申请记录', () =>
    import('./applications/records/ApplicationRecord').then((module) => module.ApplicationRecord),
  ),
  MyContract: screen('我的合同', () =>
    import('./applications/contracts/MyContract').then((module) => module.MyContract),
  ),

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
