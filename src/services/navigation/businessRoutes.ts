import type { AgentLedgerEntry, AgentRegionShop } from '../../api/account/agent';
import type { BuzWalletTransaction } from '../../api/account/businessWallet';
import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import type { Id, Numeric } from '../../api/core/fields';
import type { TerminalCartItem, TerminalProduct } from '../mall/terminalGoods';
import type { AggregatePayOrder } from '../wallet/aggregateOrders';
import type {
  FactoryChannel,
  FactoryLedgerEntry,
  FactoryOrder,
  FactoryProduct,
  NoticeItem,
  PromotionOrder,
  ReplenishItem,
  ShopGoodsItem,
  ShopOrder,
  TodoItem,
  UnionProduct,
} from './routeRecords';
import type { ChoiceParams, RootStackParamList } from './routes';

/** The tabs of all business roles. Each role shows only its own. */
export interface BuzMainTabsParamList {
  Home: undefined;
  ShopManage: undefined;
  Message: undefined;
  Profile: undefined;

  AgentHome: undefined;
  AgentShop: undefined;
  AgentStatistics: undefined;
  AgentProfile: undefined;

  FactoryHome: undefined;
  FactoryGoods: undefined;
  FactoryOrders: undefined;
  FactoryMessages: undefined;
  FactoryProfile: undefined;
}

/** Routes that exist only on the business side, or have another name on the consumer side. */
export interface BuzOnlyParamList {
  // Sign-in and account
  BuzLogin: undefined;
  BuzMainTabs: { screen?: keyof BuzMainTabsParamList } | undefined;
  BuzAbout: undefined;
  ChangePassword: undefined;
  BuzAccountSecurity: RootStackParamList['AccountSecurity'];
  LanguageSettings: undefined;
  BuzServiceAgreement: undefined;
  BuzPrivacyPolicy: undefined;
  BuzForgotPassword: undefined;
  HelpCenter: undefined;
  CustomerService: undefined;
  Feedback: undefined;

  // Wallet
  BuzWallet: undefined;
  BuzDividendRight: undefined;
  WalletDetails: { filterCategory?: string } | undefined;
  BuzWalletTransactionDetail: { record: BuzWalletTransaction };
  AggregatePayOrders: undefined;
  AggregatePayOrderDetail: { order: AggregatePayOrder };
  BuzWithdrawAccount: undefined;
  BuzSettlementAccount: undefined;
  BuzAddWithdrawAccount: undefined;
  BuzAddAgentWithdrawAccount: undefined;
  BuzAgentWithdrawAccount: undefined;
  BuzUnifiedWithdraw: RootStackParamList['UnifiedWithdraw'];
  BuzUnifiedWithdrawRecords: RootStackParamList['UnifiedWithdrawRecords'];
  DepositPay: undefined;

  // Shop and products
  ShopSettings: { initialTab?: string } | undefined;
  MyShopList: undefined;
  BindNewShop: undefined;
  ShopGoods: undefined;
  ShopGoodsDetail: { product?: ShopGoodsItem } | undefined;
  ShopGoodsEdit: { product?: ShopGoodsItem } | undefined;
  MaterialLibrary: (ChoiceParams<string[]> & { maxSelect?: number }) | undefined;
  ReviewManage: undefined;
  VideoManage: undefined;
  ReplenishDetail: { items?: ReplenishItem[] } | undefined;
  TodoDetail: { items?: TodoItem[] } | undefined;
  NotificationDetail: { notifications?: NoticeItem[] } | undefined;

