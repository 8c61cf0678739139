import type { NavigatorScreenParams } from '@react-navigation/native';

import type { ShippingAddress } from '../../api/account/addresses';
import type { BankCard } from '../../api/account/bankCards';
import type { CouponLedgerRecord } from '../../api/account/coupons';
import type { ShopMenuItem } from '../../api/account/shopSettings';
import type { PromoterRecord } from '../../api/account/talent';
import type { TalentProduct } from '../../api/base/talentCampaigns';
import type { VideoItem } from '../../api/base/videos';
import type { Id } from '../../api/core/fields';
import type { CutOneOrder } from '../campaigns/cutOneOrder';
import type { GroupBuyOrder } from '../campaigns/groupBuyOrder';
import type { MapPickerResult } from '../location/mapPickerResult';
import type { BegunPayment } from '../payment/begunPayments';
import type { ContactsTab } from '../people/contactsTab';
import type { ShopSummary } from '../shops/shop';
import type { BuzOwnParamList } from './businessRoutes';
import type { ActivityInfo, DynamicPost, ShownProduct, ShownShopSettings } from './shownRecords';

/** The tabs of the consumer's home. */
export type MainTabsParamList = {
  Home: undefined;
  Video: undefined;
  Talent: undefined;
  Message: undefined;
  Profile: undefined;
};

/** An order whose products are rated one by one. */
export interface RatedOrder {
  orderId: string;
  shopName: string;
  products: { id: string; name: string; spec?: string; image?: string }[];
}

/**
 * A screen that people can be sent to for a choice: `useChoice` opens it, and `useAnswer` brings back what they chose.
 */
export interface Asked<Choice> {
  /** Under which the screen that asked waits. */
  callbackId?: string & { yields?: Choice };
}

/** With which of its screens the business side opens. */
export type BuzEntry =
  | { screen?: undefined; params?: undefined }
  | { [Name in keyof BuzOwnParamList]: { screen: Name; params?: BuzOwnParamList[Name] } }[keyof BuzOwnParamList];

type Role = 'consumer' | 'merchant' | 'agent';

/**
 * Every route of the root stack with the parameters that its screen reads. The names are also data: the server's
 * icon grid and the notifications open screens by them, so they are spelled exactly so.
 */
