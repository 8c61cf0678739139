import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { sessionState } from '../session/session';
import { turns } from '../settle/turns';

interface Shown {
  orderNo: string;
  /** The payment that it is the result of, where that was known. */
  requestId?: string;
}

/** More than anybody pays while one payment is still open. */
const MOST_KEPT = 50;

const inTurn = turns();
const keyOfUser = () => `@pay:shown:${sessionState().personKey}`;

const readAll = (): Promise<Shown[]> =>
  storage
    .getItem(keyOfUser())
    .then((text) => JSON.parse(text || '[]') as Shown[])
    .catch((error: unknown) => {
      log.warn('读取已显示的付款结果失败:', error);
      return [];
    });

/**
 * Orders whose result the signed-in user has seen as that of another payment than this one: none of them is ever taken
 * for its outcome. Its own may have been seen in another window, and still is its own.
 */
export const resultsOfOthers = async (requestId: string): Promise<string[]> =>
  (await readAll()).filter((each) => each.requestId !== requestId).map(({ orderNo }) => orderNo);

export const rememberResultShown = (orderNo: string, requestId?: string): Promise<void> =>
  inTurn(async () => {
    const all = await readAll();
    const known = all.find((each) => each.orderNo === orderNo);
    const shown = { orderNo, requestId: requestId ?? known?.requestId };
    const others = all.filter((each) => each !== known);
    await storage.setItem(keyOfUser(), JSON.stringify([shown, ...others].slice(0, MOST_KEPT)));
  }).catch((error: unknown) => log.warn('保存已显示的付款结果失败:', error));
