import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { byNewestId, type Id, type PageOptions } from '../../api/core/fields';
import { idIn, numberIn } from '../../services/campaigns/orderRow';
import { loadAllPages } from '../../services/loadAllPages';

/** By their own lists people can tell whether something was done to an order: a refusal may have any reason. */
export type ListOwn = (page: PageOptions) => Promise<ApiResult<Rows<TalentOrderRow>>>;

const MOST_PAGES = 20;

async function load<T>(listOwn: ListOwn, read: (rows: TalentOrderRow[]) => T): Promise<ApiResult<T>> {
  const { rows, failure } = await loadAllPages(listOwn, { maxPages: MOST_PAGES });
  return failure ? { ...failure, data: undefined } : { success: true, data: read(rows) };
}

const orderIdOf = (row: TalentOrderRow) => idIn(row.orderId ?? row.order_id ?? row.id);

/** An order that was called off, or left, keeps its place in the list or loses it. */
const isRunning = (row: TalentOrderRow) =>
  ![row.status, row.order_status, row.participantPaymentStatus, row.participant_payment_status].includes('cancelled');

export const overIn = (listOwn: ListOwn) => (orderId: Id) =>
  load(listOwn, (rows) => !rows.some((row) => orderIdOf(row) === orderId && isRunning(row)));

/** The latest order of this very product; undefined while there is none. One that was called off doesn't count. */
export const newestOrder = (listOwn: ListOwn, productId: Id, specIndex: number) =>
  load(listOwn, (rows) => {
    const [newest] = rows
      .filter(isRunning)
      .filter((row) => idIn(row.productId ?? row.product_id) === productId)
      .filter((row) => (numberIn(row.specIndex ?? row.spec_index) ?? specIndex) === specIndex)
      .map((row) => ({ id: orderIdOf(row) ?? 0 }))
      .toSorted(byNewestId);
    return newest?.id || undefined;
  });
