import type { MemberOrder } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { readNumber, readRows, readText, type PageOptions } from '../../../api/core/fields';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showEarlierResult } from '../../../services/exactlyOnce/earlierAttempt';
import type { ActionResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { loadNewestFirst } from '../../../services/exactlyOnce/loadNewestFirst';
import { reportEarlierResults, sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { callWithTimeout } from '../../../services/exactlyOnce/withTimeout';
import { openRoute } from '../../../services/navigation/openRoute';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { store } from '../../../store/store';
import { updateConsumerAccount } from '../../../store/user';
import { CLOSED_LABEL, mapOrderStatus, ORDERS_TITLE } from '../orders/memberOrder';

interface Exchange {
  productUuid: string;
  specIndex: number;
  price: number;
  addressId?: number;
  /** Name of the exchange in dialogs, such as 兑换"马克杯". */
  actionName: string;
  /** The user's diamonds when the button was pressed, minus the price. */
  balanceAfter: number;
}

const BALANCE_TIMEOUT_MS = 5000;

const getStoredBalance = () => readNumber(store.getState().user.consumerAccount?.diamond_balance);

async function listOrders(page: PageOptions): Promise<ApiResult<Rows<MemberOrder>>> {
  const { data, ...response } = await apiService.getMemberOrders(page);
  return { ...response, data: { list: readRows(Array.isArray(data) ? data : data?.list) } };
}

const EXCHANGE = {
  kind: 'exchange',
  whereToCheck: ORDERS_TITLE,
  /**
   * Returns the id of the newest order for this product and price. Some orders don't name their product: they count,
   * too.
   */
  loadServerState: async ({ target, lookupData }: { target: string; lookupData: number }) => {
    const { data, ...response } = await loadNewestFirst(listOrders, ({ created_at }) => created_at);
    const newest = data?.find(
      ({ product_uuid, diamond_price }) =>
        [target, ''].includes(readText(product_uuid)) && readNumber(diamond_price) === lookupData,
    );
    return { ...response, data: newest?.uuid, isRefused: mapOrderStatus(newest?.status) === CLOSED_LABEL };
  },
};

/**
 * Tells the user whether an earlier exchange has worked, if its response was lost. The app doesn't wait for the next
 * exchange to do so, because the user may have too few diamonds left for one.
 */
export const showEarlierExchangeResults = (isScreenVisible: () => boolean) =>
  reportEarlierResults(EXCHANGE, isScreenVisible, (_productUuid, earlier) =>
    showEarlierResult(earlier, ORDERS_TITLE, () => openRoute('MemberOrderRecords')),
  );

/**
 * Exchanges diamonds for a product exactly once. If no response arrives, the newest order shows whether it has worked.
 */
export const exchangeDiamonds = (
  { productUuid, specIndex, price, addressId, actionName, balanceAfter }: Exchange,
  showResult: (result: ActionResult<unknown>, origin: DialogOrigin, balance: number) => Promise<void> | void,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      ...EXCHANGE,
      target: productUuid,
      content: { specIndex, addressId },
      lookupData: price,
      actionName,
      followUp: 'repeat',
      movesMoney: true,
      send: ({ target, content }) => apiService.createDiamondOrder(target, content.specIndex, content.addressId),
      failureMessage: '请稍后重试',
    },
    async (result, origin) => {
      const isDone = result.outcome === 'done';
      // If the balance hasn't changed since the user pressed the button, the remaining diamonds are known. Otherwise
      // wait for the server's number.
      const isKnown = getStoredBalance() === balanceAfter + price;
      if (isDone && isKnown) store.dispatch(updateConsumerAccount({ diamond_balance: balanceAfter }));
      // Reload the balance after a refusal, too: the number on the phone may be outdated.
      const account = refreshConsumerAccount();
      const refreshedAccount = isDone && !isKnown ? await callWithTimeout(BALANCE_TIMEOUT_MS, account) : undefined;
      return showResult(result, origin, readNumber(refreshedAccount?.data?.diamond_balance) ?? balanceAfter);
    },
    origin,
  );
