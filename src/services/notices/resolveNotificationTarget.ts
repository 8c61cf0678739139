/*
 * Chooses the screen for a notice by trying one source after another until one gives a target. The
 * event type with its ids comes first, then the marks of a friend request, the keywords of the
 * account, and the notice's own link or, for `vaxo_services`, a last set of words. A step that
 * returns undefined passes the notice on, so the order of the steps decides which source wins. If
 * all of them fail, the type lookup runs once more with the type from `customPayload`.
 */
import { readId, readText } from '../../api/core/fields';
import { normalizeContactsTab } from '../people/contactsTab';
import { parseActionLink } from './actionLink';
import { findApplicationKind, includesAny } from './noticeKeywords';
import { isMarkedAsFriendRequest, type Notification } from './parseMessageToNotification';
import { createBuzTarget, TYPE_ROUTE_MAP, userGroupFromUserID, type NavTarget } from './typeRouteMap';

const friendRequestsTarget: NavTarget = { route: 'Contacts', params: { activeTab: 'requests' } };

/** Returns the screen that a notice of this account opens, or undefined if it opens none. */
export const resolveNotificationTarget = (account: string, card: Notification): NavTarget | undefined =>
  findTarget(account, card) ??
  // The type in the notice's text may be too general, such as "news". Try the type from the message's payload, too.
  resolveTypeNavTarget(account, { ...card, notificationBizType: readText(card.customPayload.type) });

function findTarget(account: string, card: Notification): NavTarget | undefined {
  // A known event type settles the screen before any words are read, so the wording of such a
  // notice has no effect.
  const known = resolveTypeNavTarget(account, card);
  if (known) return known;
  // Check this before searching for keywords, because the text contains words of another user.
  if (isFriendRequest(card)) return friendRequestsTarget;
  // Application details are looked up only for `vaxo_buz`, and only after none of its keywords
  // matched.
  const found =
    resolveKeywordNavTarget(account, card) ?? (account === 'vaxo_buz' ? findApplicationTarget(card) : undefined);
  if (found) return found;

  const link = parseActionLink(card.actionLink);
  const value = link?.value.trim() ?? '';
  // A `friend` or `video-author` link with a blank value names nobody and gives undefined, so the
  // caller goes on to the type in `customPayload`. A missing link ends in the default case.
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
      return account === 'vaxo_services' ? findServiceTarget(card) : undefined;
  }
}

/**
 * Entries of these four lists must be lowercase, because the event type is lowercased before it is
 * compared. The same holds for the keys of `TYPE_ROUTE_MAP`.
 */
const CONSUMER_ORDER_TYPES = ['offline_order_refund_consumer', 'offline_coupon_consumer_paid'];
const SHOP_ORDER_TYPES = ['offline_order_refund_done', 'offline_coupon_merchant_income'];
const CUT_ONE_TYPES = ['talent_cut_one_chopped', 'talent_cut_one_paid'];
const MEMBER_ORDER_TYPES = ['member_diamond_order_fulfilled', 'member_diamond_order_shipped'];

/** Finds the screen by the type of the event and the ids in the notice. */
export function resolveTypeNavTarget(
  account: string,
  { notificationBizType, customPayload }: Notification,
): NavTarget | undefined {
  const type = notificationBizType.toLowerCase();
  // The second spelling is used only if the first is null or undefined. An empty `order_id` still
  // hides `orderId`.
  const id = readId(customPayload.order_id ?? customPayload.orderId);
  const number = readText(customPayload.order_no ?? customPayload.orderNo);
  const uuid = readText(customPayload.order_uuid ?? customPayload.orderUuid);
  const shareUuid = readText(customPayload.share_uuid ?? customPayload.shareUuid);

  // A missing id becomes NaN, which fails this comparison like 0 does.
  if (Number(id) > 0) {
    // Spreading an empty string adds no key, so `shareUuid` is left out instead of being passed
    // empty.
    const campaign = { orderId: id, ...(shareUuid && { shareUuid }) };
    if (type === 'talent_group_buy_completed') return { route: 'DrGroupBuyDetail', params: campaign };
    if (CUT_ONE_TYPES.includes(type)) return { route: 'DrCutOneDetail', params: campaign };
    if (CONSUMER_ORDER_TYPES.includes(type)) return { route: 'Orders', params: { openOfflineOrderId: String(id) } };
    if (SHOP_ORDER_TYPES.includes(type)) {
      return createBuzTarget('ShopOfflineOrders', {
        initialOrderId: String(id),
        ...(number && { initialOrderNo: number }),
      });
    }
  }
  // Without a usable id, the order number is enough to open these orders. Campaign orders have no
  // such fallback.
  if (number && CONSUMER_ORDER_TYPES.includes(type)) return { route: 'Orders', params: { openOfflineOrderNo: number } };
  if (number && SHOP_ORDER_TYPES.includes(type))
    return createBuzTarget('ShopOfflineOrders', { initialOrderNo: number });
  if (uuid && MEMBER_ORDER_TYPES.includes(type)) return { route: 'MemberOrderDetail', params: { orderUuid: uuid } };
  // The checks above ignore the account, but the general screen depends on it: talent_cut_one_paid
  // without an id opens `DrMyActivities` for `vaxo_dr` and nothing for `vaxo_buz`.
  const group = userGroupFromUserID(account);
  return group && TYPE_ROUTE_MAP[group][type];
}

