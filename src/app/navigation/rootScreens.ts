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
    ...screen('登录', 'Login', () => import('../../screens/signIn/Login'), {
      tone: 'white',
      heading: '',
    }),
    outlivesPeople: true,
  },
  ForgotPassword: publicScreen('找回密码', 'ForgotPassword', () => import('../../screens/signIn/ForgotPassword'), {
    tone: 'white',
    heading: '',
  }),

  // The own account
  Settings: screen('设置', 'Settings', () => import('../../screens/settings/Settings')),
  EditProfile: screen('修改个人资料', 'EditProfile', () => import('../../screens/profile/EditProfile')),
  AccountSecurity: screen('账户安全', 'AccountSecurity', () => import('../../domains/account/AccountSecurity')),
  RealNameAuth: screen('实名认证', 'RealNameAuth', () => import('../../screens/realName/RealNameAuth')),
  DeviceManagement: screen('登录设备管理', 'DeviceManagement', () => import('../../screens/devices/DeviceManagement')),
  LoginHistory: screen('登录记录', 'LoginHistory', () => import('../../screens/devices/LoginHistory')),
  Address: screen('收货地址', 'Address', () => import('../../screens/addresses/Address'), {
    heading: ({ callbackId }) => (callbackId ? '选择收货地址' : '收货地址'),
  }),
  AddAddress: screen('收货地址', 'AddAddress', () => import('../../screens/addresses/AddAddress'), {
    heading: ({ address }) => (address ? '编辑地址' : '添加地址'),
  }),
  About: publicScreen('关于我们', 'About', () => import('../../domains/account/About')),
  PrivacyPolicy: publicScreen('隐私策略', 'PrivacyPolicy', () => import('../../domains/account/Agreement'), {
    tone: 'white',
  }),
  UserAgreement: publicScreen('用户协议', 'UserAgreement', () => import('../../domains/account/Agreement'), {
    tone: 'white',
  }),

  // Places
  CitySelect: screen('城市/区县/商场等地点', 'CitySelect', () => import('../../screens/location/CitySelect')),
  MapPicker: screen('选择位置', 'MapPicker', () => import('../../screens/location/MapPicker'), {
    tone: 'white',
    heading: ({ title }) => title || '选择位置',
  }),

  // Shops and goods
  PlateListPage: publicScreen('附近店铺', 'PlateListPage', () => import('../../screens/shops/PlateListPage'), {
    tone: 'white',
    heading: '',
  }),
  ShopSearch: publicScreen('搜索', 'ShopSearch', () => import('../../screens/shops/ShopSearch'), {
    tone: 'white',
    heading: '',
  }),
  ShopSimpleDetail: publicScreen('店铺详情', 'ShopSimpleDetail', () => import('../../screens/shops/ShopSimpleDetail'), {
    tone: 'coral',
  }),
  ShopDetail: {
    ...screen('店铺', 'ShopDetail', () => import('../../screens/storefront/ShopDetail'), {
      tone: 'white',
      heading: '',
    }),
    // A merchant looks at what they have yet to store.
    forEverybody: ({ isPreview }) => !isPreview,
  },
  ProductDetail: publicScreen('商品详情', 'ProductDetail', () => import('../../screens/storefront/ProductDetail'), {
    tone: 'white',
    heading: '',
  }),
  TakeoutPage: publicScreen('美食外卖', 'TakeoutPage', () => import('../../screens/bannerPages/TakeoutPage'), {
    tone: 'accent',
    heading: '',
  }),
  CategoryList: publicScreen('全部分类', 'CategoryList', () => import('../../screens/bannerPages/CategoryList'), {
    tone: 'white',
  }),
  ActivityDetail: publicScreen('活动详情', 'ActivityDetail', () => import('../../screens/bannerPages/ActivityDetail'), {
    tone: 'white',
    heading: '',
  }),
  DynamicDetail: publicScreen('动态详情', 'DynamicDetail', () => import('../../screens/bannerPages/DynamicDetail'), {
    tone: 'white',
    heading: '',
  }),
  Favorite: screen('收藏', 'Favorite', () => import('../../screens/kept/Favorite'), {
    tone: 'white',
  }),
  History: screen('历史记录', 'History', () => import('../../screens/kept/History'), {
    tone: 'white',
  }),
  InAppWeb: publicScreen('网页', 'InAppWeb', () => import('../../screens/bannerPages/InAppWeb'), {
    tone: 'white',
    heading: '',
  }),
  MarketingPromo: publicScreen('活动详情', 'MarketingPromo', () => import('../../screens/service/MarketingPromo'), {
    tone: 'white',
    heading: '',
  }),

  // Paying at a counter
  ScanCode: publicScreen('扫一扫', 'ScanCode', () => import('../../screens/payment/ScanCode'), {
    tone: 'dark',
  }),
  PayWithCoupon: publicScreen('收银台', 'PayWithCoupon', () => import('../../screens/payment/PayWithCoupon')),
  OfflineCashierPayResult: screen(
    '支付结果',
    'OfflineCashierPayResult',
    () => import('../../screens/payment/OfflineCashierPayResult'),
    { tone: 'accent' },
  ),
  PaymentCode: screen('付款码', 'PaymentCode', () => import('../../screens/wallet/PaymentCode')),

  // Wallet, orders and dividends
  Wallet: screen('钱包', 'Wallet', () => import('../../screens/wallet/Wallet')),
  Coupon: screen('消费券', 'Coupon', () => import('../../screens/wallet/coupons/Coupon'), {
    tone: 'coral',
  }),
  CouponRecordDetail: screen(
    '记录详情',
    'CouponRecordDetail',
    () => import('../../screens/wallet/coupons/CouponRecordDetail'),
  ),
  DividendRight: screen('分红权明细', 'DividendRight', () => import('../../screens/wallet/dividends/DividendRight'), {
    heading: ({ regionId, regionName }) => (regionId ? `${regionName || '我的'}地区分红池订单` : '分红权明细'),
  }),
  ConsumptionTrajectory: screen(
    '消费轨迹 · 分红进度',
    'ConsumptionTrajectory',
    () => import('../../screens/wallet/dividends/ConsumptionTrajectory'),
  ),
  DividendOrders: screen(
    '本期我的分红订单',
    'DividendOrders',
    () => import('../../screens/wallet/dividends/DividendOrders'),
  ),
  OrderDividendSchedule: screen(
    '订单分红',
    'OrderDividendSchedule',
    () => import('../../screens/wallet/dividends/OrderDividendSchedule'),
  ),
  Orders: screen('我的订单', 'Orders', () => import('../../screens/wallet/orders/Orders'), {
    heading: ({ openOfflineOrderId, openOfflineOrderNo }) =>
      openOfflineOrderId || openOfflineOrderNo ? '线下订单详情' : '我的订单',
  }),
  OfflineOrderDetail: screen(
    '线下订单详情',
    'OfflineOrderDetail',
    () => import('../../screens/wallet/orders/OfflineOrderDetail'),
  ),
  OrderRate: screen('评价商品', 'OrderRate', () => import('../../screens/wallet/orders/OrderRate')),
  BankCard: screen('银行卡', 'BankCard', () => import('../../screens/wallet/cards/BankCard')),
  AddBankCard: screen('添加银行卡', 'AddBankCard', () => import('../../screens/wallet/cards/AddBankCard'), {
    tone: 'white',
  }),
  WithdrawCoupon: screen('消费券提现', 'WithdrawCoupon', () => import('../../screens/wallet/withdraw/WithdrawCoupon'), {
    tone: 'white',
  }),
  UnifiedWithdraw: screen(
    '提现',
    'UnifiedWithdrawScreen',
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawScreen'),
    { tone: 'white', heading: ({ role }) => role === 'consumer' && '消费券提现' },
  ),
  UnifiedWithdrawRecords: screen(
    '提现记录',
    'UnifiedWithdrawRecordsScreen',
    () => import('../../screens/wallet/withdraw/UnifiedWithdrawRecordsScreen'),
    { heading: ({ role }) => role === 'consumer' && '消费券提现记录' },
  ),

  // Chat
  SingleChat: screen('聊天', 'SingleChat', () => import('../../screens/chat/SingleChat'), {
    heading: ({ nickname }) => nickname || '好友',
  }),
  GroupChat: screen('群聊', 'GroupChat', () => import('../../screens/chat/group/GroupChat'), {
    heading: ({ groupName }) => groupName || '群聊',
    noted: true,
  }),
  ChatSettings: screen('聊天详情', 'ChatSettings', () => import('../../screens/chat/settings/ChatSettings')),
  ChatSearch: screen('查找聊天记录', 'ChatSearch', () => import('../../screens/chat/ChatSearch'), {
    tone: 'white',
    heading: '',
  }),
  MyQRCode: screen('我的二维码', 'MyQRCode', () => import('../../screens/chat/MyQRCode')),

  // People and notices
  Contacts: screen('通讯录', 'Contacts', () => import('../../screens/people/contacts/Contacts'), {
    tone: 'white',
  }),
  AddFriend: screen('添加好友', 'AddFriend', () => import('../../screens/people/AddFriend'), {
    tone: 'white',
  }),
  FriendDetail: screen('好友详情', 'FriendDetail', () => import('../../screens/people/friend/FriendDetail')),
  SystemNotification: screen(
    '服务通知',
    'SystemNotification',
    () => import('../../screens/people/notices/SystemNotification'),
    { heading: ({ title, userID }) => title || noticeAccount(readText(userID)).name },
  ),
  SystemNotificationSettings: screen(
    '服务通知设置',
    'SystemNotificationSettings',
    () => import('../../screens/people/notices/SystemNotificationSettings'),
  ),
  DarenNotification: screen(
    '达人之家',
    'DarenNotification',
    () => import('../../screens/people/notices/DarenNotification'),
  ),

  // Talent campaigns
  DrGroupBuyDetail: screen(
    '拼单详情',
    'DrGroupBuyDetail',
    () => import('../../screens/campaigns/groupBuy/DrGroupBuyDetail'),
  ),
  DrCutOneDetail: screen(
    '砍一刀详情',
    'DrCutOneDetail',
    () => import('../../screens/campaigns/bargain/DrCutOneDetail'),
  ),
  DrTalentProductDetail: publicScreen(
    '商品详情',
    'DrTalentProductDetail',
    () => import('../../screens/campaigns/catalogue/DrTalentProductDetail'),
  ),
  DrMyActivities: screen(
    '我的拼团',
    'DrMyActivities',
    () => import('../../screens/campaigns/activities/DrMyActivities'),
  ),

  // Talent centre
  Promote: screen('达人中心', 'Promote', () => import('../../screens/talents/Promote'), {
    large: true,
  }),
  PromoteRecordDetail: screen(
    '入账详情',
    'PromoteRecordDetail',
    () => import('../../screens/talents/PromoteRecordDetail'),
  ),
  ReferralUsers: screen('推荐用户', 'ReferralUsers', () => import('../../screens/talents/ReferralUsers'), {
    heading: ({ type }) => (type === 'merchant' ? '推荐商家' : '推荐用户'),
  }),
  TalentRules: publicScreen('达人规则', 'TalentRules', () => import('../../screens/talents/TalentRules')),
  TalentRulesDetail: publicScreen('规则详情', 'TalentRulesDetail', () => import('../../screens/talents/TalentRules'), {
    tone: 'white',
  }),
  MedalWall: screen('勋章墙', 'MedalWall', () => import('../../screens/talents/MedalWall')),
  DarenAssessment: screen(
    '达人考核认证',
    'DarenAssessment',
    () => import('../../screens/talents/assessment/DarenAssessment'),
    { tone: 'white', heading: ({ initialTab }) => (initialTab === 'sign' ? '签约记录' : '达人考核认证') },
  ),

  // Videos
  VideoDetail: screen('视频', 'VideoDetail', () => import('../../screens/videos/pager/VideoDetail'), {
    tone: 'dark',
    heading: '',
  }),
  VideoAuthorProfile: publicScreen(
    '作者主页',
    'VideoAuthorProfile',
    () => import('../../screens/videos/author/VideoAuthorProfile'),
  ),
  VideoAuthorRelations: screen(
    '关注与粉丝',
    'VideoAuthorRelations',
    () => import('../../screens/videos/author/VideoAuthorRelations'),
    { tone: 'white', heading: ({ title, tab }) => title || (tab === 'following' ? '关注' : '粉丝') },
  ),
  PostVideo: screen('发视频', 'PostVideo', () => import('../../screens/videos/PostVideo'), {
    tone: 'white',
  }),
  MyVideos: screen('我的视频', 'MyVideos', () => import('../../screens/videos/MyVideos'), {
    tone: 'white',
  }),

  // Membership
  MemberCenter: screen('会员中心', 'MemberCenter', () => import('../../screens/membership/center/MemberCenter')),
  MemberLevelUpgradeActivity: screen(
    '活动详情',
    'MemberLevelUpgradeActivity',
    () => import('../../screens/membership/race/MemberLevelUpgradeActivity'),
  ),
  DiamondLedger: screen('钻石明细', 'DiamondLedger', () => import('../../screens/membership/DiamondLedger')),
  DiamondExchange: screen(
    '钻石兑换',
    'DiamondExchange',
    () => import('../../screens/membership/exchange/DiamondExchange'),
    { tone: 'white' },
  ),
  MemberOrderRecords: screen(
    '我的兑换记录',
    'MemberOrderRecords',
    () => import('../../screens/membership/orders/MemberOrderRecords'),
  ),
  MemberOrderDetail: screen(
    '兑换详情',
    'MemberOrderDetail',
    () => import('../../screens/membership/orders/MemberOrderDetail'),
  ),
  Lottery: screen('抽奖活动', 'Lottery', () => import('../../screens/membership/Lottery')),

  // Help
  Service: screen('客服中心', 'Service', () => import('../../screens/service/Service')),
  Help: publicScreen('帮助中心', 'Help', () => import('../../screens/service/Help')),
  HelpDetail: publicScreen('帮助详情', 'HelpDetail', () => import('../../screens/service/Help'), {
    tone: 'white',
  }),

  // The business side
  Merchant: publicScreen('商家入驻', 'Merchant', () => import('../../screens/merchant/Merchant')),
  Buz: screen(
    '商家中心',
    'Buz',
    async () => ({ Buz: (await import('../../buz/Buz')).buzWith({ ...rootScreens, Message: messages }) }),
    // One of its screens that is asked for begins by itself.
    { tone: (params) => (params.screen ? undefined : 'entrance'), heading: '' },
  ),
};
