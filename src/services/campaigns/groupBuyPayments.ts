import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { ask, tellAndWait } from '../../platform/alerts/ask';
import { outsidePayments, type Accepted, type Answer } from '../payment/outsidePayment';
import { begin, unsettledThings, type Unsettled } from '../settle/unsettled';
import { answerWithin } from '../settle/within';

const LOOK_LIMIT_MS = 8000;

interface Started extends Accepted {
  orderId: number;
}

const kept = unsettledThings<Started>('@groupBuy:unsettled');

/** The payments that start a group buy. Each order takes one, however often it is begun. */
export const groupBuyPayments = outsidePayments({
  kept,
  lookUp: ({ thing }) => askPlatform(thing.orderId),
  tellPaid: ({ thing }) => tellPaid(thing.orderId),
  tellClosed: () => tellClosed(),
  tellLate: ({ thing }) => tellUnconfirmed(thing.orderId),
  mayPayAgain: async ({ thing }, standing) => {
    if (standing === 'open')
      return ask('上一笔支付尚未到账', '如果刚才已经付款，请稍后再回来查看，不要重复支付。', {
        yes: '继续支付',
        no: '稍后查看',
        doubtful: true,
      });
    tellUnconfirmed(thing.orderId);
    return false;
  },
});

async function askPlatform(orderId: number): Promise<Answer> {
  const { success, data } = await answerWithin(LOOK_LIMIT_MS, apiService.confirmTalentGroupBuyPay(orderId));
  if (!success || !data) return { standing: 'unknown' };
  return { standing: data.paid ? 'paid' : data.failed ? 'closed' : 'open' };
}

const nameOf = (orderId: number) => `group buy ${orderId}`;
const tellPaid = (orderId: number) =>
  tellAndWait('支付成功', '拼团已正式发起，可通过分享邀请好友参团。', undefined, nameOf(orderId));
const tellClosed = () => showAlert('支付未完成', '订单已关闭或取消，请重新发起拼团');
const tellUnconfirmed = (orderId: number) =>
  showAlert(
    '确认中',
    '未立即确认到支付成功。若已扣款，请下拉刷新本页或稍后在「我的发起」查看；请勿重复支付。',
    undefined,
    { about: nameOf(orderId) },
  );

/** What was begun for this order and has no known end. */
export const begunFor = async (orderId: number) => (await kept.list()).filter(({ thing }) => thing.orderId === orderId);

/** The one that was begun, or its first. */
export const paymentOf = async (orderId: number): Promise<Unsettled<Started>> =>
  (await begunFor(orderId))[0] ?? begin({ orderId });

/** The mini-program has come back and says how it went. */
export async function hearFromWechat(orderId: number, saysPaid: boolean): Promise<void> {
  const [begun] = await begunFor(orderId);
  if (begun) await groupBuyPayments.hear(begun, saysPaid);
}

/** Whoever has called an order off isn't told that its payment came to nothing. */
export const forgetPayments = async (orderId: number) =>
  void (await Promise.all((await begunFor(orderId)).map(groupBuyPayments.forget)));

/**
 * Before it is paid or called off: false while its money may be there. It can be paid outside the app, too, and whoever
 * presses a button learns why nothing comes of it.
 */
export async function nothingIsPaid(orderId: number): Promise<boolean> {
  const isBegun = (await begunFor(orderId)).length > 0;
  const { standing } = await groupBuyPayments.look(await paymentOf(orderId), true);
  if (standing === 'unknown' && isBegun) tellUnconfirmed(orderId);
  if (standing === 'paid' && !isBegun) void tellPaid(orderId);
  if (standing === 'closed' && !isBegun) tellClosed();
  return standing === 'open' || (standing === 'unknown' && !isBegun);
}
