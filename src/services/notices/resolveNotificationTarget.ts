import { readId, readText } from '../../api/core/fields';
import { normalizeContactsTab } from '../people/contactsTab';
import { parseActionLink } from './actionLink';
import { applicationKindIn, hasAny } from './noticeWords';
import { marksFriendRequest, type Notification } from './parseMessageToNotification';
import { toBuz, TYPE_ROUTE_MAP, userGroupFromUserID, type NavTarget } from './typeRouteMap';

const friendRequests: NavTarget = { route: 'Contacts', params: { activeTab: 'requests' } };

/** Where a notice of this account leads; nothing when it leads nowhere. */
export const resolveNotificationTarget = (account: string, card: Notification): NavTarget | undefined =>
  targetOf(account, card) ??
  // Its text may only say what kind of notice it is, and so hide what has happened.
  resolveTypeNavTarget(account, { ...card, notificationBizType: readText(card.customPayload.type) });

function targetOf(account: string, card: Notification): NavTarget | undefined {
  const known = resolveTypeNavTarget(account, card);
  if (known) return known;
  // Before the words are read: a stranger has written some of them.
  if (isFriendRequest(card)) return friendRequests;
  const found = resolveKeywordNavTarget(account, card) ?? (account === 'vaxo_buz' ? applicationOf(card) : undefined);
  if (found) return found;

  const link = parseActionLink(card.actionLink);
  const value = link?.value.trim() ?? '';
  switch (link?.scheme) {
    case 'contacts':
      return { route: 'Contacts', params: { activeTab: normalizeContactsTab(value) } };
    case 'friend':
      return value ? { route: 'FriendDetail', params: { userId: value } } : undefined;
    case 'video-author':
      return value ? { route: 'VideoAuthorProfile', params: { authorUuid: value } } : undefined;
    case 'http':
      return { route: 'InAppWeb', params: { url: value } };
    default:
      return account === 'vaxo_services' ? serviceTarget(card) : undefined;
  }
}

const OF_ORDERS = ['offline_order_refund_consumer', 'offline_coupon_consumer_paid'];
const OF_SHOP_ORDERS = ['offline_order_refund_done', 'offline_coupon_merchant_income'];
const OF_BARGAINS = ['talent_cut_one_chopped', 'talent_cut_one_paid'];
const OF_EXCHANGES = ['member_diamond_order_fulfilled', 'member_diamond_order_shipped'];

/** By what the platform says has happened, and to what. */
export function resolveTypeNavTarget(
  account: string,
  { notificationBizType, customPayload }: Notification,
): NavTarget | undefined {
  const type = notificationBizType.toLowerCase();
  const id = readId(customPayload.order_id ?? customPayload.orderId);
  const number = readText(customPayload.order_no ?? customPayload.orderNo);
  const uuid = readText(customPayload.order_uuid ?? customPayload.orderUuid);
  const shareUuid = readText(customPayload.share_uuid ?? customPayload.shareUuid);

  if (Number(id) > 0) {
    const campaign = { orderId: id, ...(shareUuid && { shareUuid }) };
    if (type === 'talent_group_buy_completed') return { route: 'DrGroupBuyDetail', params: campaign };
    if (OF_BARGAINS.includes(type)) return { route: 'DrCutOneDetail', params: campaign };
    if (OF_ORDERS.includes(type)) return { route: 'Orders', params: { openOfflineOrderId: String(id) } };
    if (OF_SHOP_ORDERS.includes(type)) {
      return toBuz('ShopOfflineOrders', { initialOrderId: String(id), ...(number && { initialOrderNo: number }) });
    }
  }
  if (number && OF_ORDERS.includes(type)) return { route: 'Orders', params: { openOfflineOrderNo: number } };
  if (number && OF_SHOP_ORDERS.includes(type)) return toBuz('ShopOfflineOrders', { initialOrderNo: number });
  if (uuid && OF_EXCHANGES.includes(type)) return { route: 'MemberOrderDetail', params: { orderUuid: uuid } };
  const group = userGroupFromUserID(account);
  return group && TYPE_ROUTE_MAP[group][type];
}

type Keywords = readonly [words: string[], target: NavTarget][];

const CONSUMER_KEYWORDS: Keywords = [
  [['订单', '明细', '记录'], { route: 'Orders' }],
  [['券'], { route: 'Coupon' }],
  [['钱包', '余额', '账单'], { route: 'Wallet' }],
  [['银行卡', '提现账户'], { route: 'BankCard' }],
  [['实名', '认证'], { route: 'RealNameAuth' }],
];

const KEYWORDS: Record<string, Keywords | undefined> = {
  vaxo_services: CONSUMER_KEYWORDS,
  vaxo_orders: CONSUMER_KEYWORDS,
  vaxo_dr: [
    [['考核', '认证'], { route: 'DarenAssessment' }],
    [['推广', '收益', '佣金', '账户'], { route: 'Promote' }],
    [['视频', '作品'], { route: 'MyVideos', params: {} }],
  ],
  vaxo_buz: [
    [['订单', '明细', '记录'], toBuz('ShopOrders')],
    [['钱包', '提现', '余额', '结算'], toBuz('BuzWallet')],
    [['入驻', '审核', '申请'], toBuz('ApplicationRecord')],
  ],
};

const wordsOf = ({ title, content }: Notification) => `${title}\n${content}`.toLowerCase();

export function resolveKeywordNavTarget(account: string, card: Notification): NavTarget | undefined {
  const text = wordsOf(card);
  return KEYWORDS[account]?.find(([words]) => hasAny(text, words))?.[1];
}

const REFUSED = ['拒绝', '未通过', '驳回'];

/** The very application that it speaks of, else those of its kind. Where it can be mended, its own page. */
function applicationOf({ title, content, customPayload, buzApplicationDeepLink }: Notification): NavTarget | undefined {
  const { kind = applicationKindIn(title, content), id } = buzApplicationDeepLink ?? {};
  if (!kind) return undefined;
  const isRefused =
    readText(customPayload.type) === 'merchant_application_rejected' || hasAny(`${title}\n${content}`, REFUSED);
  if (kind === 'agent' || isRefused) {
    const own = kind === 'agent' ? 'AgentApply' : 'MerchantApply';
    return toBuz(own, { initialView: 'review', ...(id && { openDetailApplicationId: id }) });
  }
  return toBuz('ApplicationRecord', { initialFilterType: kind, ...(id && { openApplicationDetail: { kind, id } }) });
}

const isFriendRequest = ({ notificationType, customPayload, actionLink = '' }: Notification) =>
  notificationType === 'friend_request' ||
  marksFriendRequest(customPayload) ||
  /^contacts:\/\/(view_)?requests$/i.test(actionLink.trim());

function serviceTarget(card: Notification): NavTarget | undefined {
  const text = wordsOf(card);
  if (hasAny(text, ['资料审核', '昵称'])) return { route: 'EditProfile' };
  if (text.includes('视频') && text.includes('审核')) return { route: 'MyVideos', params: {} };
  return text.includes('付款') ? { route: 'Coupon' } : undefined;
}
