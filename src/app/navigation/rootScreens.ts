import { readText } from '../../api/core/fields';
import { publicScreen, screen, type ScreenEntry } from '../../components/navigation/screen';
import { noticeAccount } from '../../domains/chat/noticeAccounts';
import type { RootStackParamList } from '../../services/navigation/routes';
import { TabNavigator, TABS } from './TabNavigator';

/** A tab here, and on the business side, too. */
const messages: ScreenEntry = { title: '消息', component: TABS.find(({ name }) => name === 'Message')!.component };

/**
 * The screen behind each route of the root stack, area by area, with the name that a browser's tab bears. A screen's code is
 * loaded when it is opened.
 */
export const rootScreens: Record<keyof RootStackParamList, ScreenEntry> = {
  // Home and sign-in
  MainTabs: { title: '首页', component: TabNavigator, outlivesPeople: true },
  Login: {
    ...screen('登录', () => import('../../screens/signIn/Login').then((module) => module.Login), {
      tone: 'white',
      heading: '',
    }),
    outlivesPeople: true,
  },
  ForgotPassword: publicScreen(
    '找回密码',
    () => import('../../screens/signIn/ForgotPassword').then((module) => module.ForgotPassword),
    { tone: 'white', heading: '' },
  ),

  // The own account
  Settings: screen('设置', () => import('../../screens/settings/Settings').then((module) => module.Settings)),
  EditProfile: screen('修改个人资料', () =>
    import('../../screens/profile/EditProfile').then((module) => module.EditProfile),
  ),
  AccountSecurity: screen('账户安全', () =>
    import('../../domains/account/AccountSecurity').then((module) => module.AccountSecurity),
  ),
  RealNameAuth: screen('实名认证', () =>
    import('../../screens/realName/RealNameAuth').then((module) => module.RealNameAuth),
  ),
  DeviceManagement: screen('登录设备管理', () =>
    import('../../screens/devices/DeviceManagement').then((module) => module.DeviceManagement),
  ),
  LoginHistory: screen('登录记录', () =>
    import('../../screens/devices/LoginHistory').then((module) => module.LoginHistory),
  ),
  Address: screen('收货地址', () => import('../../screens/addresses/Address').then((module) => module.Address), {
    heading: ({ callbackId }) => (callbackId ? '选择收货地址' : '收货地址'),
  }),
  AddAddress: screen(
    '收货地址',
    () => import('../../screens/addresses/AddAddress').then((module) => module.AddAddress),
    { heading: ({ address }) => (address ? '编辑地址' : '添加地址') },
  ),
  About: publicScreen('关于我们', () => import('../../domains/account/About').then((module) => module.About)),
  PrivacyPolicy: publicScreen(
    '隐私策略',
    () => import('../../domains/account/Agreement').then((module) => module.PrivacyPolicy),
    { tone: 'white' },
  ),
  UserAgreement: publicScreen(
    '用户协议',
    () => import('../../domains/account/Agreement').then((module) => module.UserAgreement),
    { tone: 'white' },
  ),

  // Places
  CitySelect: screen('城市/区县/商场等地点', () =>
    import('../../screens/location/CitySelect').then((module) => module.CitySelect),
  ),
  MapPicker: screen('选择位置', () => import('../../screens/location/MapPicker').then((module) => module.MapPicker), {
    tone: 'white',
    heading: ({ title }) => title || '选择位置',
  }),

  // Shops and goods
  PlateListPage: publicScreen(
    '附近店铺',
    () => import('../../screens/shops/PlateListPage').then((module) => module.PlateListPage),
    { tone: 'white', heading: '' },
  ),
  ShopSearch: publicScreen('搜索', () => import('../../screens/shops/ShopSearch').then((module) => module.ShopSearch), {
    tone: 'white',
    heading: '',
  }),
  ShopSimpleDetail: publicScreen(
    '店铺详情',
    () => import('../../screens/shops/ShopSimpleDetail').then((module) => module.ShopSimpleDetail),
    { tone: 'coral' },
  ),
  ShopDetail: {
    ...screen('店铺', () => import('../../screens/storefront/ShopDetail').then((module) => module.ShopDetail), {
      tone: 'white',
      heading: '',
    }),
    // A merchant looks at what they have yet to store.
    forEverybody: ({ isPreview }) => !isPreview,
  },
  ProductDetail: publicScreen(
    '商品详情',
    () => import('../../screens/storefront/ProductDetail').then((module) => module.ProductDetail),
    { tone: 'white', heading: '' },
  ),
  TakeoutPage: publicScreen(
    '美食外卖',
    () => import('../../screens/bannerPages/TakeoutPage').then((module) => module.TakeoutPage),
    { tone: 'accent', heading: '' },
  ),
  CategoryList: publicScreen(
    '全部分类',
    () => import('../../screens/bannerPages/CategoryList').then((module) => module.CategoryList),
    { tone: 'white' },
  ),
  ActivityDetail: publicScreen(
    '活动详情',
    () => import('../../screens/bannerPages/ActivityDetail').then((module) => module.ActivityDetail),
    { tone: 'white', heading: '' },
  ),
  DynamicDetail: publicScreen(
    '动态详情',
    () => import('../../screens/bannerPages/DynamicDetail').then((module) => module.DynamicDetail),
    { tone: 'white', heading: '' },
  ),
  Favorite: screen('收藏', () => import('../../screens/kept/Favorite').then((module) => module.Favorite), {
    tone: 'white',
  }),
  History: screen('历史记录', () => import('../../screens/kept/History').then((module) => module.History), {
    tone: 'white',
  }),
  InAppWeb: publicScreen('网页', () => import('../../screens/bannerPages/InAppWeb').then((module) => module.InAppWeb), {
    tone: 'white',
    heading: '',
  }),
  MarketingPromo: publicScreen(
    '活动详情',
    () => import('../../screens/service/MarketingPromo').then((module) => module.MarketingPromo),
    { tone: 'white', heading: '' },
  ),

  // Paying at a counter
  ScanCode: publicScreen('扫一扫', () => import('../../screens/payment/ScanCode').then((module) => module.ScanCode), {
    tone: 'dark',
  }),
  PayWithCoupon: publicScreen('收银台', () =>
    import('../../screens/payment/PayWithCoupon').then((module) => module.PayWithCoupon),
  ),
  OfflineCashierPayResult: screen(
    '支付结果',
    () => import('../../screens/payment/OfflineCashierPayResult').then((module) => module.OfflineCashierPayResult),
    { tone: 'accent' },
  ),
  PaymentCode: screen('付款码', () => import('../../screens/wallet/PaymentCode').then((module) => module.PaymentCode)),

  // Wallet, orders and dividends
  Wallet: screen('钱包', () => import('../../screens/wallet/Wallet').then((module) => module.Wallet)),
  Coupon: screen('消费券', () => import('../../screens/wallet/coupons/Coupon').then((module) => module.Coupon), {
    tone: 'coral',
  }),
  CouponRecordDetail: screen('记录详情', () =>
    import('../../screens/wallet/coupons/CouponRecordDetail').then((module) => module.CouponRecordDetail),
  ),
  DividendRight: screen(
    '分红权明细',
    () => import('../../screens/wallet/dividends/DividendRight').then((module) => module.DividendRight),
    { heading: ({ regionId, regionName }) => (regionId ? `${regionName || '我的'}地区分红池订单` : '分红权明细') },
  ),
  ConsumptionTrajectory: screen('消费轨迹 · 分红进度', () =>
    import('../../screens/wallet/dividends/ConsumptionTrajectory').then((module) => module.ConsumptionTrajectory),
  ),
  DividendOrders: screen('本期我的分红订单', () =>
    import('../../screens/wallet/dividends/DividendOrders').then((module) => module.DividendOrders),
  ),
  OrderDividendSchedule: screen('订单分红', () =>
    import('../../screens/wallet/dividends/OrderDividendSchedule').then((module) => module.OrderDividendSchedule),
  ),
  Orders: screen('我的订单', () => import('../../screens/wallet/orders/Orders').then((module) => module.Orders), {
    heading: ({ openOfflineOrderId, openOfflineOrderNo }) =>
      openOfflineOrderId || openOfflineOrderNo ? '线下订单详情' : '我的订单',
  }),
  OfflineOrderDetail: screen('线下订单详情', () =>
    import('../../screens/wallet/orders/OfflineOrderDetail').then((module) => module.OfflineOrderDetail),
  ),
  OrderRate: screen('评价商品', () =>
    import('../../screens/wallet/orders/OrderRate').then((module) => module.OrderRate),
  ),
  BankCard: screen('银行卡', () => import('../../screens/wallet/cards/BankCard').then((module) => module.BankCard)),
  AddBankCard: screen(
    '添加银行卡',
    () => import('../../screens/wallet/cards/AddBankCard').then((module) => module.AddBankCard),
    { tone: 'white' },
  ),
  WithdrawCoupon: screen(
    '消费券提现',
    () => import('../../screens/wallet/withdraw/WithdrawCoupon').then((module) => module.WithdrawCoupon),
    { tone: 'white' },
  ),
  UnifiedWithdraw: screen(
    '提现',
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawScreen').then((module) => module.UnifiedWithdrawScreen),
    { tone: 'white', heading: ({ role }) => role === 'consumer' && '消费券提现' },
  ),
  UnifiedWithdrawRecords: screen(
    '提现记录',
    () =>
      import('../../screens/wallet/withdraw/UnifiedWithdrawRecordsScreen').then(
        (module) => module.UnifiedWithdrawRecordsScreen,
      ),
    { heading: ({ role }) => role === 'consumer' && '消费券提现记录' },
  ),

  // Chat
  SingleChat: screen('聊天', () => import('../../screens/chat/SingleChat').then((module) => module.SingleChat), {
    heading: ({ nickname }) => nickname || '好友',
  }),
  GroupChat: screen('群聊', () => import('../../screens/chat/group/GroupChat').then((module) => module.GroupChat), {
    heading: ({ groupName }) => groupName || '群聊',
    noted: true,
  }),
  ChatSettings: screen('聊天详情', () =>
    import('../../screens/chat/settings/ChatSettings').then((module) => module.ChatSettings),
  ),
  ChatSearch: screen(
    '查找聊天记录',
    () => import('../../screens/chat/ChatSearch').then((module) => module.ChatSearch),
    { tone: 'white', heading: '' },
  ),
  MyQRCode: screen('我的二维码', () => import('../../screens/chat/MyQRCode').then((module) => module.MyQRCode)),

  // People and notices
  Contacts: screen('通讯录', () => import('../../screens/people/contacts/Contacts').then((module) => module.Contacts), {
    tone: 'white',
  }),
  AddFriend: screen('添加好友', () => import('../../screens/people/AddFriend').then((module) => module.AddFriend), {
    tone: 'white',
  }),
  FriendDetail: screen('好友详情', () =>
    import('../../screens/people/friend/FriendDetail').then((module) => module.FriendDetail),
  ),
  SystemNotification: screen(
    '服务通知',
    () => import('../../screens/people/notices/SystemNotification').then((module) => module.SystemNotification),
    { heading: ({ title, userID }) => title || noticeAccount(readText(userID)).name },
  ),
  SystemNotificationSettings: screen('服务通知设置', () =>
    import('../../screens/people/notices/SystemNotificationSettings').then(
      (module) => module.SystemNotificationSettings,
    ),
  ),
  DarenNotification: screen('达人之家', () =>
    import('../../screens/people/notices/DarenNotification').then((module) => module.DarenNotification),
  ),

  // Talent campaigns
  DrGroupBuyDetail: screen('拼单详情', () =>
    import('../../screens/campaigns/groupBuy/DrGroupBuyDetail').then((module) => module.DrGroupBuyDetail),
  ),
  DrCutOneDetail: screen('砍一刀详情', () =>
    import('../../screens/campaigns/bargain/DrCutOneDetail').then((module) => module.DrCutOneDetail),
  ),
  DrTalentProductDetail: publicScreen('商品详情', () =>
    import('../../screens/campaigns/catalogue/DrTalentProductDetail').then((module) => module.DrTalentProductDetail),
  ),
  DrMyActivities: screen('我的拼团', () =>
    import('../../screens/campaigns/activities/DrMyActivities').then((module) => module.DrMyActivities),
  ),

  // Talent centre
  Promote: screen('达人中心', () => import('../../screens/talents/Promote').then((module) => module.Promote), {
    large: true,
  }),
  PromoteRecordDetail: screen('入账详情', () =>
    import('../../screens/talents/PromoteRecordDetail').then((module) => module.PromoteRecordDetail),
  ),
  ReferralUsers: screen(
    '推荐用户',
    () => import('../../screens/talents/ReferralUsers').then((module) => module.ReferralUsers),
    { heading: ({ type }) => (type === 'merchant' ? '推荐商家' : '推荐用户') },
  ),
  TalentRules: publicScreen('达人规则', () =>
    import('../../screens/talents/TalentRules').then((module) => module.TalentRules),
  ),
  TalentRulesDetail: publicScreen(
    '规则详情',
    () => import('../../screens/talents/TalentRules').then((module) => module.TalentRulesDetail),
    { tone: 'white' },
  ),
  MedalWall: screen('勋章墙', () => import('../../screens/talents/MedalWall').then((module) => module.MedalWall)),
  DarenAssessment: screen(
    '达人考核认证',
    () => import('../../screens/talents/assessment/DarenAssessment').then((module) => module.DarenAssessment),
    { tone: 'white', heading: ({ initialTab }) => (initialTab === 'sign' ? '签约记录' : '达人考核认证') },
  ),

  // Videos
  VideoDetail: screen(
    '视频',
    () => import('../../screens/videos/pager/VideoDetail').then((module) => module.VideoDetail),
    { tone: 'dark', heading: '' },
  ),
  VideoAuthorProfile: publicScreen('作者主页', () =>
    import('../../screens/videos/author/VideoAuthorProfile').then((module) => module.VideoAuthorProfile),
  ),
  VideoAuthorRelations: screen(
    '关注与粉丝',
    () => import('../../screens/videos/author/VideoAuthorRelations').then((module) => module.VideoAuthorRelations),
    { tone: 'white', heading: ({ title, tab }) => title || (tab === 'following' ? '关注' : '粉丝') },
  ),
  PostVideo: screen('发视频', () => import('../../screens/videos/PostVideo').then((module) => module.PostVideo), {
    tone: 'white',
  }),
  MyVideos: screen('我的视频', () => import('../../screens/videos/MyVideos').then((module) => module.MyVideos), {
    tone: 'white',
  }),

  // Membership
  MemberCenter: screen('会员中心', () =>
    import('../../screens/membership/center/MemberCenter').then((module) => module.MemberCenter),
  ),
  MemberLevelUpgradeActivity: screen('活动详情', () =>
    import('../../screens/membership/race/MemberLevelUpgradeActivity').then(
      (module) => module.MemberLevelUpgradeActivity,
    ),
  ),
  DiamondLedger: screen('钻石明细', () =>
    import('../../screens/membership/DiamondLedger').then((module) => module.DiamondLedger),
  ),
  DiamondExchange: screen(
    '钻石兑换',
    () => import('../../screens/membership/exchange/DiamondExchange').then((module) => module.DiamondExchange),
    { tone: 'white' },
  ),
  MemberOrderRecords: screen('我的兑换记录', () =>
    import('../../screens/membership/orders/MemberOrderRecords').then((module) => module.MemberOrderRecords),
  ),
  MemberOrderDetail: screen('兑换详情', () =>
    import('../../screens/membership/orders/MemberOrderDetail').then((module) => module.MemberOrderDetail),
  ),
  Lottery: screen('抽奖活动', () => import('../../screens/membership/Lottery').then((module) => module.Lottery)),

  // Help
  Service: screen('客服中心', () => import('../../screens/service/Service').then((module) => module.Service)),
  Help: publicScreen('帮助中心', () => import('../../screens/service/Help').then((module) => module.Help)),
  HelpDetail: publicScreen('帮助详情', () => import('../../screens/service/Help').then((module) => module.HelpDetail), {
    tone: 'white',
  }),

  // The business side
  Merchant: publicScreen('商家入驻', () => import('../../screens/merchant/Merchant').then((module) => module.Merchant)),
  Buz: screen(
    '商家中心',
    () => import('../../buz/Buz').then(({ buzWith }) => buzWith({ ...rootScreens, Message: messages })),
    // One of its screens that is asked for begins by itself.
    { tone: (params) => (params.screen ? undefined : 'entrance'), heading: '' },
  ),
};
