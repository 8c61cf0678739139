import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from '../session/session';
import { isSamePayee, type BegunPayment, type Payee } from './begunPayments';

interface ShownResult {
  orderNo: string;
  /** The payment that created the order, if it is known. */
  begun?: BegunPayment;
  /** Older versions of the app stored only this id, and not the payment. */
  requestId?: string;
}

/**
 * Only the latest results are stored. They are needed while another payment is open, and no user makes so many payments
 * in that time.
 */
const MAX_STORED = 50;

const runInOrder = createSerialQueue();
const storageKey = () => `@pay:shown:${sessionState().userKey}`;

const loadAll = (): Promise<ShownResult[]> =>
  storage
    .getItem(storageKey())
    .then((text) => JSON.parse(text || '[]') as ShownResult[])
    .catch((error: unknown) => {
      log.warn('读取已显示的付款结果失败:', error);
      return [];
    });

/**
 * Returns the numbers of orders that were closed, or whose result was shown for another payment. An order whose result
 * was shown for this payment still belongs to it.
 */
export const loadOrderNumbersOfOtherPayments = async (requestId: string): Promise<string[]> =>
  (await loadAll())
    .filter(({ begun, ...each }) => (begun ?? each).requestId !== requestId || begun?.thing.stage === 'given up')
    .map(({ orderNo }) => orderNo);

/** Returns the payments at this shop whose results the user has seen. */
export const loadPaymentsWithShownResult = async (payee: Payee): Promise<BegunPayment[]> =>
  (await loadAll()).flatMap(({ begun }) => (begun && isSamePayee(begun.thing.payment, payee) ? begun : []));

export const recordResultShown = (orderNo: string, begun?: BegunPayment): Promise<void> =>
  runInOrder(async () => {
    const all = await loadAll();
    const known = all.find((each) => each.orderNo === orderNo);
    // Don't store `ordersBefore`: this list is long, and nobody needs it any more.
    const ended = begun && { ...begun, thing: { ...begun.thing, orderNo, ordersBefore: undefined } };
    const others = all.filter((each) => each !== known);
    const kept = [{ ...known, orderNo, begun: ended ?? known?.begun }, ...others].slice(0, MAX_STORED);
    await storage.setItem(storageKey(), JSON.stringify(kept));
  }).catch((error: unknown) => log.warn('保存已显示的付款结果失败:', error));
