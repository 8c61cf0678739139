import { screen, type ScreenEntry } from '../../components/navigation/screen';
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
    ...screen('登录', { tone: 'white', parts: [200, 'form'], heading: '' }, () =>
      import('../../screens/signIn/Login').then((module) => module.Login),
    ),
    outlivesPeople: true,
  },
  ForgotPassword: screen('找回密码', { tone: 'white', parts: [112, 'form'], heading: '' }, () =>
    import('../../screens/signIn/ForgotPassword').then((module) => module.ForgotPassword),
  ),

  // The own account
  Settings: screen('设置', { parts: ['settings'] }, () =>
    import('../../screens/settings/Settings').then((module) => module.Settings),
  ),
  EditProfile: screen('修改个人资料', { parts: [136, 190, 190] }, () =>
    import('../../screens/profile/EditProfile').then((module) => module.EditProfile),
  ),
  AccountSecurity: screen('账户安全', { parts: [120, 'settings'] }, () =>
    import('../../domains/account/AccountSecurity').then((module) => module.AccountSecurity),
  ),
  RealNameAuth: screen('实名认证', { parts: ['detail'] }, () =>
    import('../../screens/realName/RealNameAuth').then((module) => module.RealNameAuth),
  ),
  DeviceManagement: screen('登录设备管理', { parts: ['cards'] }, () =>
    import('../../screens/devices/DeviceManagement').then((module) => module.DeviceManagement),
  ),
  LoginHistory: screen('登录记录', { parts: ['chips', 'cards'] }, () =>
    import('../../screens/devices/LoginHistory').then((module) => module.LoginHistory),
  ),
  Address: screen(
    '收货地址',
    { parts: ['cards'], heading: ({ callbackId }) => (callbackId ? '选择收货地址' : '收货地址') },
    () => import('../../screens/addresses/Address').then((module) => module.Address),
  ),
  AddAddress: screen(
    '收货地址',
    { parts: ['settings'], heading: ({ address }) => (address ? '编辑地址' : '添加地址') },
    () => import('../../screens/addresses/AddAddress').then((module) => module.AddAddress),
  ),
  About: screen('关于我们', { parts: [200, 'settings'] }, () =>
    import('../../domains/account/About').then((module) => module.About),
  ),
  PrivacyPolicy: screen('隐私策略', { tone: 'white', parts: ['article'] }, () =>
    import('../../domains/account/Agreement').then((module) => module.PrivacyPolicy),
  ),
  UserAgreement: screen('用户协议', { tone: 'white', parts: ['article'] }, () =>
    import('../../domains/account/Agreement').then((module) => module.UserAgreement),
  ),

  // Places
  CitySelect: screen('城市/区县/商场等地点', { parts: [44, 268, 'settings'] }, () =>
    import('../../screens/location/CitySelect').then((module) => module.CitySelect),
  ),
  MapPicker: screen(
    '选择位置',
    { tone: 'white', parts: [44, 280, 'rows'], heading: ({ title }) => title || '选择位置' },
    () => import('../../screens/location/MapPicker').then((module) => module.MapPicker),
  ),

  // Shops and goods
  PlateListPage: screen('附近店铺', { tone: 'white', parts: ['chips', 'things'], heading: '' }, () =>
    import('../../screens/shops/PlateListPage').then((module) => module.PlateListPage),
  ),
  ShopSearch: screen('搜索', { tone: 'white', parts: [], heading: '' }, () =>
    import('../../screens/shops/ShopSearch').then((module) => module.ShopSearch),
  ),
  ShopSimpleDetail: screen('店铺详情', { tone: 'coral', parts: [256, 'settings'] }, () =>
    import('../../screens/shops/ShopSimpleDetail').then((module) => module.ShopSimpleDetail),
  ),
  ShopDetail: screen('店铺', { tone: 'white', parts: [112, 'things'], heading: '' }, () =>
    import('../../screens/storefront/ShopDetail').then((module) => module.ShopDetail),
  ),
  ProductDetail: screen('商品详情', { tone: 'white', parts: ['photo', 'article'], heading: '' }, () =>
    import('../../screens/storefront/ProductDetail').then((module) => module.ProductDetail),
  ),
  TakeoutPage: screen('美食外卖', { tone: 'accent', parts: [44, 200, 'chips', 200], heading: '' }, () =>
    import('../../screens/bannerPages/TakeoutPage').then((module) => module.TakeoutPage),
  ),
  CategoryList: screen('全部分类', { tone: 'white', parts: ['rows'] }, () =>
    import('../../screens/bannerPages/CategoryList').then((module) => module.CategoryList),
  ),
  ActivityDetail: screen('活动详情', { tone: 'white', parts: ['photo', 'article'], heading: '' }, () =>
    import('../../screens/bannerPages/ActivityDetail').then((module) => module.ActivityDetail),
  ),
  DynamicDetail: screen('动态详情', { tone: 'white', parts: ['article'], heading: '' }, () =>
    import('../../screens/bannerPages/DynamicDetail').then((module) => module.DynamicDetail),
  ),
  Favorite: screen('收藏', { tone: 'white', parts: ['chips', 'things'] }, () =>
    import('../../screens/kept/Favorite').then((module) => module.Favorite),
  ),
  History: screen('历史记录', { tone: 'white', parts: ['chips', 'things'] }, () =>
    import('../../screens/kept/History').then((module) => module.History),
  ),
  InAppWeb: screen('网页', { tone: 'white', parts: [], heading: '' }, () =>
    import('../../screens/bannerPages/InAppWeb').then((module) => module.InAppWeb),
  ),
  MarketingPromo: screen('活动详情', { tone: 'white', parts: ['article'] }, () =>
    import('../../screens/service/MarketingPromo').then((module) => module.MarketingPromo),
  ),

  // Paying at a counter
  ScanCode: screen('扫一扫', { tone: 'dark' }, () =>
    import('../../screens/payment/ScanCode').then((module) => module.ScanCode),
  ),
  PayWithCoupon: screen('收银台', { parts: [84, 172, 52, 52] }, () =>
    import('../../screens/payment/PayWithCoupon').then((module) => module.PayWithCoupon),
  ),
  OfflineCashierPayResult: screen('支付结果', { tone: 'accent', parts: [] }, () =>
    import('../../screens/payment/OfflineCashierPayResult').then((module) => module.OfflineCashierPayResult),
  ),
  PaymentCode: screen('付款码', { parts: [72, 320, 44] }, () =>
    import('../../screens/wallet/PaymentCode').then((module) => module.PaymentCode),
  ),

  // Wallet, orders and dividends
  Wallet: screen('钱包', { parts: [204, 72, 112, 148] }, () =>
    import('../../screens/wallet/Wallet').then((module) => module.Wallet),
  ),
  Coupon: screen('消费券', { tone: 'coral', parts: [228, 92, 'rows'] }, () =>
    import('../../screens/wallet/coupons/Coupon').then((module) => module.Coupon),
  ),
  CouponRecordDetail: screen('记录详情', { parts: [360] }, () =>
    import('../../screens/wallet/coupons/CouponRecordDetail').then((module) => module.CouponRecordDetail),
  ),
  DividendRight: screen('分红权明细', { parts: ['chips', 44, 'cards'] }, () =>
    import('../../screens/wallet/dividends/DividendRight').then((module) => module.DividendRight),
  ),
  ConsumptionTrajectory: screen('消费轨迹 · 分红进度', { parts: [72, 'cards'] }, () =>
    import('../../screens/wallet/dividends/ConsumptionTrajectory').then((module) => module.ConsumptionTrajectory),
  ),
  DividendOrders: screen('本期我的分红订单', { parts: ['cards'] }, () =>
    import('../../screens/wallet/dividends/DividendOrders').then((module) => module.DividendOrders),
  ),
  OrderDividendSchedule: screen('订单分红', { parts: [148, 'rows'] }, () =>
    import('../../screens/wallet/dividends/OrderDividendSchedule').then((module) => module.OrderDividendSchedule),
  ),
  Orders: screen('我的订单', { parts: [44, 44, 'chips', 'cards'] }, () =>
    import('../../screens/wallet/orders/Orders').then((module) => module.Orders),
  ),
  OfflineOrderDetail: screen('线下订单详情', { parts: ['cards'] }, () =>
    import('../../screens/wallet/orders/OfflineOrderDetail').then((module) => module.OfflineOrderDetail),
  ),
  OrderRate: screen('评价商品', { parts: [72, 'cards'] }, () =>
    import('../../screens/wallet/orders/OrderRate').then((module) => module.OrderRate),
  ),
  BankCard: screen('银行卡', { parts: ['cards'] }, () =>
    import('../../screens/wallet/cards/BankCard').then((module) => module.BankCard),
  ),
  AddBankCard: screen('添加银行卡', { tone: 'white', parts: ['form'] }, () =>
    import('../../screens/wallet/cards/AddBankCard').then((module) => module.AddBankCard),
  ),
  WithdrawCoupon: screen('消费券提现', { tone: 'white', parts: [84, 84, 84] }, () =>
    import('../../screens/wallet/withdraw/WithdrawCoupon').then((module) => module.WithdrawCoupon),
  ),
  UnifiedWithdraw: screen(
    '提现',
    { tone: 'white', parts: [84, 84, 84], heading: ({ role }) => role === 'consumer' && '消费券提现' },
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawScreen').then((module) => module.UnifiedWithdrawScreen),
  ),
  UnifiedWithdrawRecords: screen(
    '提现记录',
    { parts: ['chips', 'rows'], heading: ({ role }) => role === 'consumer' && '消费券提现记录' },
    () =>
      import('../../screens/wallet/withdraw/UnifiedWithdrawRecordsScreen').then(
        (module) => module.UnifiedWithdrawRecordsScreen,
      ),
  ),

  // Chat
  SingleChat: screen('聊天', { parts: ['talk'], heading: ({ nickname }) => nickname || '好友' }, () =>
    import('../../screens/chat/SingleChat').then((module) => module.SingleChat),
  ),
  GroupChat: screen('群聊', { parts: ['talk'], heading: ({ groupName }) => groupName || '群聊' }, () =>
    import('../../screens/chat/group/GroupChat').then((module) => module.GroupChat),
  ),
  ChatSettings: screen('聊天详情', { parts: ['settings'] }, () =>
    import('../../screens/chat/settings/ChatSettings').then((module) => module.ChatSettings),
  ),
  ChatSearch: screen('查找聊天记录', { tone: 'white', parts: [], heading: '' }, () =>
    import('../../screens/chat/ChatSearch').then((module) => module.ChatSearch),
  ),
  MyQRCode: screen('我的二维码', { parts: [480] }, () =>
    import('../../screens/chat/MyQRCode').then((module) => module.MyQRCode),
  ),

  // People and notices
  Contacts: screen('通讯录', { tone: 'white', parts: [44, 'rows'] }, () =>
    import('../../screens/people/contacts/Contacts').then((module) => module.Contacts),
  ),
  AddFriend: screen('添加好友', { tone: 'white', parts: [44] }, () =>
    import('../../screens/people/AddFriend').then((module) => module.AddFriend),
  ),
  FriendDetail: screen('好友详情', { parts: ['detail'] }, () =>
    import('../../screens/people/friend/FriendDetail').then((module) => module.FriendDetail),
  ),
  SystemNotification: screen('服务通知', { parts: ['cards'] }, () =>
    import('../../screens/people/notices/SystemNotification').then((module) => module.SystemNotification),
  ),
  SystemNotificationSettings: screen('服务通知设置', { parts: [56, 56] }, () =>
    import('../../screens/people/notices/SystemNotificationSettings').then(
      (module) => module.SystemNotificationSettings,
    ),
  ),
  DarenNotification: screen('达人之家', { parts: ['cards'] }, () =>
    import('../../screens/people/notices/DarenNotification').then((module) => module.DarenNotification),
  ),

  // Talent campaigns
  DrGroupBuyDetail: screen('拼单详情', { parts: ['detail'] }, () =>
    import('../../screens/campaigns/groupBuy/DrGroupBuyDetail').then((module) => module.DrGroupBuyDetail),
  ),
  DrCutOneDetail: screen('砍一刀详情', { parts: ['detail'] }, () =>
    import('../../screens/campaigns/bargain/DrCutOneDetail').then((module) => module.DrCutOneDetail),
  ),
  DrTalentProductDetail: screen('商品详情', { parts: ['detail'] }, () =>
    import('../../screens/campaigns/catalogue/DrTalentProductDetail').then((module) => module.DrTalentProductDetail),
  ),
  DrMyActivities: screen('我的拼团', { parts: [44, 44, 44, 'chips', 'cards'] }, () =>
    import('../../screens/campaigns/activities/DrMyActivities').then((module) => module.DrMyActivities),
  ),

  // Talent centre
  Promote: screen('达人中心', { parts: [224, 96, 96, 200] }, () =>
    import('../../screens/talents/Promote').then((module) => module.Promote),
  ),
  PromoteRecordDetail: screen('入账详情', { parts: [360] }, () =>
    import('../../screens/talents/PromoteRecordDetail').then((module) => module.PromoteRecordDetail),
  ),
  ReferralUsers: screen(
    '推荐用户',
    { parts: [84, 'rows'], heading: ({ type }) => (type === 'merchant' ? '推荐商家' : '推荐用户') },
    () => import('../../screens/talents/ReferralUsers').then((module) => module.ReferralUsers),
  ),
  TalentRules: screen('达人规则', { parts: [44, 96, 'rows'] }, () =>
    import('../../screens/talents/TalentRules').then((module) => module.TalentRules),
  ),
  TalentRulesDetail: screen('规则详情', { tone: 'white', parts: ['article'] }, () =>
    import('../../screens/talents/TalentRules').then((module) => module.TalentRulesDetail),
  ),
  MedalWall: screen('勋章墙', { parts: [112, 220, 220] }, () =>
    import('../../screens/talents/MedalWall').then((module) => module.MedalWall),
  ),
  DarenAssessment: screen('达人考核认证', { tone: 'white', parts: ['chips', 'article'] }, () =>
    import('../../screens/talents/assessment/DarenAssessment').then((module) => module.DarenAssessment),
  ),

  // Videos
  VideoDetail: screen('视频', { tone: 'dark', heading: '' }, () =>
    import('../../screens/videos/pager/VideoDetail').then((module) => module.VideoDetail),
  ),
  VideoAuthorProfile: screen('作者主页', { parts: [284, 'chips', 280] }, () =>
    import('../../screens/videos/author/VideoAuthorProfile').then((module) => module.VideoAuthorProfile),
  ),
  VideoAuthorRelations: screen(
    '关注与粉丝',
    {
      tone: 'white',
      parts: [16, 44, 'chips', 'rows'],
      heading: ({ title, tab }) => title || (tab === 'following' ? '关注' : '粉丝'),
    },
    () => import('../../screens/videos/author/VideoAuthorRelations').then((module) => module.VideoAuthorRelations),
  ),
  PostVideo: screen('发视频', { tone: 'white', parts: [272, 'form'] }, () =>
    import('../../screens/videos/PostVideo').then((module) => module.PostVideo),
  ),
  MyVideos: screen('我的视频', { tone: 'white', parts: [44, 280] }, () =>
    import('../../screens/videos/MyVideos').then((module) => module.MyVideos),
  ),

  // Membership
  MemberCenter: screen('会员中心', { parts: [176, 'cards'] }, () =>
    import('../../screens/membership/center/MemberCenter').then((module) => module.MemberCenter),
  ),
  MemberLevelUpgradeActivity: screen('活动详情', { parts: ['detail'] }, () =>
    import('../../screens/membership/race/MemberLevelUpgradeActivity').then(
      (module) => module.MemberLevelUpgradeActivity,
    ),
  ),
  DiamondLedger: screen('钻石明细', { parts: [116, 'chips', 104, 'rows'] }, () =>
    import('../../screens/membership/DiamondLedger').then((module) => module.DiamondLedger),
  ),
  DiamondExchange: screen('钻石兑换', { tone: 'white', parts: ['detail'] }, () =>
    import('../../screens/membership/exchange/DiamondExchange').then((module) => module.DiamondExchange),
  ),
  MemberOrderRecords: screen('我的兑换记录', { parts: [44, 'chips', 'cards'] }, () =>
    import('../../screens/membership/orders/MemberOrderRecords').then((module) => module.MemberOrderRecords),
  ),
  MemberOrderDetail: screen('兑换详情', { parts: ['cards'] }, () =>
    import('../../screens/membership/orders/MemberOrderDetail').then((module) => module.MemberOrderDetail),
  ),
  Lottery: screen('抽奖活动', { parts: [320] }, () =>
    import('../../screens/membership/Lottery').then((module) => module.Lottery),
  ),

  // Help
  Service: screen('客服中心', { parts: ['talk'] }, () =>
    import('../../screens/service/Service').then((module) => module.Service),
  ),
  Help: screen('帮助中心', { parts: [44, 96, 'rows'] }, () =>
    import('../../screens/service/Help').then((module) => module.Help),
  ),
  HelpDetail: screen('帮助详情', { tone: 'white', parts: ['article'] }, () =>
    import('../../screens/service/Help').then((module) => module.HelpDetail),
  ),

  // The business side
  Merchant: screen('商家入驻', { parts: [260, 'settings'] }, () =>
    import('../../screens/merchant/Merchant').then((module) => module.Merchant),
  ),
  Buz: {
    ...screen(
      '商家中心',
      // One of its screens that is asked for begins by itself.
      { tone: (params) => (params.screen ? undefined : 'entrance'), heading: '' },
      () => import('../../buz/Buz').then(({ buzWith }) => buzWith({ ...rootScreens, Message: messages })),
    ),
    outlivesPeople: true,
  },
};
