import { log } from '../../platform/log';
import { createStoredValue } from '../createStoredValue';
import { sessionState } from '../session/session';
import { isSamePayee, type Payee, type UnconfirmedPayment } from './unconfirmedPayments';

/**
 * Only the latest payments are stored. They are needed while another payment is open, and no user makes so many
 * payments in that time.
 */
const MAX_STORED = 50;

const createList = (userKey: string | null) => createStoredValue<UnconfirmedPayment[]>(`@pay:ended:${userKey}`, []);
const lists = new Map<string | null, ReturnType<typeof createList>>();

function getListOfCurrentUser() {
  const { userKey } = sessionState();
  const list = lists.get(userKey) ?? createList(userKey);
  lists.set(userKey, list);
  return list;
}

/**
 * Returns the numbers of orders that were closed, or that belong to other payments whose result the user has read. An
 * order whose result was shown for this payment still belongs to it.
 */
export const loadOrderNumbersOfOtherPayments = async (requestId: string): Promise<string[]> =>
  (await getListOfCurrentUser().read())
    .filter((ended) => ended.requestId !== requestId || ended.info.stage === 'given up')
    .map(({ info }) => info.orderNo!);

/**
 * Returns the payments at this shop that were closed, or whose result the user has read. Returns none if the phone can't
 * read them.
 */
export const loadEndedPayments = async (payee: Payee): Promise<UnconfirmedPayment[]> =>
  (
    await getListOfCurrentUser()
      .read()
      .catch(() => [])
  ).filter(({ info }) => isSamePayee(info.payment, payee));

/**
 * Records that this order belongs to the payment, and that the payment has ended. Otherwise the app could assign the
 * order to another payment.
 */
export const recordEndedPayment = (attempt: UnconfirmedPayment, orderNo: string): Promise<void> =>
  getListOfCurrentUser()
    .change((all) => {
      const others = all.filter(({ info }) => info.orderNo !== orderNo);
      // Don't store `ordersBefore`: this list is long, and nobody needs it any more.
      const ended = { ...attempt, info: { ...attempt.info, orderNo, ordersBefore: undefined } };
      return [ended, ...others].slice(0, MAX_STORED);
    })
    .catch((error: unknown) => log.warn('保存已结束的付款失败:', error));
