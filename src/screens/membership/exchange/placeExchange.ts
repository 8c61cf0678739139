import { apiService } from '../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { settle, type Settled } from '../../../services/settle/settle';
import { answerWithin } from '../../../services/settle/within';
import { store } from '../../../store/store';
import { updateConsumerAccount } from '../../../store/user';
import { ORDERS_TITLE } from '../orders/memberOrder';

interface Exchange {
  productUuid: string;
  specIndex: number;
  price: number;
  addressId?: number;
  /** What should be left, for when the platform doesn't tell. */
  after: number;
}

const BALANCE_LIMIT_MS = 5000;

/** Exchanges diamonds for a good, once. The newest order of it tells whether that was done when no answer does. */
export async function placeExchange({
  productUuid,
  specIndex,
  price,
  addressId,
  after,
}: Exchange): Promise<Settled<unknown> & { balance: number }> {
  const settled = await settle({
    what: `exchange ${productUuid} ${specIndex}`,
    where: ORDERS_TITLE,
    costly: true,
    trace: async () => {
      const { data, ...reply } = await apiService.getMemberOrders();
      const newest = readRows(Array.isArray(data) ? data : data?.list).find(
        (order) => readText(order.product_uuid) === productUuid && readNumber(order.diamond_price) === price,
      );
      return { ...reply, data: newest?.uuid };
    },
    send: () => apiService.createDiamondOrder(productUuid, specIndex, addressId),
    failed: '请稍后重试',
  });
  // Also after a refusal: it may be the balance that is no longer what the phone believes.
  const { data: account } = await answerWithin(BALANCE_LIMIT_MS, refreshConsumerAccount());
  const balance = readNumber(account?.diamond_balance);
  if (balance === null && settled.outcome === 'done') {
    store.dispatch(updateConsumerAccount({ diamond_balance: after }));
  }
  return { ...settled, balance: balance ?? after };
}
