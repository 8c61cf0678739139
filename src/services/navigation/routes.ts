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
import type { UnconfirmedPayment } from '../payment/unconfirmedPayments';
import type { ContactsTab } from '../people/contactsTab';
import type { ShopSummary } from '../shops/shop';
import type { BuzOnlyParamList } from './businessRoutes';
import type { ActivityInfo, DynamicPost, PreviewShopSettings, ProductSummary } from './routeRecords';

/** The tabs of the consumer's home. */
export type MainTabsParamList = {
  Home: undefined;
  Video: undefined;
  Talent: undefined;
  Message: undefined;
  Profile: undefined;
};

/** An order whose products the user rates one by one. */
export interface OrderToRate {
  orderId: string;
  shopName: string;
  products: { id: string; name: string; spec?: string; image?: string }[];
}

/**
 * Route parameters of a screen where the user chooses something, such as an address. `useChooserScreen` opens the
 * screen, and `useReturnChoice` returns the choice.
 */
export interface ChoiceParams<Choice> {
  /** Identifies the screen that waits for the choice. `yields` exists only as a type, never at runtime. */
  callbackId?: string & { yields?: Choice };
}

/** Route parameters of the business side: the screen to open there, with its own parameters. */
export type BuzParams =
  | { screen?: undefined; params?: undefined }
  | { [Name in keyof BuzOnlyParamList]: { screen: Name; params?: BuzOnlyParamList[Name] } }[keyof BuzOnlyParamList];

type Role = 'consumer' | 'merchant' | 'agent';

/**
 * All routes of the root stack, with the parameters that their screens read. Never rename a route: the server opens
 * screens by these names, from the icons on the home page and from notices.
 */
