import { isStillRunning, THIS_RUN } from '../../platform/device/runs';
import { mayStillCome } from '../settle/unsettled';
import type { BegunPayment } from './begunPayments';

/** What this run of the app waits for an answer to, or is about to open Alipay with. */
const inHand = new Map<string, Promise<unknown>>();

export async function keepInHand<T>({ requestId }: BegunPayment, work: () => Promise<T>): Promise<T> {
  const end = work();
  inHand.set(requestId, end);
  try {
    return await end;
  } finally {
    inHand.delete(requestId);
  }
}

/** Whoever has left a cashier while its payment was on the way knows no more of it than the app, which soon will. */
export const untilAnswered = (begun: BegunPayment[]) =>
  Promise.all(begun.map(({ requestId }) => inHand.get(requestId)));

/** Somebody waits for its answer, here or in another window, and opens Alipay with it. */
export const isInHand = async (begun: BegunPayment): Promise<boolean> => {
  const { stage, run = THIS_RUN } = begun.thing;
  if (stage === 'given up') return false;
  return run === THIS_RUN ? inHand.has(begun.requestId) : mayStillCome(begun) && isStillRunning(run);
};
