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
import { CLOSED, mapOrderStatus, ORDERS_TITLE } from '../orders/memberOrder';

interface Exchange {
  productUuid: string;
  specIndex: number;
  price: number;
  addressId?: number;
  /** What people call it. */
  called: string;
  /** What is left of the balance that people saw when they pressed. */
  after: number;
}

const BALANCE_LIMIT_MS = 5000;

const balanceNow = () => readNumber(store.getState().user.consumerAccount?.diamond_balance);

async function listOrders(page: PageOptions): Promise<ApiResult<Rows<MemberOrder>>> {
  const { data, ...reply } = await apiService.getMemberOrders(page);
  return { ...reply, data: { list: readRows(Array.isArray(data) ? data : data?.list) } };
}

const EXCHANGE = {
  kind: 'exchange',
  whereToCheck: ORDERS_TITLE,
  /** The newest order for this price, of this good as far as it says so. */
  loadServerState: async ({ of, clue }: { of: string; clue: number }) => {
    const { data, ...reply } = await loadNewestFirst(listOrders, ({ created_at }) => created_at);
    const newest = data?.find(
      ({ product_uuid, diamond_price }) =>
        [of, ''].includes(readText(product_uuid)) && readNumber(diamond_price) === clue,
    );
    return { ...reply, data: newest?.uuid, isRefused: mapOrderStatus(newest?.status) === CLOSED };
  },
};

/** Whoever heard nothing may have too few diamonds left to ask for another one, and learn of it there. */
export const tellEarlierExchanges = (isInFront: () => boolean) =>
  reportEarlierResults(EXCHANGE, isInFront, (_good, earlier) =>
    showEarlierResult(earlier, ORDERS_TITLE, () => openRoute('MemberOrderRecords')),
  );

/** Exchanges diamonds for a good, once. Its newest order tells whether that was done when no answer does. */
export const placeExchange = (
  { productUuid, specIndex, price, addressId, called, after }: Exchange,
  tell: (result: ActionResult<unknown>, origin: DialogOrigin, balance: number) => Promise<void> | void,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      ...EXCHANGE,
      of: productUuid,
      content: { specIndex, addressId },
      clue: price,
      called,
      followUp: 'repeat',
      movesMoney: true,
      send: ({ of, content }) => apiService.createDiamondOrder(of, content.specIndex, content.addressId),
      failureMessage: '请稍后重试',
    },
    async (result, origin) => {
      const isDone = result.outcome === 'done';
      // Only where something else has changed it since the press do people wait for the platform to tell what is left.
      const isKnown = balanceNow() === after + price;
      if (isDone && isKnown) store.dispatch(updateConsumerAccount({ diamond_balance: after }));
      // Also after a refusal: it may be the balance that is no longer what the phone believes.
      const account = refreshConsumerAccount();
      const told = isDone && !isKnown ? await callWithTimeout(BALANCE_LIMIT_MS, account) : undefined;
      return tell(result, origin, readNumber(told?.data?.diamond_balance) ?? after);
    },
    origin,
  );