/**
 * The order matters, because the first entry with a matching word wins.
 */
type Keywords = readonly [words: string[], target: NavTarget][];

/**
 * A text with both 订单 and 余额 opens `Orders`, not `Wallet`, because the order words stand first.
 */
const CONSUMER_KEYWORDS: Keywords = [
  [['订单', '明细', '记录'], { route: 'Orders' }],
  [['券'], { route: 'Coupon' }],
  [['钱包', '余额', '账单'], { route: 'Wallet' }],
  [['银行卡', '提现账户'], { route: 'BankCard' }],
  [['实名', '认证'], { route: 'RealNameAuth' }],
];

/**
 * Keyed by account, since a word can mean different screens: 认证 opens `RealNameAuth` for
 * `vaxo_services` but `DarenAssessment` for `vaxo_dr`. An account without an entry skips this
 * search.
 */
const KEYWORDS: Record<string, Keywords | undefined> = {
  vaxo_services: CONSUMER_KEYWORDS,
  vaxo_orders: CONSUMER_KEYWORDS,
  vaxo_dr: [
    [['考核', '认证'], { route: 'DarenAssessment' }],
    [['推广', '收益', '佣金', '账户'], { route: 'Promote' }],
    [['视频', '作品'], { route: 'MyVideos', params: {} }],
  ],
  vaxo_buz: [
    [['订单', '明细', '记录'], createBuzTarget('ShopOrders')],
    [['钱包', '提现', '余额', '结算'], createBuzTarget('BuzWallet')],
    [['入驻', '审核', '申请'], createBuzTarget('ApplicationRecord')],
  ],
};

/**
 * The line break keeps a keyword from arising across the border, such as a title ending in 订
 * before a content starting with 单.
 */
const getSearchText = ({ title, content }: Notification) => `${title}\n${content}`.toLowerCase();

/** Finds the screen by words in the notice's text, such as 订单 (order). */
export function resolveKeywordNavTarget(account: string, card: Notification): NavTarget | undefined {
  const text = getSearchText(card);
  return KEYWORDS[account]?.find(([words]) => includesAny(text, words))?.[1];
}

const REJECTION_WORDS = ['拒绝', '未通过', '驳回'];

/**
 * Returns the screen that shows an application. If the notice doesn't name the application, the screen shows all
 * applications of its kind.
 *
 * Rejected applications, and all applications to become an agent, open in their form, where the user can correct them.
 */
function findApplicationTarget({
  title,
  content,
  customPayload,
  buzApplicationDeepLink,
}: Notification): NavTarget | undefined {
  // The words are searched for a kind only if the deep link is missing, and then there is no id
  // either.
  const { kind = findApplicationKind(title, content), id } = buzApplicationDeepLink ?? {};
  if (!kind) return undefined;
  const isRejected =
    readText(customPayload.type) === 'merchant_application_rejected' ||
    includesAny(`${title}\n${content}`, REJECTION_WORDS);
  if (kind === 'agent' || isRejected) {
    const formScreen = kind === 'agent' ? 'AgentApply' : 'MerchantApply';
    return createBuzTarget(formScreen, { initialView: 'review', ...(id && { openDetailApplicationId: id }) });
  }
  // Reached by merchant applications without a sign of rejection. With id 7 the list is filtered
  // to merchants and opens the details of application 7.
  return createBuzTarget('ApplicationRecord', {
    initialFilterType: kind,
    ...(id && { openApplicationDetail: { kind, id } }),
  });
}

const isFriendRequest = ({ notificationType, customPayload, actionLink = '' }: Notification) =>
  notificationType === 'friend_request' ||
  isMarkedAsFriendRequest(customPayload) ||
  /^contacts:\/\/(view_)?requests$/i.test(actionLink.trim());

function findServiceTarget(card: Notification): NavTarget | undefined {
  const text = getSearchText(card);
  if (includesAny(text, ['资料审核', '昵称'])) return { route: 'EditProfile' };
  // Both words are required, because 视频 alone doesn't show that the notice is about an audit.
  if (text.includes('视频') && text.includes('审核')) return { route: 'MyVideos', params: {} };
  return text.includes('付款') ? { route: 'Coupon' } : undefined;
}
