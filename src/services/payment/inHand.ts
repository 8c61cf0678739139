import { isStillRunning, THIS_RUN } from '../../platform/device/runs';
import { mayStillCome } from '../settle/unsettled';
import type { BegunPayment } from './begunPayments';

/** What this run of the app is about to open Alipay with. */
const inHand = new Set<string>();

export async function keepInHand<T>({ requestId }: BegunPayment, work: () => Promise<T>): Promise<T> {
  inHand.add(requestId);
  try {
    return await work();
  } finally {
    inHand.delete(requestId);
  }
}

/** Somebody waits for its answer, here or in another window, and opens Alipay with it. */
export const isInHand = async (begun: BegunPayment): Promise<boolean> => {
  const { stage, run = THIS_RUN } = begun.thing;
  if (stage === 'given up') return false;
  return run === THIS_RUN ? inHand.has(begun.requestId) : mayStillCome(begun) && isStillRunning(run);
};
