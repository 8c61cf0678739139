import { screen, type ScreenEntry } from '../components/navigation/screen';
import type { BuzStackParamList } from '../services/navigation/businessRoutes';
import type { RootStackParamList } from '../services/navigation/routes';
import { buzMainTabs } from './buzMainTabs';

/** The consumer's own entries, so that a screen which stands on both sides is named once. `Message` is a tab. */
export type ConsumerScreens = Record<keyof RootStackParamList | 'Message', ScreenEntry>;

const entrance = screen('商家入口', { tone: 'entrance', parts: [], heading: '' }, () =>
  import('./shell/BuzLogin').then((module) => module.BuzLogin),
);

/** Under two names: chats know it by the second. */
const shopOrder = screen('订单详情', { parts: ['cards'] }, () =>
  import('./orders/samples/ShopOrderDetail').then((module) => module.ShopOrderDetail),
);

/** The screen behind each route of the business side, area by area, as `rootScreens` has them for the consumer's. */
export const buzScreens = (consumer: ConsumerScreens): Record<keyof BuzStackParamList, ScreenEntry> => ({
  // Ways in, and the account
  BuzLogin: entrance,
  BuzMainTabs: buzMainTabs(consumer.Message, entrance),
  BuzAbout: screen('关于商家Brennix', { parts: [200, 'settings'] }, () =>
    import('./shell/BuzAbout').then((module) => module.BuzAbout),
  ),
  ChangePassword: screen('修改密码', { tone: 'white', parts: ['form'] }, () =>
    import('./shell/ChangePassword').then((module) => module.ChangePassword),
  ),
  BuzAccountSecurity: screen('账户安全', { parts: [120, 'settings'] }, () =>
    import('./shell/BuzAccountSecurity').then((module) => module.BuzAccountSecurity),
  ),
  LanguageSettings: screen('语言设置', { parts: ['settings'] }, () =>
    import('./shell/LanguageSettings').then((module) => module.LanguageSettings),
  ),
  BuzServiceAgreement: screen('商家服务协议', { tone: 'white', parts: ['article'] }, () =>
    import('./shell/agreements').then((module) => module.BuzServiceAgreement),
  ),
  BuzPrivacyPolicy: screen('隐私策略', { tone: 'white', parts: ['article'] }, () =>
    import('./shell/agreements').then((module) => module.BuzPrivacyPolicy),
  ),
  BuzForgotPassword: screen('找回密码', { tone: 'white', parts: [112, 'form'], heading: '' }, () =>
    import('./shell/BuzForgotPassword').then((module) => module.BuzForgotPassword),
  ),
  HelpCenter: screen('帮助中心', { parts: [44, 'settings'] }, () =>
    import('./service/HelpCenter').then((module) => module.HelpCenter),
  ),
  CustomerService: screen('客服小助手', { parts: ['talk'] }, () =>
    import('./service/CustomerService').then((module) => module.CustomerService),
  ),
  Feedback: screen('意见反馈', { tone: 'white', parts: ['form'] }, () =>
    import('./service/Feedback').then((module) => module.Feedback),
  ),

  // Wallet
  BuzWallet: screen('钱包', { parts: [204, 280] }, () => import('./wallet/Wallet').then((module) => module.Wallet)),
  BuzDividendRight: screen('分红权明细', { parts: ['chips', 44, 'cards'] }, () =>
    import('./wallet/BuzDividendRight').then((module) => module.BuzDividendRight),
  ),
  WalletDetails: screen('详细明细', { parts: [320, 'rows'] }, () =>
    import('./wallet/ledger/WalletDetails').then((module) => module.WalletDetails),
  ),
  BuzWalletTransactionDetail: screen('账变详情', { parts: [360] }, () =>
    import('./wallet/ledger/TransactionDetail').then((module) => module.TransactionDetail),
  ),
  AggregatePayOrders: screen('聚合支付订单', { parts: [232, 'cards'] }, () =>
    import('./wallet/aggregate/AggregatePayOrders').then((module) => module.AggregatePayOrders),
  ),
  AggregatePayOrderDetail: screen('订单详情', { parts: [360] }, () =>
    import('./wallet/aggregate/AggregatePayOrderDetail').then((module) => module.AggregatePayOrderDetail),
  ),
  BuzWithdrawAccount: screen('提现账户', { parts: ['cards'] }, () =>
    import('./wallet/accounts/WithdrawAccounts').then((module) => module.MerchantAccounts),
  ),
  BuzSettlementAccount: screen('结算账户', { parts: ['detail'] }, () =>
    import('./wallet/settlement/SettlementAccount').then((module) => module.SettlementAccount),
  ),
  BuzAddWithdrawAccount: screen('添加提现账户', { tone: 'white', parts: ['form'] }, () =>
    import('./wallet/accounts/AddMerchantAccount').then((module) => module.AddMerchantAccount),
  ),
  BuzAddAgentWithdrawAccount: screen('添加代理商银行卡', { tone: 'white', parts: ['form'] }, () =>
    import('./wallet/accounts/AddAgentAccount').then((module) => module.AddAgentAccount),
  ),
  BuzAgentWithdrawAccount: screen('代理商提现账户', { parts: ['cards'] }, () =>
    import('./wallet/accounts/WithdrawAccounts').then((module) => module.AgentAccounts),
  ),
  BuzUnifiedWithdraw: consumer.UnifiedWithdraw,
  BuzUnifiedWithdrawRecords: consumer.UnifiedWithdrawRecords,
  DepositPay: screen('缴纳保证金', { parts: ['detail'] }, () =>
    import('./wallet/DepositPay').then((module) => module.DepositPay),
  ),

  // Shop and goods
  ShopSettings: screen('店铺设置', { parts: [280, 200, 200] }, () =>
    import('./shop/settings/ShopSettings').then((module) => module.ShopSettings),
  ),
  MyShopList: screen('我的店铺', { parts: ['cards'] }, () =>
    import('./shop/shops/MyShopList').then((module) => module.MyShopList),
  ),
  BindNewShop: screen('绑定新店铺', { parts: [200, 52] }, () =>
    import('./shop/shops/BindNewShop').then((module) => module.BindNewShop),
  ),
  ShopGoods: screen('商品管理', { parts: [44, 40, 'cards'] }, () =>
    import('./goods/ShopGoods').then((module) => module.ShopGoods),
  ),
  ShopGoodsDetail: screen('商品详情', { parts: ['detail'] }, () =>
    import('./goods/ShopGoodsDetail').then((module) => module.ShopGoodsDetail),
  ),
  ShopGoodsEdit: screen(
    '编辑商品',
    { parts: [280, 200, 200], heading: ({ product }) => (product ? '编辑商品' : '添加商品') },
    () => import('./goods/edit/ShopGoodsEdit').then((module) => module.ShopGoodsEdit),
  ),
  MaterialLibrary: screen('素材库', { parts: [44, 44, 'chips', 280] }, () =>
    import('./goods/materials/MaterialLibrary').then((module) => module.MaterialLibrary),
  ),
  ReviewManage: screen('评价管理', { parts: [120, 44, 'chips', 'cards'] }, () =>
    import('./shop/reviews/ReviewManage').then((module) => module.ReviewManage),
  ),
  VideoManage: screen('视频管理', { parts: ['rows'] }, () =>
    import('./videos/VideoManage').then((module) => module.VideoManage),
  ),
  ReplenishDetail: screen('补货提醒', { parts: ['cards'] }, () =>
    import('./shop/lists/ReplenishDetail').then((module) => module.ReplenishDetail),
  ),
  TodoDetail: screen('待办事项', { parts: ['cards'] }, () =>
    import('./shop/lists/TodoDetail').then((module) => module.TodoDetail),
  ),
  NotificationDetail: screen('官方通知', { parts: ['cards'] }, () =>
    import('./shop/lists/NotificationDetail').then((module) => module.NotificationDetail),
  ),

  // Orders and collection
  ScanReceive: screen('扫一扫收款', { parts: [132, 132, 52] }, () =>
    import('./till/ScanReceive').then((module) => module.ScanReceive),
  ),
  QRReceive: screen('二维码收款', { parts: [132, 72, 52] }, () =>
    import('./till/QRReceive').then((module) => module.QRReceive),
  ),
  ShopOrders: screen('店铺订单', { parts: [44, 40, 'cards'] }, () =>
    import('./orders/samples/ShopOrders').then((module) => module.ShopOrders),
  ),
  ShopOrderDetail: shopOrder,
  OrderDetail: shopOrder,
  OrderReceiving: screen('接单中心', { parts: ['chips', 'cards'] }, () =>
    import('./orders/samples/OrderReceiving').then((module) => module.OrderReceiving),
  ),
  RiderTrack: screen('骑手轨迹', { parts: ['detail'] }, () =>
    import('./orders/samples/RiderTrack').then((module) => module.RiderTrack),
  ),
  LogisticsDetail: screen('物流详情', { parts: [148, 'rows'] }, () =>
    import('./orders/samples/LogisticsDetail').then((module) => module.LogisticsDetail),
  ),
  ShopOfflineOrders: screen('线下订单', { parts: [44, 'chips', 'chips', 'chips', 'cards'] }, () =>
    import('./orders/ShopOfflineOrders').then((module) => module.ShopOfflineOrders),
  ),
  ShopOfflineOrderDetail: screen('线下订单详情', { parts: [360] }, () =>
    import('./orders/ShopOfflineOrderDetail').then((module) => module.ShopOfflineOrderDetail),
  ),
  ShopPaymentCode: screen('收钱', { parts: [440, 64, 72] }, () =>
    import('./till/ShopPaymentCode').then((module) => module.ShopPaymentCode),
  ),
  ShopOfflineProfitSetting: screen('线下订单积分比', { parts: [136, 52] }, () =>
    import('./orders/ShopOfflineProfitSetting').then((module) => module.ShopOfflineProfitSetting),
  ),

  // Procurement and marketing
  ShopWindow: screen('店铺橱窗', { parts: [88, 44, 'cards'] }, () =>
    import('./marketing/shelf/ShopWindow').then((module) => module.ShopWindow),
  ),
  UnionMall: screen('联盟商城', { parts: [124, 84, 64, 44, 'chips', 'cards'] }, () =>
    import('./marketing/union/UnionMall').then((module) => module.UnionMall),
  ),
  UnionSelect: screen('联盟选品', { parts: [44, 40, 'chips', 280] }, () =>
    import('./marketing/union/UnionSelect').then((module) => module.UnionSelect),
  ),
  UnionProductDetail: screen('商品详情', { parts: ['detail'] }, () =>
    import('./marketing/union/UnionProductDetail').then((module) => module.UnionProductDetail),
  ),
  UnionOrders: screen('联盟订单', { parts: ['chips', 88, 'cards'] }, () =>
    import('./marketing/union/UnionOrders').then((module) => module.UnionOrders),
  ),
  ActivityManage: screen('活动管理', { parts: ['chips', 'cards'] }, () =>
    import('./marketing/activities/ActivityManage').then((module) => module.ActivityManage),
  ),
  MemberRenewal: screen('会员续费', { parts: [96, 220, 'settings'] }, () =>
    import('./marketing/membership/MemberRenewal').then((module) => module.MemberRenewal),
  ),
  PromotionService: screen('推广投放', { parts: [232, 'form'] }, () =>
    import('./marketing/promotion/PromotionService').then((module) => module.PromotionService),
  ),
  PromotionOrders: screen('推广曝光订单', { parts: ['chips', 'cards'] }, () =>
    import('./marketing/promotion/PromotionOrders').then((module) => module.PromotionOrders),
  ),
  PromotionOrderDetail: screen(
    '订单详情',
    { parts: ['cards'], heading: ({ order }) => (order ? '推广订单详情' : '订单详情') },
    () => import('./marketing/promotion/PromotionOrderDetail').then((module) => module.PromotionOrderDetail),
  ),
  TerminalMall: screen('Lumora物料商城', { parts: [44, 'chips', 'chips', 280] }, () =>
    import('./mall/TerminalMall').then((module) => module.TerminalMall),
  ),
  TerminalProductDetail: screen('商品详情', { tone: 'white', parts: ['photo', 'article'], heading: '' }, () =>
    import('./mall/TerminalProductDetail').then((module) => module.TerminalProductDetail),
  ),
  TerminalCart: screen('购物车', { parts: ['cards'] }, () =>
    import('./mall/TerminalCartScreen').then((module) => module.TerminalCartScreen),
  ),
  TerminalCheckout: screen('确认订单', { parts: ['settings'] }, () =>
    import('./mall/checkout/TerminalCheckout').then((module) => module.TerminalCheckout),
  ),
  TerminalOrders: screen('Lumora物料商城订单', { parts: [40, 'cards'] }, () =>
    import('./mall/orders/TerminalOrders').then((module) => module.TerminalOrders),
  ),
  TerminalOrderDetail: screen('订单详情', { parts: ['settings'] }, () =>
    import('./mall/orders/TerminalOrderDetail').then((module) => module.TerminalOrderDetail),
  ),
  BuzAddress: consumer.Address,
  BuzAddAddress: consumer.AddAddress,

  // Agents and factories
  AgentWallet: screen('我的钱包', { parts: [188, 'rows'] }, () =>
    import('./agent/money/AgentWallet').then((module) => module.AgentWallet),
  ),
  AgentWalletDetails: screen('账变明细', { parts: ['chips', 280, 'rows'] }, () =>
    import('./agent/money/AgentWalletDetails').then((module) => module.AgentWalletDetails),
  ),
  AgentTransactionDetail: screen('账单详情', { parts: [480] }, () =>
    import('./agent/money/AgentTransactionDetail').then((module) => module.AgentTransactionDetail),
  ),
  AgentShopDetail: screen('店铺详情', { parts: [148, 'chips', 88, 'rows'] }, () =>
    import('./agent/shops/AgentShopDetail').then((module) => module.AgentShopDetail),
  ),
  FactoryWallet: screen('我的钱包', { parts: [44, 212, 'cards'] }, () =>
    import('./factory/money/FactoryWallet').then((module) => module.FactoryWallet),
  ),
  FactoryWalletDetails: screen(
    '订单明细',
    { parts: ['rows'], heading: ({ type }) => (!type || type === 'union' ? '联盟订单明细' : '') },
    () => import('./factory/money/FactoryWalletDetails').then((module) => module.FactoryWalletDetails),
  ),
  FactoryOrderDetail: screen('订单详情', { parts: ['cards'] }, () =>
    import('./factory/orders/FactoryOrderDetail').then((module) => module.FactoryOrderDetail),
  ),
  FactoryTransactionDetail: screen('交易详情', { parts: [360] }, () =>
    import('./factory/money/FactoryTransactionDetail').then((module) => module.FactoryTransactionDetail),
  ),
  FactoryGoodsDetail: screen('商品详情', { parts: ['detail'] }, () =>
    import('./factory/goods/FactoryGoodsDetail').then((module) => module.FactoryGoodsDetail),
  ),

  // Applications and contracts
  AgentApply: screen('代理商', { parts: [200, 72, 72] }, () =>
    import('./applications/agent/AgentApply').then((module) => module.AgentApply),
  ),
  MerchantApply: screen('店铺商家', { parts: [200, 72, 72] }, () =>
    import('./applications/merchant/MerchantApply').then((module) => module.MerchantApply),
  ),
  FactoryApply: screen('工厂申请', { tone: 'white', parts: [56, 'form'] }, () =>
    import('./applications/factory/FactoryApply').then((module) => module.FactoryApply),
  ),
  ApplicationRecord: screen('申请记录', { parts: ['chips', 'chips', 'cards'] }, () =>
    import('./applications/records/ApplicationRecord').then((module) => module.ApplicationRecord),
  ),
  MyContract: screen('我的合同', { parts: [40, 'cards'] }, () =>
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
