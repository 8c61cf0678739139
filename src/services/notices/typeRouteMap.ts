import type { BuzOnlyParamList } from '../navigation/businessRoutes';
import type { BuzParams, RootStackParamList, RouteParams, RouteTarget } from '../navigation/routes';

/** The screen that a notice opens. Screens of the business side open through the route `Buz`. */
export type NavTarget = RouteTarget;

type AccountGroup = 'services' | 'dr' | 'buz';

const ACCOUNT_GROUPS: Record<string, AccountGroup | undefined> = {
  vaxo_services: 'services',
  vaxo_orders: 'services',
  vaxo_dr: 'dr',
  vaxo_buz: 'buz',
};

/**
 * Returns the group of an official account, or undefined for an unknown account. The accounts of a group send notices
 * with the same event types.
 */
export const userGroupFromUserID = (account: string): AccountGroup | undefined => ACCOUNT_GROUPS[account];

const createTarget = <Name extends keyof RootStackParamList>(route: Name, ...[params]: RouteParams<Name>) =>
  ({ route, params }) as NavTarget;

export const createBuzTarget = <Name extends keyof BuzOnlyParamList>(screen: Name, ...[params]: RouteParams<Name>) =>
  createTarget('Buz', { screen, params } as BuzParams);

const friends = createTarget('Contacts', { activeTab: 'friends' });
const merchantApplications = createBuzTarget('ApplicationRecord', { initialFilterType: 'merchant' });
/** Agents earn from the orders of other merchants' shops, so their notices open the ledger instead of an order. */
const agentLedger = createBuzTarget('AgentWalletDetails');
const agentApplications = createBuzTarget('AgentApply', { initialView: 'review' });

/**
 * The screen that a notice opens, by the type of its event. If the notice also has an id, `resolveNotificationTarget`
 * finds a more exact screen.
 */
export const TYPE_ROUTE_MAP: Record<AccountGroup, Record<string, NavTarget | undefined>> = {
  services: {
    realname_audit: createTarget('RealNameAuth'),
    profile_audit: createTarget('EditProfile'),
    bankcard_audit: createTarget('BankCard'),
    video_audit: createTarget('MyVideos', {}),
    video_follow: createTarget('MyVideos', {}),
    offline_coupon_consumer_paid: createTarget('Orders'),
    offline_order_refund_consumer: createTarget('Orders'),
    region_dividend_payout: createTarget('DividendRight'),
    talent_cut_one_chopped: createTarget('DrMyActivities'),
    talent_cut_one_paid: createTarget('DrMyActivities'),
    talent_group_buy_completed: createTarget('DrMyActivities'),
    lianlian_modify_product: createTarget('Merchant'),
    friend_request_accepted: friends,
    friend_request_rejected: friends,
    friend_added_by_scan: friends,
    friend_added_by_phone: friends,
    report_warn: createTarget('Help'),
    report_ban: createTarget('Help'),
    report_result: createTarget('Help'),
    member_diamond_order_fulfilled: createTarget('MemberOrderRecords'),
    member_diamond_order_shipped: createTarget('MemberOrderRecords'),
  },
  dr: {
    promoter_audit: createTarget('DarenAssessment'),
    merchant_approved_referral: createTarget('Promote'),
    merchant_apply_submit_referral: createTarget('Promote'),
    offline_order_refund_referrer_reverse: createTarget('Promote'),
    offline_coupon_consumer_referrer_bonus: createTarget('Promote'),
    offline_coupon_merchant_referrer_bonus: createTarget('Promote'),
    region_dividend_payout: createTarget('DividendRight'),
    talent_cut_one_chopped: createTarget('DrMyActivities'),
    talent_cut_one_paid: createTarget('DrMyActivities'),
    talent_group_buy_completed: createTarget('DrMyActivities'),
  },
  buz: {
    merchant_application_approved: merchantApplications,
    // Opens the status of the applications on the form's screen, where the merchant can correct the rejected one.
    merchant_application_rejected: createBuzTarget('MerchantApply', { initialView: 'review' }),
    agent_application_approved: agentApplications,
    agent_application_rejected: agentApplications,
    shop_setting_audit: createBuzTarget('ShopSettings'),
    merchant_info_change_audit: createBuzTarget('ShopSettings'),
    offline_profit_ratio_audit: createBuzTarget('ShopSettings'),
    shop_custom_menu_audit: createBuzTarget('ShopSettings'),
    corporate_transfer_verify_approved: createBuzTarget('BuzWithdrawAccount'),
    corporate_transfer_verify_rejected: createBuzTarget('BuzWithdrawAccount'),
    offline_order_refund_done: createBuzTarget('ShopOfflineOrders'),
    offline_order_refund_agent_reverse: agentLedger,
    offline_coupon_merchant_income: createBuzTarget('BuzDividendRight'),
    offline_coupon_agent_bonus: agentLedger,
  },
};
