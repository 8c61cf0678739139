import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from '../session/session';
import { isSamePayee, type Payee, type UnconfirmedPayment } from './unconfirmedPayments';

/**
 * Only the latest payments are stored. They are needed while another payment is open, and no user makes so many
 * payments in that time.
 */
const MAX_STORED = 50;

const runInOrder = createSerialQueue();
const storageKey = () => `@pay:ended:${sessionState().userKey}`;

const loadAll = (): Promise<UnconfirmedPayment[]> =>
  storage
    .getItem(storageKey())
    .then((text) => JSON.parse(text || '[]') as UnconfirmedPayment[])
    .catch((error: unknown) => {
      log.warn('读取已结束的付款失败:', error);
      return [];
    });

/**
 * Returns the numbers of orders that were closed, or that belong to other payments whose result the user has read. An
 * order whose result was shown for this payment still belongs to it.
 */
export const loadOrderNumbersOfOtherPayments = async (requestId: string): Promise<string[]> =>
  (await loadAll())
    .filter((ended) => ended.requestId !== requestId || ended.info.stage === 'given up')
    .map(({ info }) => info.orderNo!);

/** Returns the payments at this shop that were closed, or whose result the user has read. */
export const loadEndedPayments = async (payee: Payee): Promise<UnconfirmedPayment[]> =>
  (await loadAll()).filter(({ info }) => isSamePayee(info.payment, payee));

/**
 * Records that this order belongs to the payment, and that the payment has ended. Otherwise the app could assign the
 * order to another payment.
 */
export const recordEndedPayment = (begun: UnconfirmedPayment, orderNo: string): Promise<void> =>
  runInOrder(async () => {
    const others = (await loadAll()).filter(({ info }) => info.orderNo !== orderNo);
    // Don't store `ordersBefore`: this list is long, and nobody needs it any more.
    const ended = { ...begun, info: { ...begun.info, orderNo, ordersBefore: undefined } };
    await storage.setItem(storageKey(), JSON.stringify([ended, ...others].slice(0, MAX_STORED)));
  }).catch((error: unknown) => log.warn('保存已结束的付款失败:', error));