  // Orders and payments at the shop
  ScanReceive: undefined;
  QRReceive: { fromShopPaymentCode?: boolean } | undefined;
  /** `initialOrderId` is the id or the number of the order to open. */
  ShopOrders: { initialOrderId?: Id } | undefined;
  ShopOrderDetail: { order?: ShopOrder; id?: Id } | undefined;
  OrderDetail: { order?: ShopOrder; id?: Id } | undefined;
  OrderReceiving: undefined;
  RiderTrack: { order?: ShopOrder } | undefined;
  LogisticsDetail:
    { orderId?: Id; orderNumber?: string; logisticsCompany?: string; logisticsNumber?: string } | undefined;
  /**
   * `profitRatio` is the percentage of the price that the shop gives back (让利). Used for orders without a ratio of
   * their own.
   */
  ShopOfflineOrders: { profitRatio?: Numeric | null; initialOrderId?: Id; initialOrderNo?: string } | undefined;
  ShopOfflineOrderDetail: { order?: ShopOfflineOrder; profitRatio?: Numeric | null } | undefined;
  /** `qrAmount` is the amount that the QR code asks for, in yuan. */
  ShopPaymentCode: { qrAmount?: string } | undefined;
  /** The current percentage, and how often the shop has changed it this year. */
  ShopOfflineProfitSetting: { profitRatio?: Numeric | null; changeCountThisYear?: Numeric | null } | undefined;

  // Procurement and marketing
  ShopWindow: undefined;
  UnionMall: undefined;
  UnionSelect: undefined;
  UnionProductDetail: { product?: UnionProduct } | undefined;
  UnionOrders: undefined;
  ActivityManage: undefined;
  MemberRenewal: { isMember?: boolean; memberExpireDate?: string } | undefined;
  PromotionService: undefined;
  PromotionOrders: undefined;
  PromotionOrderDetail: { order?: PromotionOrder } | undefined;
  TerminalMall: undefined;
  TerminalProductDetail: { product?: TerminalProduct } | undefined;
  TerminalCart: undefined;
  /** Without `cartItems`, the user pays for everything in the cart. */
  TerminalCheckout: { cartItems?: TerminalCartItem[]; total?: number } | undefined;
  TerminalOrders: undefined;
  /** All fields except `orderId` are used only if the server's data lacks them. */
  TerminalOrderDetail:
    | {
        orderId?: Id;
        orderNumber?: string;
        totalAmount?: Numeric;
        paymentMethod?: string;
        items?: Record<string, unknown>[];
        contactName?: string;
        contactPhone?: string;
        contactAddress?: string;
      }
    | undefined;
  BuzAddress: RootStackParamList['Address'];
  BuzAddAddress: RootStackParamList['AddAddress'];

  // Agents and factories
  AgentWallet: undefined;
  AgentWalletDetails: undefined;
  AgentTransactionDetail: { transaction?: AgentLedgerEntry } | undefined;
  AgentShopDetail: { shop?: AgentRegionShop; shopId?: Id } | undefined;
  FactoryWallet: undefined;
  FactoryWalletDetails: { type?: FactoryChannel } | undefined;
  FactoryOrderDetail: { order?: FactoryOrder } | undefined;
  FactoryTransactionDetail: { transaction?: FactoryLedgerEntry } | undefined;
  FactoryGoodsDetail: { product?: FactoryProduct } | undefined;

  // Applications and contracts
  AgentApply: ApplicationFormParams;
  MerchantApply: ApplicationFormParams;
  FactoryApply: undefined;
  ApplicationRecord:
    | {
        initialFilterType?: 'agent' | 'merchant';
        openApplicationDetail?: { kind: 'agent' | 'merchant'; id: Id };
      }
    | undefined;
  MyContract: undefined;
}

/**
 * If one of these parameters is set, the screen opens with the status of the user's applications.
 * `openDetailApplicationId` selects one of them.
 */
type ApplicationFormParams = { initialView?: 'review'; openDetailApplicationId?: Id } | undefined;

/** Consumer screens that are also part of the business side, so that they open without leaving it. */
type Shared =
  | 'OrderDividendSchedule'
  | 'Contacts'
  | 'AddFriend'
  | 'Login'
  | 'SingleChat'
  | 'GroupChat'
  | 'SystemNotification'
  | 'SystemNotificationSettings'
  | 'DarenNotification'
  | 'FriendDetail'
  | 'ChatSettings'
  | 'ChatSearch'
  | 'ScanCode'
  | 'MapPicker';

export type BuzStackParamList = BuzOnlyParamList & Pick<RootStackParamList, Shared>;