export type RootStackParamList = {
  // Home and sign-in
  MainTabs: NavigatorScreenParams<MainTabsParamList> | undefined;
  /** `again` when a session has ended under people's hands: should it come back, nobody has to sign in. */
  Login: { again?: boolean } | undefined;
  ForgotPassword: { phone?: string } | undefined;

  // The own account
  Settings: undefined;
  EditProfile: undefined;
  AccountSecurity: { openPaymentPasswordModal?: boolean; fromWithdraw?: boolean } | undefined;
  RealNameAuth: undefined;
  DeviceManagement: undefined;
  LoginHistory: undefined;
  Address: Asked<ShippingAddress> | undefined;
  AddAddress: { address?: ShippingAddress } | undefined;
  About: undefined;
  PrivacyPolicy: undefined;
  UserAgreement: undefined;

  // Places
  /** `unlocated` when it comes up by itself, since the device could not be found. */
  CitySelect: { unlocated?: boolean } | undefined;
  MapPicker:
    | (Asked<MapPickerResult> & {
        title?: string;
        compactListLabels?: boolean;
        /** Opens in this region, and not where the phone is. */
        within?: string;
      })
    | undefined;

  // Shops and goods
  PlateListPage: { plateKey?: string; plateName?: string } | undefined;
  ShopSearch: { initialKeyword?: string } | undefined;
  ShopSimpleDetail: { shopId?: Id; shop?: ShopSummary } | undefined;
  ShopDetail:
    | {
        shopId?: Id;
        shop?: Partial<ShopSummary>;
        isPreview?: boolean;
        shopSettings?: ShownShopSettings;
        customMenu?: ShopMenuItem[];
      }
    | undefined;
  ProductDetail: { product?: ShownProduct; productId?: Id } | undefined;
  TakeoutPage: undefined;
  CategoryList: undefined;
  ActivityDetail: { activity?: ActivityInfo; activityId?: Id } | undefined;
  DynamicDetail: { dynamic?: DynamicPost; dynamicId?: Id } | undefined;
  Favorite: undefined;
  History: undefined;
  InAppWeb: { url?: string } | undefined;
  MarketingPromo: { slug?: string | number } | undefined;

  // Paying at a counter
  /** Yields a talent's invite code. */
  ScanCode: Asked<string> | undefined;
  PayWithCoupon: { share?: string; amount?: number } | undefined;
  OfflineCashierPayResult:
    | {
        orderNo?: string;
        merchantName?: string;
        payMode?: string;
        amount?: number;
        /** What is known of the payment: the phone forgets it once people have read how it ended. */
        begun?: BegunPayment;
        /** What the platform has said of it, though nobody knows how it ended. */
        said?: string;
        /** The cashier beneath is for another one. */
        isEarlier?: boolean;
      }
    | undefined;
  PaymentCode: undefined;

  // Wallet, orders and dividends
  Wallet: undefined;
  Coupon: undefined;
  CouponRecordDetail: { record?: CouponLedgerRecord } | undefined;
  /** Those of one region's pool. */
  DividendRight: { regionId?: string; regionName?: string } | undefined;
  ConsumptionTrajectory: undefined;
  DividendOrders: { regionId?: string } | undefined;
  OrderDividendSchedule:
    | {
        orderId?: Id;
        orderNumber?: string;
        shopName?: string;
        amount?: number;
        profitRatio?: number;
        dividendRightTotal?: number;
        dividendPaidPeriods?: number;
        fromRole?: 'consumer' | 'merchant';
      }
    | undefined;
  Orders: { status?: string; openOfflineOrderId?: Id; openOfflineOrderNo?: string } | undefined;
  OfflineOrderDetail: { orderId?: Id } | undefined;
  OrderRate: { orderData?: RatedOrder } | undefined;
  BankCard: undefined;
  AddBankCard: Asked<BankCard | undefined> | undefined;
  WithdrawCoupon: undefined;
  UnifiedWithdraw: { role?: Role; stack?: 'life' | 'buz' } | undefined;
  UnifiedWithdrawRecords: { role?: Role; stack?: 'life' | 'buz' } | undefined;

  // Chat
  SingleChat: { userId?: string; nickname?: string; faceUrl?: string } | undefined;
  GroupChat: { groupId?: string; groupName?: string; memberCount?: number } | undefined;
  ChatSettings: { userId?: string; nickname?: string; faceUrl?: string; conversationID?: string } | undefined;
  ChatSearch: { userId?: string; nickname?: string } | undefined;
  MyQRCode: undefined;

  // People and notices
  Contacts: { activeTab?: ContactsTab } | undefined;
  AddFriend: undefined;
  FriendDetail:
    | { userId?: string; nickname?: string; initialNickname?: string; faceUrl?: string; initialAvatar?: string }
    | undefined;
  SystemNotification: { userID?: string; title?: string } | undefined;
  SystemNotificationSettings: { userID?: string } | undefined;
  DarenNotification: undefined;

  // Talent campaigns
  DrGroupBuyDetail: { orderId?: Id; item?: GroupBuyOrder; fromParticipation?: boolean; shareUuid?: string } | undefined;
  DrCutOneDetail: { orderId?: Id; item?: CutOneOrder; shareUuid?: string } | undefined;
  DrTalentProductDetail: { variant?: string; product?: TalentProduct } | undefined;
  DrMyActivities: { initialGroupBuySubTab?: string } | undefined;

  // Talent centre
  Promote: undefined;
  PromoteRecordDetail: { record?: PromoterRecord } | undefined;
  ReferralUsers: { type?: 'user' | 'merchant' } | undefined;
  TalentRules: undefined;
  TalentRulesDetail: { title?: string; content?: string; category_name?: string } | undefined;
  MedalWall: undefined;
  DarenAssessment: { initialTab?: string } | undefined;

  // Videos
  VideoDetail: { videos?: VideoItem[]; initialIndex?: number; videoId?: Id; fromMyVideos?: boolean } | undefined;
  VideoAuthorProfile: { authorUuid?: string; authorName?: string; authorAvatar?: string } | undefined;
  /** With how many there are, where that is known. */
  VideoAuthorRelations: { authorUuid?: string; tab?: string; title?: string; total?: number } | undefined;
  PostVideo: { draftId?: string } | undefined;
  MyVideos: { initialTab?: string } | undefined;

  // Membership
  MemberCenter: undefined;
  MemberLevelUpgradeActivity: { activityUuid?: string } | undefined;
  DiamondLedger: undefined;
  DiamondExchange: { productUuid?: string } | undefined;
  MemberOrderRecords: undefined;
  MemberOrderDetail: { orderUuid?: string } | undefined;
  Lottery: undefined;

  // Help
  Service: undefined;
  Help: undefined;
  HelpDetail: { question?: string; answer?: string; category_name?: string } | undefined;

  // The business side
  Merchant: undefined;
  Buz: BuzEntry | undefined;
};

/** The routes of both sides. */
export type Routes = RootStackParamList & BuzOwnParamList;

export type RouteName = keyof Routes;

/** What a call that opens a screen hands it. */
export type RouteParams<Name extends RouteName> = undefined extends Routes[Name]
  ? [params?: Routes[Name]]
  : [params: Routes[Name]];

/** A screen with what it is to show, written down to be opened later. */
export type RouteTarget = {
  [Name in keyof RootStackParamList]: { route: Name; params?: RootStackParamList[Name] };
}[keyof RootStackParamList];

declare global {
  // React Navigation reads the app's routes from here, so that every `navigate` is checked.
  namespace ReactNavigation {
    interface RootParamList extends RootStackParamList {}
  }
}
