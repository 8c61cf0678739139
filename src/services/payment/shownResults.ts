import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { sessionState } from '../session/session';
import { turns } from '../settle/turns';

/** More than anybody pays while one payment is still open. */
const MOST_KEPT = 50;

const inTurn = turns();
const keyOf = (person?: string | null) => `@pay:shown:${person}`;
const keyOfUser = () => keyOf(sessionState().personKey);
/** Under which an earlier version of the app has kept them. */
const formerKey = () => keyOf(sessionState().userInfo?.phone);

/** Orders whose result the signed-in user has seen; none of them is ever taken for the outcome of another payment. */
export const shownResults = (): Promise<string[]> =>
  storage
    .getItem(keyOfUser())
    .then(async (text) => text ?? (await storage.getItem(formerKey())))
    .then((text) => JSON.parse(text || '[]') as string[])
    .catch((error: unknown) => {
      log.warn('读取已显示的付款结果失败:', error);
      return [];
    });

export const rememberResultShown = (orderNo: string): Promise<void> =>
  inTurn(async () => {
    const others = (await shownResults()).filter((each) => each !== orderNo);
    await storage.setItem(keyOfUser(), JSON.stringify([orderNo, ...others].slice(0, MOST_KEPT)));
  }).catch((error: unknown) => log.warn('保存已显示的付款结果失败:', error));
