import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { ask } from '../../platform/alerts/ask';
import { ageOf, mayStillCome } from '../settle/unsettled';
import { answerWithin } from '../settle/within';
import {
  begunPayments,
  isByAlipay,
  isInHand,
  isInHandElsewhere,
  isUnpayable,
  presentOf,
  singly,
  updatePayment,
  type BegunPayment,
  type CounterPayment,
} from './begunPayments';
import { counterPayments } from './counterPayments';
import { findPayment, ordersThatMayBeOf, standingOf } from './findPayment';
import { sendPayment } from './requestPayment';

/** People wait to read that it is closed. */
const CLOSE_LIMIT_MS = 5000;

/** For whoever says that they haven't paid. What can't be closed now is closed later. */
export async function cancelPayment(begun: BegunPayment): Promise<boolean> {
  await updatePayment(begun, { stage: 'given up' });
  return close(begun);
}

/** Cancels it if people say so, and tells them when nobody says that it is closed. True once they have said so. */
export async function offerToCancel(begun: BegunPayment, title: string, words = ''): Promise<boolean> {
  const text = `${words}如果刚才已经付款，请不要取消，稍后即可看到结果。`;
  if (!(await ask(title, text, { yes: '取消支付', no: '继续等待', doubtful: true }))) return false;
  if (!(await cancelPayment(begun)))
    showAlert('提示', '暂未收到取消结果，请稍后重试。', undefined, { about: begun.requestId });
  return true;
}

/** False where somebody is about to open another app with it. */
const giveUp = (begun: BegunPayment): Promise<boolean> =>
  singly(async () => {
    const present = await presentOf(begun);
    if (!present || !isUnpayable(present) || isInHand(present) || (await isInHandElsewhere(present))) return false;
    await begunPayments.keep({ ...present, thing: { ...present.thing, stage: 'given up' } });
    return true;
  });

const TAKEN_UP_MS = 10 * 60 * 1000;

/** Its order was made for this very bill, and nobody can have paid it: it serves for the next try. */
export const servesFor = (payment: CounterPayment) => (begun: BegunPayment) =>
  isByAlipay(payment) &&
  isUnpayable(begun) &&
  begun.thing.stage !== 'given up' &&
  ageOf(begun) < TAKEN_UP_MS &&
  JSON.stringify(begun.thing.payment) === JSON.stringify(payment);

/** Those under way, by the payment: nobody waits for one that hangs but whoever wants its coupons. */
const closings = new Map<string, Promise<unknown>>();

/** Closes the orders that nobody can pay, so that their coupons come back; but for one that serves for this bill. */
export async function closeUnpayable(bill?: CounterPayment): Promise<void> {
  const unpayable = (await begunPayments.list()).filter(isUnpayable);
  const useless = unpayable.filter((begun) => !bill || !servesFor(bill)(begun));
  await Promise.all(
    useless.map((begun) => {
      const { requestId } = begun;
      const closing =
        closings.get(requestId) ??
        giveUp(begun)
          .then((isGivenUp) => isGivenUp && close(begun))
          .finally(() => closings.delete(requestId));
      closings.set(requestId, closing);
      return closing;
    }),
  );
}

/** False while its order may still stand. */
async function close(known: BegunPayment): Promise<boolean> {
  const begun = (await presentOf(known)) ?? known;
  const orderNo = begun.thing.orderNo ?? (await learnNumber(begun));
  if (orderNo) {
    await updatePayment(begun, { orderNo });
    const { standing } = await standingOf({ orderNumber: orderNo, status: 'pending' });
    if (standing !== 'paid' && standing !== 'closed') {
      const closing = apiService.closeOfflinePayTimeout(orderNo, 'user_leave_cashier', true);
      const { success, unanswered } = await answerWithin(CLOSE_LIMIT_MS, closing);
      // The platform keeps its coupons: they are on offer no more.
      if (!success && !unanswered) await updatePayment(begun, { balance: undefined });
    }
  }
  const { standing, facts } = await counterPayments.look(begun);
  const hasNoOrder = standing !== 'unknown' && !facts;
  // No coupons come back of what WeChat has never made.
  if (hasNoOrder && begun.thing.payment.kind === 'wechat') await updatePayment(begun, { balance: undefined });
  return standing === 'paid' || standing === 'closed' || hasNoOrder;
}

/**
 * Of an order that WeChat has made, the list tells. Where the answer to Alipay's was lost, the platform gives the same
 * number to the same request, and so says which one is surely its own; where none waits that could be, there is nothing to
 * ask for.
 */
async function learnNumber(begun: BegunPayment): Promise<string | undefined> {
  if (begun.thing.payment.kind === 'wechat') return (await findPayment(begun)).facts?.orderNumber;
  const waiting = await ordersThatMayBeOf(begun);
  const isRecent = mayStillCome(begun);
  if (waiting?.length === 0 && !isRecent) await counterPayments.forget(begun);
  const mayWait = waiting ? waiting.length > 0 : isRecent;
  return mayWait ? (await sendPayment(begun)).data?.order_no : undefined;
}