export type RootStackParamList = {
  // Home and sign-in
  MainTabs: NavigatorScreenParams<MainTabsParamList> | undefined;
  /**
   * Set `again` if the session ended while the user was using the app. If the session turns out to be valid after all,
   * the sign-in closes by itself.
   */
  Login: { again?: boolean } | undefined;
  ForgotPassword: { phone?: string } | undefined;

  // Account
  Settings: undefined;
  EditProfile: undefined;
  AccountSecurity: { openPaymentPasswordModal?: boolean; fromWithdraw?: boolean } | undefined;
  RealNameAuth: undefined;
  DeviceManagement: undefined;
  LoginHistory: undefined;
  Address: ChoiceParams<ShippingAddress> | undefined;
  AddAddress: { address?: ShippingAddress } | undefined;
  About: undefined;
  PrivacyPolicy: undefined;
  UserAgreement: undefined;

  // Location
  /** Set `unlocated` if the screen opens by itself, because the phone's location is unknown. */
  CitySelect: { unlocated?: boolean } | undefined;
  MapPicker:
    | (ChoiceParams<MapPickerResult> & {
        title?: string;
        compactListLabels?: boolean;
        /** Region in which the map opens, instead of the phone's location. */
        within?: string;
      })
    | undefined;

  // Shops and products
  PlateListPage: { plateKey?: string; plateName?: string } | undefined;
  ShopSearch: { initialKeyword?: string } | undefined;
  ShopSimpleDetail: { shopId?: Id; shop?: ShopSummary } | undefined;
  ShopDetail:
    | {
        shopId?: Id;
        shop?: Partial<ShopSummary>;
        isPreview?: boolean;
        shopSettings?: PreviewShopSettings;
        customMenu?: ShopMenuItem[];
      }
    | undefined;
  ProductDetail: { product?: ProductSummary; productId?: Id } | undefined;
  TakeoutPage: undefined;
  CategoryList: undefined;
  ActivityDetail: { activity?: ActivityInfo; activityId?: Id } | undefined;
  DynamicDetail: { dynamic?: DynamicPost; dynamicId?: Id } | undefined;
  Favorite: undefined;
  History: undefined;
  InAppWeb: { url?: string } | undefined;
  MarketingPromo: { slug?: string | number } | undefined;

  // Payment at the shop's counter
  /** Returns the invite code from a scanned QR code, if another screen asked for it. */
  ScanCode: ChoiceParams<string> | undefined;
  PayWithCoupon: { share?: string; amount?: number } | undefined;
  OfflineCashierPayResult:
    | {
        orderNo?: string;
        merchantName?: string;
        payMode?: string;
        amount?: number;
        /** The payment as stored on the phone. Deleted once the user has seen the result. */
        attempt?: UnconfirmedPayment;
        /** The server's last message, if the result of the payment is unknown. */
        serverText?: string;
        /** Whether the cashier screen below belongs to another payment. */
        isEarlier?: boolean;
      }
    | undefined;
  PaymentCode: undefined;

  // Wallet, orders and dividends
  Wallet: undefined;
  Coupon: undefined;
  CouponRecordDetail: { record?: CouponLedgerRecord } | undefined;
  /** `regionId` limits the screen to the dividends of one region. */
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
        /** Whether the page of this order has opened the schedule. */
        fromOrderDetail?: boolean;
      }
    | undefined;
  Orders: { status?: string; openOfflineOrderId?: Id; openOfflineOrderNo?: string } | undefined;
  OfflineOrderDetail: { orderId?: Id } | undefined;
  OrderRate: { orderData?: OrderToRate } | undefined;
  BankCard: undefined;
  AddBankCard: ChoiceParams<BankCard | undefined> | undefined;
  WithdrawCoupon: undefined;
  UnifiedWithdraw: { role?: Role; stack?: 'life' | 'buz' } | undefined;
  UnifiedWithdrawRecords: { role?: Role; stack?: 'life' | 'buz' } | undefined;

  // Chat
  SingleChat: { userId?: string; nickname?: string; faceUrl?: string } | undefined;
  GroupChat: { groupId?: string; groupName?: string; memberCount?: number } | undefined;
  ChatSettings: { userId?: string; nickname?: string; faceUrl?: string; conversationID?: string } | undefined;
  ChatSearch: { userId?: string; nickname?: string } | undefined;
  MyQRCode: undefined;

  // Contacts and notices
  Contacts: { activeTab?: ContactsTab } | undefined;
  AddFriend: undefined;
  FriendDetail:
    | { userId?: string; nickname?: string; initialNickname?: string; faceUrl?: string; initialAvatar?: string }
    | undefined;
  SystemNotification: { userID?: string; title?: string } | undefined;
  SystemNotificationSettings: { userID?: string } | undefined;
  DarenNotification: undefined;

  // Campaigns of 达人 (users who recommend shops)
  DrGroupBuyDetail: { orderId?: Id; item?: GroupBuyOrder; fromParticipation?: boolean; shareUuid?: string } | undefined;
  DrCutOneDetail: { orderId?: Id; item?: CutOneOrder; shareUuid?: string } | undefined;
  DrTalentProductDetail: { variant?: string; product?: TalentProduct } | undefined;
  DrMyActivities: { initialGroupBuySubTab?: string } | undefined;

  // Pages for 达人 (users who recommend shops)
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
  /** `total` is the number of users in the list, if known. */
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
  Buz: BuzParams | undefined;
};

/** The routes of both sides of the app: consumer and business. */
export type Routes = RootStackParamList & BuzOnlyParamList;

export type RouteName = keyof Routes;

/** The arguments that follow a route's name. The parameters are optional if the screen can open without any. */
export type RouteParams<Name extends RouteName> = undefined extends Routes[Name]
  ? [params?: Routes[Name]]
  : [params: Routes[Name]];

/** A screen with its parameters, stored in data to be opened later. */
export type RouteTarget = {
  [Name in keyof RootStackParamList]: { route: Name; params?: RootStackParamList[Name] };
}[keyof RootStackParamList];

declare global {
  // React Navigation reads the app's routes from this type, so that TypeScript checks every `navigate` call.
  namespace ReactNavigation {
    interface RootParamList extends RootStackParamList {}
  }
}
