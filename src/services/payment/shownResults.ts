import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { sessionState } from '../session/session';
import { isSamePayee, type BegunPayment, type Payee } from './begunPayments';

interface Shown {
  orderNo: string;
  /** The payment that it is the result of, where that was known. */
  begun?: BegunPayment;
  /** All that earlier versions of the app have kept of it. */
  requestId?: string;
}

/** More than anybody pays while one payment is still open. */
const MOST_KEPT = 50;

const runInOrder = createSerialQueue();
const keyOfUser = () => `@pay:shown:${sessionState().userKey}`;

const readAll = (): Promise<Shown[]> =>
  storage
    .getItem(keyOfUser())
    .then((text) => JSON.parse(text || '[]') as Shown[])
    .catch((error: unknown) => {
      log.warn('读取已显示的付款结果失败:', error);
      return [];
    });

/**
 * Orders whose result the signed-in user has seen as that of another payment than this one, or which were closed: none of
 * them is ever taken for its outcome. Its own may have been seen in another window, and still is its own.
 */
export const ordersNotOf = async (requestId: string): Promise<string[]> =>
  (await readAll())
    .filter(({ begun, ...each }) => (begun ?? each).requestId !== requestId || begun?.thing.stage === 'given up')
    .map(({ orderNo }) => orderNo);

/** The payments at this shop whose results were seen. */
export const endedAt = async (payee: Payee): Promise<BegunPayment[]> =>
  (await readAll()).flatMap(({ begun }) => (begun && isSamePayee(begun.thing.payment, payee) ? begun : []));

export const rememberResultShown = (orderNo: string, begun?: BegunPayment): Promise<void> =>
  runInOrder(async () => {
    const all = await readAll();
    const known = all.find((each) => each.orderNo === orderNo);
    // The orders before it are many, and of no more use.
    const ended = begun && { ...begun, thing: { ...begun.thing, orderNo, ordersBefore: undefined } };
    const others = all.filter((each) => each !== known);
    const kept = [{ ...known, orderNo, begun: ended ?? known?.begun }, ...others].slice(0, MOST_KEPT);
    await storage.setItem(keyOfUser(), JSON.stringify(kept));
  }).catch((error: unknown) => log.warn('保存已显示的付款结果失败:', error));
