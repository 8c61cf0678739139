import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { byNewestId, type Id, type PageOptions } from '../../api/core/fields';
import { readOptionalNumber, readPositiveId } from '../../services/campaigns/readOrderFields';
import { loadAllPages } from '../../services/loadAllPages';

/**
 * Loads a page of the user's own orders. These show whether an order was created or cancelled, even if the server has
 * responded with an error.
 */
export type LoadOrderPage = (page: PageOptions) => Promise<ApiResult<Rows<TalentOrderRow>>>;

const MAX_PAGES = 20;

async function loadAllOrders<T>(loadPage: LoadOrderPage, read: (rows: TalentOrderRow[]) => T): Promise<ApiResult<T>> {
  const { rows, failure } = await loadAllPages(loadPage, { maxPages: MAX_PAGES });
  return failure ? { ...failure, data: undefined } : { success: true, data: read(rows) };
}

const readOrderId = (row: TalentOrderRow) => readPositiveId(row.orderId ?? row.order_id ?? row.id);

/**
 * Whether the user still takes part: the order isn't cancelled, and the user hasn't left the group. The server's list
 * may also contain orders that were cancelled or left.
 */
const isNotCancelled = (row: TalentOrderRow) =>
  ![row.status, row.order_status, row.participantPaymentStatus, row.participant_payment_status].includes('cancelled');

/**
 * Returns a function that loads whether an order is cancelled. An order that is missing from the user's list counts as
 * cancelled, too.
 */
export const createIsCancelledLoader = (loadPage: LoadOrderPage) => (orderId: Id) =>
  loadAllOrders(loadPage, (rows) => !rows.some((row) => readOrderId(row) === orderId && isNotCancelled(row)));

/**
 * Loads the id of the user's latest order for this variant of a product. Cancelled orders don't count. Returns
 * undefined if there is none.
 */
export const loadNewestOrderId = (loadPage: LoadOrderPage, productId: Id, specIndex: number) =>
  loadAllOrders(loadPage, (rows) => {
    const [newest] = rows
      .filter(isNotCancelled)
      .filter((row) => readPositiveId(row.productId ?? row.product_id) === productId)
      .filter((row) => (readOptionalNumber(row.specIndex ?? row.spec_index) ?? specIndex) === specIndex)
      .map((row) => ({ id: readOrderId(row) ?? 0 }))
      .toSorted(byNewestId);
    return newest?.id || undefined;
  });
