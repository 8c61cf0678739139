import { apiService } from '../../api/ApiService';
import { meansNotFound, type ApiResult } from '../../api/core/ApiResult';
import { byNewestId, readNumber, type Id } from '../../api/core/fields';
import { minus } from '../formats/money';
import { loadAllPages } from '../loadAllPages';
import { currentOwner } from '../session/perUserList';
import { canCancelCutOneItem, cutOneOrderFromApi, type CutOneOrder } from './cutOneOrder';
import { groupBuyOrderFromApi, holdsPart, joinedGroupBuyFromApi, type GroupBuyOrder } from './groupBuyOrder';

export interface TalentCatalogActiveEntry {
  orderId: Id;
  /** From 0 to 100 */
  progressPct: number;
  progressHint: string;
}

/** The user's running orders, by the id of their product. */
export interface ActiveOrders {
  entries: Map<Id, TalentCatalogActiveEntry>;
  /** Those that others have started: they open by their share code. By order id. */
  joined: Map<Id, GroupBuyOrder>;
}

const PAGES = { maxPages: 8, stopsWithoutTotal: true };

/** Who has been seen in a group of others: to them, no refusal says that there is none. */
const joiners = new Set<string | undefined>();

export async function loadTalentCatalogActiveGroupBuy(): Promise<ApiResult<ActiveOrders>> {
  const person = currentOwner();
  const [started, joined] = await Promise.all([
    loadAllPages(apiService.getMyTalentGroupBuyOrders, PAGES),
    loadAllPages(apiService.getMyJoinedTalentGroupBuyOrders, PAGES),
  ]);
  if (joined.rows.length > 0) joiners.add(person);
  const hasJoinedNone = joined.failure && meansNotFound(joined.failure) && !joiners.has(person);
  // A product whose order is missing would invite people to start a second one.
  const failure = started.failure ?? (hasJoinedNone ? undefined : joined.failure);
  if (failure) return { ...failure, data: undefined };

  const own = started.rows.map(groupBuyOrderFromApi);
  const ownIds = new Set(own.map(({ id }) => id));
  const others = joined.rows
    .map(joinedGroupBuyFromApi)
    .filter((order) => !ownIds.has(order.id) && holdsPart(order.participantPaymentStatus));
  return {
    success: true,
    data: {
      entries: entriesOf([...own, ...others], isGroupBuyActiveForCatalog, groupBuyProgress),
      joined: new Map(others.map((order) => [order.id, order])),
    },
  };
}

export async function loadTalentCatalogActiveCutOne(): Promise<ApiResult<ActiveOrders>> {
  const { rows, failure } = await loadAllPages(apiService.getMyTalentCutOneOrders, PAGES);
  if (failure) return { ...failure, data: undefined };
  const entries = entriesOf(rows.map(cutOneOrderFromApi), isCutOneActiveForCatalog, cutOneProgress);
  return { success: true, data: { entries, joined: new Map() } };
}

interface Progress {
  pct: number;
  hint: string;
}

/** The newest running order of each product. */
function entriesOf<Order extends { id: Id; productId?: Id }>(
  orders: Order[],
  isActive: (order: Order) => boolean,
  progressOf: (order: Order) => Progress,
): ActiveOrders['entries'] {
  const entries: ActiveOrders['entries'] = new Map();
  for (const order of orders.toSorted(byNewestId)) {
    const { id, productId } = order;
    if (!id || !productId || !isActive(order) || entries.has(productId)) continue;
    const { pct, hint } = progressOf(order);
    entries.set(productId, { orderId: id, progressPct: pct, progressHint: hint });
  }
  return entries;
}

export const isGroupBuyActiveForCatalog = ({ status, paymentStatus }: GroupBuyOrder): boolean =>
  (status === 'pending_payment' || status === 'ongoing') && holdsPart(paymentStatus);

/** As long as it can be called off, it runs. */
export const isCutOneActiveForCatalog = canCancelCutOneItem;

export function groupBuyProgress({ participants, groupCount }: GroupBuyOrder): Progress {
  const wanted = Math.max(1, groupCount);
  return { pct: percent(participants / wanted), hint: `已拼 ${participants}/${wanted} 人` };
}

export function cutOneProgress({ targetHelpHeads, helpHeadSum, ...prices }: CutOneOrder): Progress {
  if (targetHelpHeads) {
    const heads = Math.min(targetHelpHeads, Math.max(0, helpHeadSum ?? 0));
    return { pct: percent(heads / targetHelpHeads), hint: `已砍 ${heads}/${targetHelpHeads} 人头` };
  }
  const original = readNumber(prices.originalPrice);
  const target = readNumber(prices.targetPrice);
  const current = readNumber(prices.currentPrice);
  if (original === null || target === null || current === null) return { pct: 0, hint: '砍价中' };
  if (original <= target) return { pct: 100, hint: '已可下单' };
  // The last cuts are small: nobody reads that it is done while there is something left.
  const pct = Math.min(minus(current, target) > 0 ? 99 : 100, percent((original - current) / (original - target)));
  return { pct, hint: `已砍 ${pct}%` };
}

const percent = (share: number) => Math.round(Math.min(1, Math.max(0, share)) * 100);
