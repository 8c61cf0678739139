import type { NavigatorScreenParams } from '@react-navigation/native';

import type { Id } from '../../api/core/fields';
import type { ShopSummary } from '../shops/shop';

/** The tabs of the consumer's home. */
export type MainTabsParamList = {
  Home: undefined;
  Video: undefined;
  Talent: undefined;
  Message: undefined;
  Profile: undefined;
};

type Role = 'consumer' | 'merchant' | 'agent';

/**
 * Every route of the root stack with the parameters that its screen reads. The names are also data: the server's
 * icon grid and the notifications open screens by them, so they are spelled exactly so.
 */
export type RootStackParamList = {
  MainTabs: NavigatorScreenParams<MainTabsParamList> | undefined;
  Login: undefined;
  ForgotPassword: undefined;
  Settings: undefined;
  AccountSecurity: { openPaymentPasswordModal?: boolean; fromWithdraw?: boolean } | undefined;
  RealNameAuth: undefined;
  DeviceManagement: undefined;
  LoginHistory: undefined;
  Orders: { status?: string; openOfflineOrderId?: string; openOfflineOrderNo?: string } | undefined;
  OfflineOrderDetail: { orderId?: string } | undefined;
  ConsumptionTrajectory: undefined;
  DividendOrders: { regionId?: string } | undefined;
  OrderDividendSchedule:
    | {
        orderId?: string;
        orderNumber?: string;
        shopName?: string;
        amount?: number;
        profitRatio?: number;
        dividendRightTotal?: number;
        dividendPaidPeriods?: number;
        fromRole?: 'consumer' | 'merchant';
      }
    | undefined;
  OrderRate: { orderData?: unknown } | undefined;
  About: undefined;
  MemberCenter: undefined;
  MemberLevelUpgradeActivity: { activityUuid?: string } | undefined;
  DiamondLedger: undefined;
  MemberOrderRecords: undefined;
  MemberOrderDetail: { orderUuid?: string } | undefined;
  DiamondExchange: { productUuid?: string } | undefined;
  EditProfile: undefined;
  AddAddress: { address?: unknown } | undefined;
  MapPicker: { callbackId?: string; title?: string; compactListLabels?: boolean } | undefined;
  InAppWeb: { url?: string } | undefined;
  TakeoutPage: undefined;
  PlateListPage: { plateKey?: string; plateName?: string } | undefined;
  ShopSearch: { initialKeyword?: string } | undefined;
  PrivacyPolicy: undefined;
  UserAgreement: undefined;
  Coupon: undefined;
  CouponRecordDetail: { record: unknown };
  Wallet: undefined;
  DividendRight: { regionId?: string } | undefined;
  PaymentCode: undefined;
  PayWithCoupon: { share?: string; amount?: number } | undefined;
  OfflineCashierPayResult: { orderNo?: string; merchantName?: string; payMode?: string } | undefined;
  MyQRCode: undefined;
  ScanCode: { pickReferralOnly?: boolean; referralTarget?: 'login' | 'wx_bind' | 'settings_rebind' } | undefined;
  AddFriend: undefined;
  Contacts: { activeTab?: 'friends' | 'requests' } | undefined;
  SingleChat: { userId?: string; nickname?: string; faceUrl?: string; clearHistory?: boolean } | undefined;
  GroupChat: { groupId?: string; groupName?: string; memberCount?: number } | undefined;
  SystemNotification: { userID?: string; title?: string; initialFilterType?: string } | undefined;
  SystemNotificationSettings: { userID?: string } | undefined;
  DarenNotification: undefined;
  DarenAssessment: { initialTab?: string } | undefined;
  FriendDetail:
    | { userId?: string; nickname?: string; initialNickname?: string; faceUrl?: string; initialAvatar?: string }
    | undefined;
  ChatSettings: { userId?: string; nickname?: string; faceUrl?: string; conversationID?: string } | undefined;
  ChatSearch: { userId?: string; nickname?: string } | undefined;
  BankCard: { newCard?: unknown } | undefined;
  AddBankCard: undefined;
  WithdrawCoupon: undefined;
  UnifiedWithdraw: { role?: Role; stack?: 'life' | 'buz' } | undefined;
  UnifiedWithdrawRecords: { role?: Role } | undefined;
  Favorite: undefined;
  History: undefined;
  Merchant: undefined;
  Promote: undefined;
  PromoteRecordDetail: { record?: unknown } | undefined;
  MedalWall: undefined;
  ReferralUsers: { type?: string } | undefined;
  Address:
    | {
        selectForCheckout?: boolean;
        pickerTarget?: string;
        talentGroupBuyOrderId?: string;
        talentGroupBuyShareUuid?: string;
      }
    | undefined;
  Lottery: undefined;
  Help: undefined;
  HelpDetail: { question?: string; answer?: string; category_name?: string } | undefined;
  MarketingPromo: { slug?: string } | undefined;
  TalentRules: undefined;
  TalentRulesDetail: { title?: string; content?: string; category_name?: string } | undefined;
  Service: undefined;
  ProductDetail: { product?: unknown; productId?: string } | undefined;
  ShopDetail:
    { shopId?: string; shop?: unknown; isPreview?: boolean; shopSettings?: unknown; customMenu?: unknown } | undefined;
  ShopSimpleDetail: { shopId?: Id; shop?: ShopSummary } | undefined;
  CitySelect: undefined;
  DynamicDetail: { dynamic?: unknown; dynamicId?: string } | undefined;
  CategoryList: undefined;
  ActivityDetail: { activity?: unknown; activityId?: string } | undefined;
  VideoDetail: { videos?: unknown[]; initialIndex?: number; fromMyVideos?: boolean } | undefined;
  VideoAuthorProfile: { authorUuid?: string; authorName?: string; authorAvatar?: string } | undefined;
  VideoAuthorRelations: { authorUuid?: string; tab?: string; title?: string } | undefined;
  PostVideo: { draftId?: string } | undefined;
  MyVideos: { initialTab?: string } | undefined;
  DrGroupBuyDetail: { orderId?: string; item?: unknown; fromParticipation?: boolean } | undefined;
  DrCutOneDetail: { orderId?: string; item?: unknown; shareUuid?: string } | undefined;
  DrTalentProductDetail: { variant?: string; product?: unknown } | undefined;
  DrMyActivities: { initialGroupBuySubTab?: string } | undefined;
  Buz: { screen?: string; params?: object } | undefined;
};

export type RouteName = keyof RootStackParamList;

declare global {
  // React Navigation reads the app's routes from here, so that every `navigate` is checked.
  namespace ReactNavigation {
    interface RootParamList extends RootStackParamList {}
  }
}
