import type { BuzOwnParamList } from '../navigation/businessRoutes';
import type { BuzEntry, RootStackParamList, RouteParams, RouteTarget } from '../navigation/routes';

/** A screen that a notice opens. Those of the business side open through `Buz`. */
export type NavTarget = RouteTarget;

type Group = 'services' | 'dr' | 'buz';

const GROUPS: Record<string, Group | undefined> = {
  vaxo_services: 'services',
  vaxo_orders: 'services',
  vaxo_dr: 'dr',
  vaxo_buz: 'buz',
};

/** Which accounts mean the same by a business type. */
export const userGroupFromUserID = (account: string): Group | undefined => GROUPS[account];

const to = <Name extends keyof RootStackParamList>(route: Name, ...[params]: RouteParams<Name>) =>
  ({ route, params }) as NavTarget;

export const toBuz = <Name extends keyof BuzOwnParamList>(screen: Name, ...[params]: RouteParams<Name>) =>
  to('Buz', { screen, params } as BuzEntry);

const friends = to('Contacts', { activeTab: 'friends' });
const merchantApplications = toBuz('ApplicationRecord', { initialFilterType: 'merchant' });
/** The orders that an agent earns from are those of others' shops. */
const agentLedger = toBuz('AgentWalletDetails');
const agentApplications = toBuz('AgentApply', { initialView: 'review' });

/** Where a notice leads by its business type alone. Ids that it carries lead further, see `resolveNotificationTarget`. */
export const TYPE_ROUTE_MAP: Record<Group, Record<string, NavTarget | undefined>> = {
  services: {
    realname_audit: to('RealNameAuth'),
    profile_audit: to('EditProfile'),
    bankcard_audit: to('BankCard'),
    video_audit: to('MyVideos', {}),
    video_follow: to('MyVideos', {}),
    offline_coupon_consumer_paid: to('Orders'),
    offline_order_refund_consumer: to('Orders'),
    region_dividend_payout: to('DividendRight'),
    talent_cut_one_chopped: to('DrMyActivities'),
    talent_cut_one_paid: to('DrMyActivities'),
    talent_group_buy_completed: to('DrMyActivities'),
    lianlian_modify_product: to('Merchant'),
    friend_request_accepted: friends,
    friend_request_rejected: friends,
    friend_added_by_scan: friends,
    friend_added_by_phone: friends,
    report_warn: to('Help'),
    report_ban: to('Help'),
    report_result: to('Help'),
    member_diamond_order_fulfilled: to('MemberOrderRecords'),
    member_diamond_order_shipped: to('MemberOrderRecords'),
  },
  dr: {
    promoter_audit: to('DarenAssessment'),
    merchant_approved_referral: to('Promote'),
    merchant_apply_submit_referral: to('Promote'),
    offline_order_refund_referrer_reverse: to('Promote'),
    offline_coupon_consumer_referrer_bonus: to('Promote'),
    offline_coupon_merchant_referrer_bonus: to('Promote'),
    region_dividend_payout: to('DividendRight'),
    talent_cut_one_chopped: to('DrMyActivities'),
    talent_cut_one_paid: to('DrMyActivities'),
    talent_group_buy_completed: to('DrMyActivities'),
  },
  buz: {
    merchant_application_approved: merchantApplications,
    // There it can be mended.
    merchant_application_rejected: toBuz('MerchantApply', { initialView: 'review' }),
    agent_application_approved: agentApplications,
    agent_application_rejected: agentApplications,
    shop_setting_audit: toBuz('ShopSettings'),
    merchant_info_change_audit: toBuz('ShopSettings'),
    offline_profit_ratio_audit: toBuz('ShopSettings'),
    shop_custom_menu_audit: toBuz('ShopSettings'),
    corporate_transfer_verify_approved: toBuz('BuzWithdrawAccount'),
    corporate_transfer_verify_rejected: toBuz('BuzWithdrawAccount'),
    offline_order_refund_done: toBuz('ShopOfflineOrders'),
    offline_order_refund_agent_reverse: agentLedger,
    offline_coupon_merchant_income: toBuz('BuzDividendRight'),
    offline_coupon_agent_bonus: agentLedger,
  },
};
