import type { AgentLedgerEntry, AgentRegionShop } from '../../api/account/agent';
import type { BuzWalletTransaction } from '../../api/account/businessWallet';
import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import type { Id, Numeric } from '../../api/core/fields';
import type { TerminalCartItem, TerminalProduct } from '../mall/terminalGoods';
import type { AggregatePayOrder } from '../wallet/aggregateOrders';
import type { Asked, RootStackParamList } from './routes';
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
} from './shownRecords';

/** The tabs of all roles; each role has its own set. */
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

/** Every route of the business side that the consumer's side doesn't hold under the same name. */
export interface BuzOwnParamList {
  // Ways in, and the account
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

  // Shop and goods
  ShopSettings: { initialTab?: string } | undefined;
  MyShopList: undefined;
  BindNewShop: undefined;
  ShopGoods: undefined;
  ShopGoodsDetail: { product?: ShopGoodsItem } | undefined;
  ShopGoodsEdit: { product?: ShopGoodsItem } | undefined;
  MaterialLibrary: (Asked<string[]> & { maxSelect?: number }) | undefined;
  ReviewManage: undefined;
  VideoManage: undefined;
  ReplenishDetail: { items?: ReplenishItem[] } | undefined;
  TodoDetail: { items?: TodoItem[] } | undefined;
  NotificationDetail: { notifications?: NoticeItem[] } | undefined;

  // Orders and collection
  ScanReceive: undefined;
  QRReceive: { fromShopPaymentCode?: boolean } | undefined;
  /** With the id or the number of the order to open. */
  ShopOrders: { initialOrderId?: Id } | undefined;
  ShopOrderDetail: { order?: ShopOrder; id?: Id } | undefined;
  OrderDetail: { order?: ShopOrder; id?: Id } | undefined;
  OrderReceiving: undefined;
  RiderTrack: { order?: ShopOrder } | undefined;
  LogisticsDetail:
    { orderId?: Id; orderNumber?: string; logisticsCompany?: string; logisticsNumber?: string } | undefined;
  /** With the points in percent, from which each row reckons what it pays back. */
  ShopOfflineOrders: { profitRatio?: Numeric | null; initialOrderId?: Id; initialOrderNo?: string } | undefined;
  ShopOfflineOrderDetail: { order?: ShopOfflineOrder; profitRatio?: Numeric | null } | undefined;
  /** With the amount that the code asks for. */
  ShopPaymentCode: { qrAmount?: string } | undefined;
  /** With what holds now. */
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
  /** Without lines, it is about those in the cart. */
  TerminalCheckout: { cartItems?: TerminalCartItem[]; total?: number } | undefined;
  TerminalOrders: undefined;
  /** Beside the id, what is known of the order already. */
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
  AgentApply: ApplicationEntry;
  MerchantApply: ApplicationEntry;
  FactoryApply: undefined;
  ApplicationRecord:
    | {
        initialFilterType?: 'agent' | 'merchant';
        openApplicationDetail?: { kind: 'agent' | 'merchant'; id: Id };
      }
    | undefined;
  MyContract: undefined;
}

/** A notice leads to how all applications stand, or to the one that it names. */
type ApplicationEntry = { initialView?: 'review'; openDetailApplicationId?: Id } | undefined;

/** Consumer screens that the business side shows as well, so that they open within it. */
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

export type BuzStackParamList = BuzOwnParamList & Pick<RootStackParamList, Shared>;
