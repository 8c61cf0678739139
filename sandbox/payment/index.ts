/*
 * Serves payments at a shop's counter, from the payment code to the order's status and the notices
 * about it. A share code leads to a shop, and the three payment endpoints share one handler that
 * checks the request, creates the order and takes its coupons. Payments made wholly with coupons
 * are settled at once, while the others stay pending until they are paid or closed elsewhere.
 * Notices hang on the listeners of CounterOrders, so they go out no matter which code settles or
 * refunds an order.
 */
import type { OfflinePayment, PayMerchant } from '../../src/api/base/counterPayment';
import { maskPhone } from '../../src/services/formats/maskPhone';
import { formatYuan } from '../../src/services/formats/money';
import { Chat } from '../chat/Chat';
import { sendNotice } from '../chat/notices';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { notFound, ok, refuse, textReply } from '../core/replies';
import type { User } from '../core/users';
import { drawQrCode, encodePng } from '../pictures/qrCode';
import { ShopChangeRequests } from '../shop/ShopChangeRequests';
import { UnreviewedShopSettings } from '../shop/UnreviewedShopSettings';
import type { Shop } from '../shops/shopList';
import { VerificationCodes } from '../signIn/VerificationCodes';
import { CounterOrders, getPayStatusFields, toConsumerOrder, type CounterOrder } from './CounterOrders';
import { createPayLink, findShopByShareCode } from './payLinks';

/**
 * In percent. Shops that give customers fewer points (积分) accept no coupons, and shops that give none can't be paid in
 * the app.
 */
const MIN_POINTS_FOR_COUPONS = 5;
/** From this amount on, paying with coupons requires an SMS code. */
const SMS_CODE_FROM_YUAN = 1000;
/**
 * A missing or unreadable ratio counts as 0, which means that the shop can't be paid in the app.
 */
const pointsOf = (shop: Shop) => Number(shop.row.offline_profit_ratio) || 0;

/**
 * Whether coupons are accepted is passed in, because it depends on settings that only addEndpoints
 * has at hand. The last field tells the app in advance what findRefusal enforces later, so keep
 * the two conditions in step.
 */
const merchantOf = (shop: Shop, takesCoupons: boolean): PayMerchant => ({
  merchant_id: shop.id,
  owner_uuid: shop.detail.owner_uuid,
  store_name: shop.row.name,
  store_avatar: shop.row.image,
  universal_exchange_coupon_enabled: takesCoupons,
  cashier_pay_allowed: pointsOf(shop) > 0,
});

