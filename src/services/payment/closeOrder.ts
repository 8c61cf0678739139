import { apiService } from '../../api/ApiService';
import { inDoubtMessage, type ApiResult } from '../../api/core/ApiResult';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { pollUntil } from '../exactlyOnce/pollUntil';
import { mayStillBeProcessed, msSinceSent } from '../exactlyOnce/unconfirmed';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import {
  begunPayments,
  couponsOf,
  isInHand,
  isInHandElsewhere,
  isOrderedFirst,
  isOrderedThere,
  isUnpayable,
  presentOf,
  singly,
  updatePayment,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { called, counterPayments } from './counterPayments';
import { findPayment, findWaiting, standingOf } from './findPayment';
import { sendPayment } from './requestPayment';

/** People wait to read that it is closed. */
const CLOSE_LIMIT_MS = 5000;

/** The platform may be a moment late to show it. */
const PAUSES_MS = [500, 1500];

interface Closing {
  /** False while its order may still stand. */
  isOver: boolean;
  /** The platform's own words, where it broke off half-way. */
  said?: string;
}

/** Those under way, by the payment: nobody waits for one that hangs but whoever wants its coupons. */
const closings = new Map<string, Promise<Closing>>();

function begin({ requestId }: BegunPayment, work: () => Promise<Closing>): Promise<Closing> {
  const closing = work().finally(() => closings.delete(requestId));
  closings.set(requestId, closing);
  return closing;
}

/** For whoever says that they haven't paid. `isAwaited` by people who read how it ends. */
export const cancelPayment = (begun: BegunPayment, isAwaited = false): Promise<Closing> =>
  begin(begun, async () => {
    await updatePayment(begun, { stage: 'given up' });
    return close(begun, isAwaited);
  });

/**
 * Cancels it if people say so, which `onCancel` hears at once, and tells them when nobody says that it is closed. True
 * once they have said so.
 */
export async function offerToCancel(
  dialogOrigin: DialogOrigin,
  begun: BegunPayment,
  title: string,
  words = '',
  onCancel = () => {},
): Promise<boolean> {
  const origin = nameDialogOrigin(called(begun), begun.requestId, dialogOrigin);
  const text = `${words}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await showConfirm(origin, title, text, { yes: '取消支付', no: '继续等待', preferNo: true }))) return false;
  onCancel();
  const { isOver, said: serverText } = await cancelPayment(begun, true);
  if (!isOver) showAlert(origin, '提示', inDoubtMessage({ serverText }, '暂未收到取消结果，请稍后重试。'));
  return true;
}

/** False where somebody is about to open another app with it. */
const giveUp = (begun: BegunPayment): Promise<boolean> =>
  singly(async () => {
    const present = await presentOf(begun);
    if (!present || !isUnpayable(present) || isInHand(present) || (await isInHandElsewhere(present))) return false;
    await begunPayments.save({ ...present, thing: { ...present.thing, stage: 'given up' } });
    return true;
  });

const TAKEN_UP_MS = 10 * 60 * 1000;

/** Its order was made for this very bill, and nobody can have paid it: it serves for the next try. */
export const servesFor = (payment: CounterPayment) => (begun: BegunPayment) =>
  isOrderedFirst(payment) &&
  isUnpayable(begun) &&
  begun.thing.stage !== 'given up' &&
  msSinceSent(begun) < TAKEN_UP_MS &&
  JSON.stringify(begun.thing.payment) === JSON.stringify(payment);

/**
 * Closes the orders that nobody can be paying, so that their coupons come back; but for one that serves for this bill. What
 * WeChat was opened with is none of them: its page stays open, and what it makes from now on is being paid.
 */
export async function closeUnpayable(bill?: CounterPayment): Promise<void> {
  const unpayable = (await begunPayments.list()).filter(
    (begun) => isUnpayable(begun) && (isOrderedFirst(begun.thing.payment) || begun.thing.stage === 'sent'),
  );
  for (const begun of unpayable) {
    if (closings.has(begun.requestId) || (bill && servesFor(bill)(begun))) continue;
    void begin(begun, async () => {
      if (!(await giveUp(begun))) return { isOver: false };
      if (isOrderedFirst(begun.thing.payment)) return close(begun);
      await begunPayments.remove(begun);
      return { isOver: true };
    });
  }
  await Promise.all(closings.values());
}

/** WeChat's page may still take it, and it keeps nothing from people: the platform closes it by itself. */
export const isLeftOpen = (begun: BegunPayment) => isOrderedThere(begun.thing.payment) && !couponsOf(begun);

async function close(known: BegunPayment, isAwaited = false): Promise<Closing> {
  const begun = (await presentOf(known)) ?? known;
  const orderNo = begun.thing.orderNo ?? (await learnNumber(begun));
  let answer: ApiResult | undefined;
  if (orderNo) {
    // WeChat's own button may have told of it meanwhile, or of a newer one: then people are paying it after all.
    if (!(await presentOf(begun))?.thing.orderNo) await updatePayment(begun, { orderNo, stage: 'given up' });
    const { standing } = await standingOf({ orderNumber: orderNo, status: 'pending' });
    if (standing !== 'paid' && standing !== 'closed' && !isLeftOpen(begun)) {
      const closing = apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
      answer = await callWithTimeout(CLOSE_LIMIT_MS, closing);
    }
  }
  const isHeard = answer !== undefined && !answer.outcomeUnknown;
  // Whoever wants its coupons waits no longer for what has hardly been closed.
  const { standing, facts } = await lookUntilOver(begun, isHeard || (answer && isAwaited) ? PAUSES_MS : []);
  // The platform still keeps its coupons, whatever it has answered, and nobody tries again to close what WeChat has made.
  if (standing !== 'unknown' && (isHeard || !isOrderedFirst(begun.thing.payment)))
    await updatePayment(begun, { balance: undefined });
  const hasNoOrder = standing !== 'unknown' && !facts;
  const isOver = standing === 'paid' || standing === 'closed' || hasNoOrder || isLeftOpen(begun);
  return { isOver, said: answer?.serverText };
}

/** On a dead line nobody says any more in a moment. */
const lookUntilOver = (begun: BegunPayment, pauses: number[]) =>
  pollUntil(
    () => counterPayments.look(begun),
    ({ standing }) => standing !== 'open',
    [0, ...pauses],
  );

/**
 * Of an order that WeChat has made, the list tells. Where the answer to Alipay's was lost, the platform gives the same
 * number to the same request, and so says which one is surely its own; where it refuses a repeat, only one that stands
 * alone is. Where none waits that could be, there is nothing to ask for.
 */
async function learnNumber(begun: BegunPayment): Promise<string | undefined> {
  if (isOrderedThere(begun.thing.payment)) {
    // Of those that may be its own now, before it is the last to claim any.
    return (await findPayment({ ...begun, thing: { ...begun.thing, stage: 'open' } })).facts?.orderNumber;
  }
  await waitUntilChangeVisible();
  const waiting = await findWaiting(begun);
  const isRecent = mayStillBeProcessed(begun);
  if (waiting?.isAny === false && !isRecent) await counterPayments.forget(begun);
  if (!(waiting?.isAny ?? isRecent)) return undefined;
  const { success, outcomeUnknown, data } = await sendPayment(begun);
  return success || outcomeUnknown ? data?.order_no : (await findWaiting(begun))?.only;
}
