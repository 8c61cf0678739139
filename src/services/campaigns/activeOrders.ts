import { apiService } from '../../api/ApiService';
import { meansNotFound, type ApiResult } from '../../api/core/ApiResult';
import { byNewestId, readNumber, type Id } from '../../api/core/fields';
import { subtractYuan } from '../formats/money';
import { loadAllPages } from '../loadAllPages';
import { currentUserKey } from '../session/perUserList';
import { canCancelCutOneItem, cutOneOrderFromApi, type CutOneOrder } from './cutOneOrder';
import { groupBuyOrderFromApi, hasPlaceInGroup, joinedGroupBuyFromApi, type GroupBuyOrder } from './groupBuyOrder';

export interface TalentCatalogActiveEntry {
  orderId: Id;
  progressPct: number;
  progressHint: string;
}

/** The user's running group buys or bargains. `entries` contains the newest order for each product id. */
export interface ActiveOrders {
  entries: Map<Id, TalentCatalogActiveEntry>;
  /**
   * Group buys that other users started, by order id. They are opened by their share code instead of their order id.
   */
  joined: Map<Id, GroupBuyOrder>;
}

const PAGING = { maxPages: 8, stopsWithoutTotal: true };

/**
 * Users for whom the server has already listed joined group buys, by `userKey`. If it later reports that they have
 * joined none, treat this as an error.
 */
const usersWithJoinedGroups = new Set<string | undefined>();

/** Loads the group buys that the user has started or joined. The list of products shows the running ones. */
export async function loadTalentCatalogActiveGroupBuy(): Promise<ApiResult<ActiveOrders>> {
  const userKey = currentUserKey();
  const [started, joined] = await Promise.all([
    loadAllPages(apiService.getMyTalentGroupBuyOrders, PAGING),
    loadAllPages(apiService.getMyJoinedTalentGroupBuyOrders, PAGING),
  ]);
  if (joined.rows.length > 0) usersWithJoinedGroups.add(userKey);
  const hasJoinedNone = joined.failure && meansNotFound(joined.failure) && !usersWithJoinedGroups.has(userKey);
  // Return a failure if one of the lists is missing. A product without its running order could make the user start a
  // second one.
  const failure = started.failure ?? (hasJoinedNone ? undefined : joined.failure);
  if (failure) return { ...failure, data: undefined };

  const startedOrders = started.rows.map(groupBuyOrderFromApi);
  const ownIds = new Set(startedOrders.map(({ id }) => id));
  const joinedOrders = joined.rows
    .map(joinedGroupBuyFromApi)
    .filter((order) => !ownIds.has(order.id) && hasPlaceInGroup(order.participantPaymentStatus));
  return {
    success: true,
    data: {
      entries: newestByProduct([...startedOrders, ...joinedOrders], isGroupBuyActiveForCatalog, groupBuyProgress),
      joined: new Map(joinedOrders.map((order) => [order.id, order])),
    },
  };
}

/** Loads the user's running bargains, for the list of products. */
export async function loadTalentCatalogActiveCutOne(): Promise<ApiResult<ActiveOrders>> {
  const { rows, failure } = await loadAllPages(apiService.getMyTalentCutOneOrders, PAGING);
  if (failure) return { ...failure, data: undefined };
  const entries = newestByProduct(rows.map(cutOneOrderFromApi), isCutOneActiveForCatalog, cutOneProgress);
  return { success: true, data: { entries, joined: new Map() } };
}

interface Progress {
  pct: number;
  hint: string;
}

function newestByProduct<Order extends { id: Id; productId?: Id }>(
  orders: Order[],
  isActive: (order: Order) => boolean,
  getProgress: (order: Order) => Progress,
): ActiveOrders['entries'] {
  const entries: ActiveOrders['entries'] = new Map();
  for (const order of orders.toSorted(byNewestId)) {
    const { id, productId } = order;
    if (!id || !productId || !isActive(order) || entries.has(productId)) continue;
    const { pct, hint } = getProgress(order);
    entries.set(productId, { orderId: id, progressPct: pct, progressHint: hint });
  }
  return entries;
}

/** Whether the list of products shows this group buy as running. */
export const isGroupBuyActiveForCatalog = ({ status, paymentStatus }: GroupBuyOrder): boolean =>
  (status === 'pending_payment' || status === 'ongoing') && hasPlaceInGroup(paymentStatus);

/** A bargain is active as long as the user can cancel it. */
export const isCutOneActiveForCatalog = canCancelCutOneItem;

export function groupBuyProgress({ participants, groupCount }: GroupBuyOrder): Progress {
  const wanted = Math.max(1, groupCount);
  return { pct: toPercent(participants / wanted), hint: `已拼 ${participants}/${wanted} 人` };
}

export function cutOneProgress({ targetHelpHeads, helpHeadSum, ...prices }: CutOneOrder): Progress {
  if (targetHelpHeads) {
    const heads = Math.min(targetHelpHeads, Math.max(0, helpHeadSum ?? 0));
    return { pct: toPercent(heads / targetHelpHeads), hint: `已砍 ${heads}/${targetHelpHeads} 人头` };
  }
  const original = readNumber(prices.originalPrice);
  const target = readNumber(prices.targetPrice);
  const current = readNumber(prices.currentPrice);
  if (original === null || target === null || current === null) return { pct: 0, hint: '砍价中' };
  if (original <= target) return { pct: 100, hint: '已可下单' };
  // Show at most 99 % until the target price is reached. Rounding could show 100 % too early.
  const pct = Math.min(
    subtractYuan(current, target) > 0 ? 99 : 100,
    toPercent((original - current) / (original - target)),
  );
  return { pct, hint: `已砍 ${pct}%` };
}

const toPercent = (share: number) => Math.round(Math.min(1, Math.max(0, share)) * 100);