/** Adds the endpoints for paying at a shop's counter: payment codes, orders and their status. */
export function addEndpoints(server: LocalServer): void {
  const { users } = server;
  const counterOrders = server.getState(CounterOrders);
  const smsCodes = server.getState(VerificationCodes);
  const shopSettings = server.getState(UnreviewedShopSettings);
  const changeRequests = server.getState(ShopChangeRequests);
  // Applies the approved changes at each lookup, so that the app, the code page and new orders
  // show the same shop details. An unknown code gives undefined, which callers have to handle.
  const findPayee = (share = '') => {
    const shop = findShopByShareCode(share);
    return shop && changeRequests.withApprovedChanges(shop);
  };
  // A shop that never touched the setting accepts coupons, since only an explicit false turns them
  // off. The limit itself is included: 5 percent is enough, 4.9 is not.
  const takesCoupons = (shop: Shop) =>
    pointsOf(shop) >= MIN_POINTS_FOR_COUPONS &&
    shopSettings.get(shop.detail.owner_uuid).universal_exchange_coupon_enabled !== false;
  // Listeners hear only of orders that are paid after they are registered, so orders settled
  // before this line cause no notice.
  counterOrders.onPaid((order) => notifyPayment(server.getState(Chat), order));
  counterOrders.onRefunded((order) => notifyRefund(server.getState(Chat), order));

  // The link uses the host that the client itself called, so it points to an address which that
  // client can reach.
  server.addEndpoint<'getMerchantPayQrUrl'>('POST /api/public/pay/qr-url', ({ body, headers }) =>
    ok({ url: createPayLink(`http://${headers.host}`, body.merchant_id) }),
  );

  server.addEndpoint<'getPayMerchantByShare'>('POST /api/public/pay/merchant-by-share', ({ body }) => {
    const shop = findPayee(body.share);
    return shop ? ok(merchantOf(shop, takesCoupons(shop))) : refuse('收款码已失效，请联系商家');
  });

  server.addRoute('GET /pay.html', ({ query, headers }) => {
    const shop = findPayee(query.share);
    if (!shop) return notFound('收款码已失效');
    // Without an amount in the query, Number gives NaN, and createPayLink then leaves the amount
    // out of the link.
    return createCodePage(shop.row.name, createPayLink(`http://${headers.host}`, shop.id, Number(query.amount)));
  });

  // Builds the handler for one payment method. The methods differ only in couponsOf, which says
  // how much of the payment comes from the coupon balance.
  const createPayment = (method: CounterOrder['method'], couponsOf: (body: PaymentBody) => number) =>
    requireSignIn(({ user: customer, body }) => {
      const payment = body as PaymentBody;
      // This has to come before all checks. If a customer spends the whole balance of 50 and the
      // app repeats the request, the balance is 0 by then, and the check would refuse a payment
      // that has in fact succeeded.
      const existing = counterOrders.findByRequestId(customer, payment.request_id);
      if (existing) return createdReply(existing);
      const shop = findPayee(payment.share);
      const coupons = couponsOf(payment);
      if (!shop) return refuse('收款码已失效，请联系商家');
      const refusal = findRefusal(shop, customer, payment.amount, coupons);
      if (refusal) return refuse(refusal);
      if (coupons > 0 && !takesCoupons(shop)) return refuse('该商家不支持消费券付款');
      // Comes last because a valid code is used up here; a refusal for another reason leaves it
      // usable. With coupons involved, the whole amount counts: 1200 yuan with 1 yuan in coupons
      // needs a code, 999.99 paid wholly with coupons doesn't.
      if (
        coupons > 0 &&
        payment.amount >= SMS_CODE_FROM_YUAN &&
        !smsCodes.consumeIfValid(customer.profile.phone, 'offline_pay', payment.sms_code ?? '')
      ) {
        return refuse('验证码错误或已过期');
      }
      // Nothing is awaited between the balance check and this call, so no other request can spend
      // the same coupons in between.
      const order = counterOrders.create(
        { customer, shop, amount: payment.amount, coupons, method },
        payment.request_id,
      );
      // No other app takes part in a pure coupon payment, so nothing would settle the order later.
      if (method === 'coupon') counterOrders.pay(order);
      return createdReply(order);
    });

  server.addEndpoint<'payOfflineWithCoupon'>(
    'POST /api/pay/offline/coupon',
    createPayment('coupon', ({ amount }) => amount),
  );
  // A missing coupon amount counts as 0, which skips the coupon checks, but the order is still
  // recorded as combined.
  server.addEndpoint<'payOfflineCombined'>(
    'POST /api/pay/offline/combined',
    createPayment('combined', ({ coupon_amount }) => coupon_amount ?? 0),
  );
  // Recorded as an Alipay payment without coupons, so it never asks for an SMS code.
  server.addEndpoint<'payOfflineAggregate'>(
    'POST /api/pay/offline/aggregate',
    createPayment('alipay', () => 0),
  );

  server.addEndpoint<'getOfflinePayStatus'>('GET /api/pay/offline/status', ({ query }) => {
    const order = counterOrders.findByOrderNo(query.order_no ?? '');
    return order ? ok(getPayStatusFields(order)) : refuse('订单不存在');
  });

  server.addEndpoint<'closeOfflinePayTimeout'>('POST /api/pay/offline/timeout-close', ({ body }) => {
    const order = counterOrders.findByOrderNo(body.order_no);
    // Closing leaves paid orders alone. A timeout that arrives just after the payment therefore
    // still gets a normal reply, but undoes nothing.
    if (order) counterOrders.close(order);
    return order ? ok(null) : refuse('订单不存在');
  });

  server.addEndpoint<'getMyOfflineOrders'>(
    'GET /user/offline-orders',
    requireSignIn(({ user }) => {
      // Compares the user objects themselves, not their IDs, so an order has to keep the very
      // object that the sign-in supplies.
      const list = counterOrders
        .listAll()
        .filter((order) => order.customer === user)
        .map((order) => toConsumerOrder(order, server.behaviour));
      return ok({ list, total: list.length });
    }),
  );

  server.addEndpoint<'sendOfflineCouponPaySms'>(
    'POST /user/offline-pay/send-sms',
    requireSignIn(({ user: { profile } }) => {
      // The purpose has to match the one that createPayment checks, or the code would not be
      // accepted there.
      smsCodes.send(profile.phone, 'offline_pay');
      return ok({ phone_masked: maskPhone(profile.phone) });
    }),
  );

  // The mini-program uses this token to act as the user.
  server.addEndpoint<'createMiniPayBridge'>(
    'POST /user/mini-pay-bridge/create',
    requireSignIn(({ user }) => ok({ bridge_token: users.createToken(user) })),
  );
}

