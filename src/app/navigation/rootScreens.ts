/*
 * Describes each route of the root navigator by a fixed title, a component and header options,
 * which RootStack hands to ScreenStack and registers as titles. The record is keyed by the route
 * parameter list, so a route without an entry fails type checking. TABS is read as soon as this
 * module loads, to reuse the Message tab as a screen. The Buz entry passes this same record on to
 * createBusinessSide, together with that messages screen. It does so inside its loader, which runs
 * after the record is complete; reading rootScreens directly in the literal would fail, as the
 * constant isn't initialized yet.
 */
import { readText } from '../../api/core/fields';
import { lazyPublicScreen, lazyScreen, type ScreenEntry } from '../../components/navigation/lazyScreen';
import { getNoticeAccount } from '../../domains/chat/noticeAccounts';
import type { RootStackParamList } from '../../services/navigation/routes';
import { TabNavigator, TABS } from './TabNavigator';

/** On the business side, the messages are a screen of their own. On the consumer side, they are a tab. */
const messagesScreen: ScreenEntry = {
  title: '消息',
  component: TABS.find(({ name }) => name === 'Message')!.component,
};

/**
 * The screens of all routes in the root navigator. A screen's code is loaded when it is opened, and its title is also
 * shown in the browser's tab.
 */
export const rootScreens: Record<keyof RootStackParamList, ScreenEntry> = {
  // Home and sign-in
  MainTabs: { title: '首页', component: TabNavigator, staysOnUserSwitch: true },
  Login: {
    ...lazyScreen('登录', 'Login', () => import('../../screens/signIn/Login'), {
      tone: 'white',
      headerTitle: '',
    }),
    staysOnUserSwitch: true,
  },
  ForgotPassword: lazyPublicScreen('找回密码', 'ForgotPassword', () => import('../../screens/signIn/ForgotPassword'), {
    tone: 'white',
    headerTitle: '',
  }),

  // The user's own account
  Settings: lazyScreen('设置', 'Settings', () => import('../../screens/settings/Settings')),
  EditProfile: lazyScreen('修改个人资料', 'EditProfile', () => import('../../screens/profile/EditProfile')),
  AccountSecurity: lazyScreen('账户安全', 'AccountSecurity', () => import('../../domains/account/AccountSecurity')),
  RealNameAuth: lazyScreen('实名认证', 'RealNameAuth', () => import('../../screens/realName/RealNameAuth')),
  DeviceManagement: lazyScreen(
    '登录设备管理',
    'DeviceManagement',
    () => import('../../screens/devices/DeviceManagement'),
  ),
  LoginHistory: lazyScreen('登录记录', 'LoginHistory', () => import('../../screens/devices/LoginHistory')),
  Address: lazyScreen('收货地址', 'Address', () => import('../../screens/addresses/Address'), {
    // One route serves two purposes, and the header tells them apart: with a callbackId the user
    // is choosing an address for another screen, without one they are managing their list. The
    // function destructures its argument, so it must receive an object even when the route was
    // opened without parameters; undefined would throw here. The fixed title in the first argument
    // can't make this distinction, because RootStack registers a single title for each route name
    // before any parameters exist.
    headerTitle: ({ callbackId }) => (callbackId ? '选择收货地址' : '收货地址'),
  }),
  AddAddress: lazyScreen('收货地址', 'AddAddress', () => import('../../screens/addresses/AddAddress'), {
    // The presence of an address decides between editing and adding; its content is not looked at.
    // Even an empty object is truthy and would give 编辑地址, so a caller that wants to add an address
    // has to leave the parameter out or pass null, not a blank record. The fixed title 收货地址 stays
    // neutral because it has to suit both cases. It is also the fixed title of the Address route,
    // so the two differ only in their headers.
    headerTitle: ({ address }) => (address ? '编辑地址' : '添加地址'),
  }),
  About: lazyPublicScreen('关于我们', 'About', () => import('../../domains/account/About')),
  PrivacyPolicy: lazyPublicScreen('隐私策略', 'PrivacyPolicy', () => import('../../domains/account/Agreement'), {
    tone: 'white',
  }),
  UserAgreement: lazyPublicScreen('用户协议', 'UserAgreement', () => import('../../domains/account/Agreement'), {
    tone: 'white',
  }),

  // Choosing a location
  CitySelect: lazyScreen('城市/区县/商场等地点', 'CitySelect', () => import('../../screens/location/CitySelect')),
  MapPicker: lazyScreen('选择位置', 'MapPicker', () => import('../../screens/location/MapPicker'), {
    tone: 'white',
    // The opener can name what the location is for, and its words then replace the general title.
    // The operator is || and not ??, so an empty string also falls back to 选择位置 instead of leaving
    // the header blank. For example, { title: '店铺位置' } gives 店铺位置, while { title: '' } and {} both
    // give 选择位置. The fallback repeats the first argument of lazyScreen, so a new wording has to be
    // entered in both places.
    headerTitle: ({ title }) => title || '选择位置',
  }),

  // Shops and products
  PlateListPage: lazyPublicScreen('附近店铺', 'PlateListPage', () => import('../../screens/shops/PlateListPage'), {
    tone: 'white',
    headerTitle: '',
  }),
  ShopSearch: lazyPublicScreen('搜索', 'ShopSearch', () => import('../../screens/shops/ShopSearch'), {
    tone: 'white',
    headerTitle: '',
  }),
  ShopSimpleDetail: lazyPublicScreen(
    '店铺详情',
    'ShopSimpleDetail',
    () => import('../../screens/shops/ShopSimpleDetail'),
    {
      tone: 'coral',
    },
  ),
  ShopDetail: {
    ...lazyScreen('店铺', 'ShopDetail', () => import('../../screens/storefront/ShopDetail'), {
      tone: 'white',
      headerTitle: '',
    }),
    // A merchant's preview contains unsaved changes, so other users must not see it.
    isPublic: ({ isPreview }) => !isPreview,
  },
  ProductDetail: lazyPublicScreen('商品详情', 'ProductDetail', () => import('../../screens/storefront/ProductDetail'), {
    tone: 'white',
    headerTitle: '',
  }),
  TakeoutPage: lazyPublicScreen('美食外卖', 'TakeoutPage', () => import('../../screens/bannerPages/TakeoutPage'), {
    tone: 'accent',
    headerTitle: '',
  }),
  CategoryList: lazyPublicScreen('全部分类', 'CategoryList', () => import('../../screens/bannerPages/CategoryList'), {
    tone: 'white',
  }),
  ActivityDetail: lazyPublicScreen(
    '活动详情',
    'ActivityDetail',
    () => import('../../screens/bannerPages/ActivityDetail'),
    {
      tone: 'white',
      headerTitle: '',
    },
  ),
  DynamicDetail: lazyPublicScreen(
    '动态详情',
    'DynamicDetail',
    () => import('../../screens/bannerPages/DynamicDetail'),
    {
      tone: 'white',
      headerTitle: '',
    },
  ),
  Favorite: lazyScreen('收藏', 'Favorite', () => import('../../screens/favoritesAndHistory/Favorite'), {
    tone: 'white',
  }),
  History: lazyScreen('历史记录', 'History', () => import('../../screens/favoritesAndHistory/History'), {
    tone: 'white',
  }),
  InAppWeb: lazyPublicScreen('网页', 'InAppWeb', () => import('../../screens/bannerPages/InAppWeb'), {
    tone: 'white',
    headerTitle: '',
  }),
  MarketingPromo: lazyPublicScreen('活动详情', 'MarketingPromo', () => import('../../screens/service/MarketingPromo'), {
    tone: 'white',
    headerTitle: '',
  }),

  // Payments at the counter of a shop
  ScanCode: lazyPublicScreen('扫一扫', 'ScanCode', () => import('../../screens/payment/ScanCode'), {
    tone: 'dark',
  }),
  PayWithCoupon: lazyPublicScreen('收银台', 'PayWithCoupon', () => import('../../screens/payment/PayWithCoupon')),
  OfflineCashierPayResult: lazyScreen(
    '支付结果',
    'OfflineCashierPayResult',
    () => import('../../screens/payment/OfflineCashierPayResult'),
    { tone: 'accent' },
  ),
  PaymentCode: lazyScreen('付款码', 'PaymentCode', () => import('../../screens/wallet/PaymentCode')),

  // Wallet, orders and dividends
  Wallet: lazyScreen('钱包', 'Wallet', () => import('../../screens/wallet/Wallet')),
  Coupon: lazyScreen('消费券', 'Coupon', () => import('../../screens/wallet/coupons/Coupon'), {
    tone: 'coral',
  }),
  CouponRecordDetail: lazyScreen(
    '记录详情',
    'CouponRecordDetail',
    () => import('../../screens/wallet/coupons/CouponRecordDetail'),
  ),
  DividendRight: lazyScreen(
    '分红权明细',
    'DividendRight',
    () => import('../../screens/wallet/dividends/DividendRight'),
    {
      // The regionId alone decides which of the two headers appears; regionName only fills in the
      // wording. With { regionId: 5, regionName: '南明区' } the header is 南明区地区分红池订单, and with {
      // regionId: 5 } it becomes 我的地区分红池订单. A regionName without a regionId is ignored and gives
      // 分红权明细, and so does a regionId of 0, because the check is for truthiness. Callers that open
      // a region's orders therefore have to pass the id, even if they already know the name.
      headerTitle: ({ regionId, regionName }) => (regionId ? `${regionName || '我的'}地区分红池订单` : '分红权明细'),
    },
  ),
  ConsumptionTrajectory: lazyScreen(
    '消费轨迹 · 分红进度',
    'ConsumptionTrajectory',
    () => import('../../screens/wallet/dividends/ConsumptionTrajectory'),
  ),
  DividendOrders: lazyScreen(
    '本期我的分红订单',
    'DividendOrders',
    () => import('../../screens/wallet/dividends/DividendOrders'),
  ),
  OrderDividendSchedule: lazyScreen(
    '订单分红',
    'OrderDividendSchedule',
    () => import('../../screens/wallet/dividends/OrderDividendSchedule'),
  ),
  Orders: lazyScreen('我的订单', 'Orders', () => import('../../screens/wallet/orders/Orders'), {
    // An offline order can be given by its id or by its number, and either one is enough to change
    // the header. The condition groups as (id || number) ? detail : list, since || binds more
    // tightly than the conditional operator. So { openOfflineOrderNo: 'A17' } gives 线下订单详情, the
    // same words as the separate OfflineOrderDetail route, while empty strings for both count as
    // absent and give 我的订单. A further way to point at an order would need to be added to this
    // condition too.
    headerTitle: ({ openOfflineOrderId, openOfflineOrderNo }) =>
      openOfflineOrderId || openOfflineOrderNo ? '线下订单详情' : '我的订单',
  }),
  OfflineOrderDetail: lazyScreen(
    '线下订单详情',
    'OfflineOrderDetail',
    () => import('../../screens/wallet/orders/OfflineOrderDetail'),
  ),
  OrderRate: lazyScreen('评价商品', 'OrderRate', () => import('../../screens/wallet/orders/OrderRate')),
  BankCard: lazyScreen('银行卡', 'BankCard', () => import('../../screens/wallet/cards/BankCard')),
  AddBankCard: lazyScreen('添加银行卡', 'AddBankCard', () => import('../../screens/wallet/cards/AddBankCard'), {
    tone: 'white',
  }),
  WithdrawCoupon: lazyScreen(
    '消费券提现',
    'WithdrawCoupon',
    () => import('../../screens/wallet/withdraw/WithdrawCoupon'),
    {
      tone: 'white',
    },
  ),
  UnifiedWithdraw: lazyScreen(
    '提现',
    'UnifiedWithdrawScreen',
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawScreen'),
    { tone: 'white', headerTitle: ({ role }) => role === 'consumer' && '消费券提现' },
  ),
  UnifiedWithdrawRecords: lazyScreen(
    '提现记录',
    'UnifiedWithdrawRecordsScreen',
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawRecordsScreen'),
    { headerTitle: ({ role }) => role === 'consumer' && '消费券提现记录' },
  ),

  // Chats with friends and groups
  SingleChat: lazyScreen('聊天', 'SingleChat', () => import('../../screens/chat/SingleChat'), {
    // The friend's name comes from the route parameters, not from a lookup by user, so whoever
    // opens the chat should pass the nickname along. Without it, or with an empty one, the header
    // reads 好友. That fallback differs on purpose of place from the fixed title 聊天: the header
    // names the other person, while the registered title names the kind of screen. A nickname of
    // spaces is truthy and would be used as it stands.
    headerTitle: ({ nickname }) => nickname || '好友',
  }),
  GroupChat: lazyScreen('群聊', 'GroupChat', () => import('../../screens/chat/group/GroupChat'), {
    // A group's name is used when the opener passes one, and 群聊 otherwise, for instance when the
    // group has no name and the parameter is an empty string. Here the fallback is the same as the
    // fixed title, unlike in SingleChat. The name depends on the parameters, but the subtitle
    // setting next to it is a constant, so it applies to the route whichever group is opened and
    // whether or not its name is known.
    headerTitle: ({ groupName }) => groupName || '群聊',
    hasSubtitle: true,
  }),
  ChatSettings: lazyScreen('聊天详情', 'ChatSettings', () => import('../../screens/chat/settings/ChatSettings')),
  ChatSearch: lazyScreen('查找聊天记录', 'ChatSearch', () => import('../../screens/chat/ChatSearch'), {
    tone: 'white',
    headerTitle: '',
  }),
  MyQRCode: lazyScreen('我的二维码', 'MyQRCode', () => import('../../screens/chat/MyQRCode')),

  // Friends and notifications
  Contacts: lazyScreen('通讯录', 'Contacts', () => import('../../screens/people/contacts/Contacts'), {
    tone: 'white',
  }),
  AddFriend: lazyScreen('添加好友', 'AddFriend', () => import('../../screens/people/AddFriend'), {
    tone: 'white',
  }),
  FriendDetail: lazyScreen('好友详情', 'FriendDetail', () => import('../../screens/people/friend/FriendDetail')),
  SystemNotification: lazyScreen(
    '服务通知',
    'SystemNotification',
    () => import('../../screens/people/notices/SystemNotification'),
    { headerTitle: ({ title, userID }) => title || getNoticeAccount(readText(userID)).name },
  ),
  SystemNotificationSettings: lazyScreen(
    '服务通知设置',
    'SystemNotificationSettings',
    () => import('../../screens/people/notices/SystemNotificationSettings'),
  ),
  DarenNotification: lazyScreen(
    '达人之家',
    'DarenNotification',
    () => import('../../screens/people/notices/DarenNotification'),
  ),

  // Campaigns of 达人, users who recommend shops
  DrGroupBuyDetail: lazyScreen(
    '拼单详情',
    'DrGroupBuyDetail',
    () => import('../../screens/campaigns/groupBuy/DrGroupBuyDetail'),
  ),
  DrCutOneDetail: lazyScreen(
    '砍一刀详情',
    'DrCutOneDetail',
    () => import('../../screens/campaigns/bargain/DrCutOneDetail'),
  ),
  DrTalentProductDetail: lazyPublicScreen(
    '商品详情',
    'DrTalentProductDetail',
    () => import('../../screens/campaigns/catalogue/DrTalentProductDetail'),
  ),
  DrMyActivities: lazyScreen(
    '我的拼团',
    'DrMyActivities',
    () => import('../../screens/campaigns/activities/DrMyActivities'),
  ),

  // The 达人's own pages
  Promote: lazyScreen('达人中心', 'Promote', () => import('../../screens/talents/Promote'), {
    hasLargeTitle: true,
  }),
  PromoteRecordDetail: lazyScreen(
    '入账详情',
    'PromoteRecordDetail',
    () => import('../../screens/talents/PromoteRecordDetail'),
  ),
  ReferralUsers: lazyScreen('推荐用户', 'ReferralUsers', () => import('../../screens/talents/ReferralUsers'), {
    // Only the exact value 'merchant' selects 推荐商家. Any other value, including a missing type,
    // falls through to 推荐用户, so a new kind of referral would be headed as users until it gets a
    // case of its own here. The comparison is strict and case-sensitive: { type: 'Merchant' } also
    // gives 推荐用户. The fixed title is 推荐用户 for both kinds, which means the registered title doesn't
    // show that a list contains merchants.
    headerTitle: ({ type }) => (type === 'merchant' ? '推荐商家' : '推荐用户'),
  }),
  TalentRules: lazyPublicScreen('达人规则', 'TalentRules', () => import('../../screens/talents/TalentRules')),
  TalentRulesDetail: lazyPublicScreen(
    '规则详情',
    'TalentRulesDetail',
    () => import('../../screens/talents/TalentRules'),
    {
      tone: 'white',
    },
  ),
  MedalWall: lazyScreen('勋章墙', 'MedalWall', () => import('../../screens/talents/MedalWall')),
  DarenAssessment: lazyScreen(
    '达人考核认证',
    'DarenAssessment',
    () => import('../../screens/talents/assessment/DarenAssessment'),
    { tone: 'white', headerTitle: ({ initialTab }) => (initialTab === 'sign' ? '签约记录' : '达人考核认证') },
  ),

  // Short videos
  VideoDetail: lazyScreen('视频', 'VideoDetail', () => import('../../screens/videos/pager/VideoDetail'), {
    tone: 'dark',
    headerTitle: '',
  }),
  VideoAuthorProfile: lazyPublicScreen(
    '作者主页',
    'VideoAuthorProfile',
    () => import('../../screens/videos/author/VideoAuthorProfile'),
  ),
  VideoAuthorRelations: lazyScreen(
    '关注与粉丝',
    'VideoAuthorRelations',
    () => import('../../screens/videos/author/VideoAuthorRelations'),
    { tone: 'white', headerTitle: ({ title, tab }) => title || (tab === 'following' ? '关注' : '粉丝') },
  ),
  PostVideo: lazyScreen('发视频', 'PostVideo', () => import('../../screens/videos/PostVideo'), {
    tone: 'white',
  }),
  MyVideos: lazyScreen('我的视频', 'MyVideos', () => import('../../screens/videos/MyVideos'), {
    tone: 'white',
  }),

  // Membership levels and diamonds
  MemberCenter: lazyScreen('会员中心', 'MemberCenter', () => import('../../screens/membership/center/MemberCenter')),
  MemberLevelUpgradeActivity: lazyScreen(
    '活动详情',
    'MemberLevelUpgradeActivity',
    () => import('../../screens/membership/race/MemberLevelUpgradeActivity'),
  ),
  DiamondLedger: lazyScreen('钻石明细', 'DiamondLedger', () => import('../../screens/membership/DiamondLedger')),
  DiamondExchange: lazyScreen(
    '钻石兑换',
    'DiamondExchange',
    () => import('../../screens/membership/exchange/DiamondExchange'),
    { tone: 'white' },
  ),
  MemberOrderRecords: lazyScreen(
    '我的兑换记录',
    'MemberOrderRecords',
    () => import('../../screens/membership/orders/MemberOrderRecords'),
  ),
  MemberOrderDetail: lazyScreen(
    '兑换详情',
    'MemberOrderDetail',
    () => import('../../screens/membership/orders/MemberOrderDetail'),
  ),
  Lottery: lazyScreen('抽奖活动', 'Lottery', () => import('../../screens/membership/Lottery')),

  // Customer service and help
  Service: lazyScreen('客服中心', 'Service', () => import('../../screens/service/Service')),
  Help: lazyPublicScreen('帮助中心', 'Help', () => import('../../screens/service/Help')),
  HelpDetail: lazyPublicScreen('帮助详情', 'HelpDetail', () => import('../../screens/service/Help'), {
    tone: 'white',
  }),

  // The business side
  Merchant: lazyPublicScreen('商家入驻', 'Merchant', () => import('../../screens/merchant/Merchant')),
  Buz: lazyScreen(
    '商家中心',
    'Buz',
    async () => ({
      Buz: (await import('../../buz/Buz')).createBusinessSide({ ...rootScreens, Message: messagesScreen }),
    }),
    // The dark background belongs to the first page of the business side. Other pages that are opened directly start
    // without it.
    { tone: (params) => (params.screen ? undefined : 'entrance'), headerTitle: '' },
  ),
};
