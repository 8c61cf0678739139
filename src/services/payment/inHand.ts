import { isStillRunning, THIS_RUN } from '../../platform/device/runs';
import { mayStillCome } from '../settle/unsettled';
import { begunPayments, presentOf, updatePayment, type BegunPayment } from './begunPayments';

/** What this run waits for an answer to, or is about to open another app with; twice what was sent twice. */
const inHand: string[] = [];

/** It leaves now, for the first time or once more, and is in hand until `letGo`. */
export async function noteLeaving(begun: BegunPayment): Promise<BegunPayment> {
  inHand.push(begun.requestId);
  const known = await presentOf(begun);
  const { thing, ...rest } = known ?? begun;
  const leaving = { ...rest, thing: { ...thing, run: THIS_RUN }, sentAt: known ? Date.now() : begun.sentAt };
  await begunPayments.keep(leaving);
  return leaving;
}

export async function letGo(begun: BegunPayment): Promise<void> {
  inHand.splice(inHand.indexOf(begun.requestId), 1);
  if (!isInHand(begun)) await updatePayment(begun, { run: undefined });
}

export const isInHand = ({ requestId }: BegunPayment): boolean => inHand.includes(requestId);

/** Another window waits for its answer, and opens the other app with it. */
export async function isInHandElsewhere({ thing, ...times }: BegunPayment): Promise<boolean> {
  const { stage, run = THIS_RUN } = thing;
  return stage === 'sent' && run !== THIS_RUN && mayStillCome({ thing, ...times }) && isStillRunning(run);
}