/** Notifies the customer and the shop's owner. */
function notifyPayment(chat: Chat, { id, orderNo, customer, shop, amount }: CounterOrder): void {
  const about = { order_id: id, order_no: orderNo };
  // The full amount including coupons, for the customer and the owner alike.
  const sum = { key: '金额', value: formatYuan(amount) };
  sendNotice(chat, {
    from: 'vaxo_orders',
    to: customer.profile.uuid,
    title: '付款成功',
    content: '感谢光临，分红权益已经生效。',
    type: 'order',
    details: [{ key: '商家', value: shop.row.name }, sum],
    about: { type: 'offline_coupon_consumer_paid', ...about },
  });
  sendNotice(chat, {
    from: 'vaxo_buz',
    to: shop.detail.owner_uuid!,
    title: '收到一笔付款',
    details: [{ key: '顾客', value: customer.profile.nickname! }, sum],
    about: { type: 'offline_coupon_merchant_income', ...about },
  });
}

const notifyRefund = (chat: Chat, { id, orderNo, customer, shop, amount }: CounterOrder) =>
  sendNotice(chat, {
    from: 'vaxo_orders',
    to: customer.profile.uuid,
    title: '订单已退款',
    content: '款项原路退回，这笔订单不再产生分红。',
    details: [
      { key: '商家', value: shop.row.name },
      { key: '金额', value: formatYuan(amount) },
    ],
    about: { type: 'offline_order_refund_consumer', order_id: id, order_no: orderNo },
  });

/**
 * Covers the bodies of all three payment endpoints. The handler merely casts to it, so nothing
 * guarantees these types at run time.
 */
interface PaymentBody {
  share: string;
  amount: number;
  coupon_amount?: number;
  request_id: string;
  sms_code?: string;
}

/**
 * Returns the first reason against the payment, or undefined if there is none. It only reads, so a
 * refused request leaves no trace.
 */
function findRefusal(shop: Shop, user: User, amount: number, coupons: number): string | undefined {
  if (pointsOf(shop) === 0) return '该商家未配置线下积分比，暂无法收款';
  if (shop.detail.owner_uuid === user.profile.uuid) return '不能给自己的店铺付款';
  // Negated on purpose: a missing amount or NaN fails every comparison and is refused here,
  // whereas a test for less than 0.01 would let it through.
  if (!(amount >= 0.01)) return '单笔金额不能低于 0.01 元';
  // Spending exactly the whole balance is allowed.
  return coupons > user.account.coupon_balance ? '消费券余额不足' : undefined;
}

/**
 * Orders that need another app also get a payload. It ends with the order number, which the Alipay
 * page reads from behind the last slash.
 */
const createdReply = ({ orderNo, method }: CounterOrder) =>
  ok<OfflinePayment, object>({
    order_no: orderNo,
    ...(method !== 'coupon' && { lianlian: { ret_code: '0000', payload: `https://qr.alipay.example/${orderNo}` } }),
  });

/**
 * Returns the web page that opens if the customer scans the payment code with another app. The customer can save the
 * picture of the code, and let Lumora scan it from the album.
 */
const createCodePage = (shopName: string, payLink: string) =>
  textReply(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${shopName}</title><body style="font: 16px/1.6 system-ui, sans-serif; text-align: center; margin: 3em 1em">
<h1 style="font-size: 1.3em">${shopName}</h1>
<img alt="收款码" width="280" src="data:image/png;base64,${encodePng(drawQrCode(payLink)).toString('base64')}">
<p>请打开 Lumora 扫一扫付款</p></body></html>`,
    'text/html; charset=utf-8',
  );
