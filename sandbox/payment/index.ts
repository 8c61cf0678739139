import type { OfflinePayment, PayMerchant } from '../../src/api/base/counterPayment';
import { maskPhone } from '../../src/services/formats/maskPhone';
import { formatYuan } from '../../src/services/formats/money';
import { Chat } from '../chat/Chat';
import { notify } from '../chat/notices';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { notFound, ok, refuse, text } from '../core/replies';
import { drawQrCode, toPng } from '../pictures/qrCode';
import { ShopChanges } from '../shop/ShopChanges';
import { ShopChoices } from '../shop/ShopChoices';
import type { Shop } from '../shops/shopList';
import { SmsCodes } from '../signIn/SmsCodes';
import { asConsumerSees, CounterOrders, statusOf, type CounterOrder } from './CounterOrders';
import { payLinkOf, shopBehind } from './payLinks';

/** Shops that give few points take no coupons, and those that give none can't be paid here. */
const FEWEST_POINTS_FOR_COUPONS = 5;
/** From so many yuan on, coupons are only taken with a code from an SMS. */
const SMS_FROM = 1000;
const pointsOf = (shop: Shop) => Number(shop.row.offline_profit_ratio) || 0;

const merchantOf = (shop: Shop, takesCoupons: boolean): PayMerchant => ({
  merchant_id: shop.id,
  owner_uuid: shop.detail.owner_uuid,
  store_name: shop.row.name,
  store_avatar: shop.row.image,
  universal_exchange_coupon_enabled: takesCoupons,
  cashier_pay_allowed: pointsOf(shop) > 0,
});

/** Paying at a counter: the merchant's code, the orders, and how they end. */
export function endpoints(platform: Platform): void {
  const { people } = platform;
  const counterOrders = platform.of(CounterOrders);
  const smsCodes = platform.of(SmsCodes);
  const choices = platform.of(ShopChoices);
  const changes = platform.of(ShopChanges);
  const payee = (share = '') => {
    const shop = shopBehind(share);
    return shop && changes.present(shop);
  };
  const takesCoupons = (shop: Shop) =>
    pointsOf(shop) >= FEWEST_POINTS_FOR_COUPONS &&
    choices.of(shop.detail.owner_uuid).universal_exchange_coupon_enabled !== false;
  counterOrders.onPaid((order) => tellBoth(platform.of(Chat), order));
  counterOrders.onRefunded((order) => tellOfRefund(platform.of(Chat), order));

  platform.on<'getMerchantPayQrUrl'>('POST /api/public/pay/qr-url', ({ body, headers }) =>
    ok({ url: payLinkOf(`http://${headers.host}`, body.merchant_id) }),
  );

  platform.on<'getPayMerchantByShare'>('POST /api/public/pay/merchant-by-share', ({ body }) => {
    const shop = payee(body.share);
    return shop ? ok(merchantOf(shop, takesCoupons(shop))) : refuse('收款码已失效，请联系商家');
  });

  platform.route('GET /pay.html', ({ query, headers }) => {
    const shop = payee(query.share);
    if (!shop) return notFound('收款码已失效');
    return codePage(shop.row.name, payLinkOf(`http://${headers.host}`, shop.id, Number(query.amount)));
  });

  const pay = (method: CounterOrder['method'], couponsOf: (body: PaymentBody) => number) =>
    signedIn(({ person, body }) => {
      const payment = body as PaymentBody;
      const known = counterOrders.madeBy(person, payment.request_id);
      if (known) return created(known);
      const shop = payee(payment.share);
      const coupons = couponsOf(payment);
      if (!shop) return refuse('收款码已失效，请联系商家');
      const refusal = refusalOf(shop, person, payment.amount, coupons);
      if (refusal) return refuse(refusal);
      if (coupons > 0 && !takesCoupons(shop)) return refuse('该商家不支持消费券付款');
      if (
        coupons > 0 &&
        payment.amount >= SMS_FROM &&
        !smsCodes.use(person.profile.phone, 'offline_pay', payment.sms_code ?? '')
      ) {
        return refuse('验证码错误或已过期');
      }
      const order = counterOrders.open({ person, shop, amount: payment.amount, coupons, method }, payment.request_id);
      if (method === 'coupon') counterOrders.pay(order);
      return created(order);
    });

  platform.on<'payOfflineWithCoupon'>(
    'POST /api/pay/offline/coupon',
    pay('coupon', ({ amount }) => amount),
  );
  platform.on<'payOfflineCombined'>(
    'POST /api/pay/offline/combined',
    pay('combined', ({ coupon_amount }) => coupon_amount ?? 0),
  );
  platform.on<'payOfflineAggregate'>(
    'POST /api/pay/offline/aggregate',
    pay('alipay', () => 0),
  );

  platform.on<'getOfflinePayStatus'>('GET /api/pay/offline/status', ({ query }) => {
    const order = counterOrders.numbered(query.order_no ?? '');
    return order ? ok(statusOf(order)) : refuse('订单不存在');
  });

  platform.on<'closeOfflinePayTimeout'>('POST /api/pay/offline/timeout-close', ({ body }) => {
    const order = counterOrders.numbered(body.order_no);
    if (order) counterOrders.close(order);
    return order ? ok(null) : refuse('订单不存在');
  });

  platform.on<'getMyOfflineOrders'>(
    'GET /user/offline-orders',
    signedIn(({ person }) => {
      const list = counterOrders
        .known()
        .filter((order) => order.person === person)
        .map((order) => asConsumerSees(order, platform.habits));
      return ok({ list, total: list.length });
    }),
  );

  platform.on<'sendOfflineCouponPaySms'>(
    'POST /user/offline-pay/send-sms',
    signedIn(({ person: { profile } }) => {
      smsCodes.send(profile.phone, 'offline_pay');
      return ok({ phone_masked: maskPhone(profile.phone) });
    }),
  );

  // The mini-program signs in with it.
  platform.on<'createMiniPayBridge'>(
    'POST /user/mini-pay-bridge/create',
    signedIn(({ person }) => ok({ bridge_token: people.signIn(person) })),
  );
}

/** The consumer and the shop's owner each hear of a payment. */
function tellBoth(chat: Chat, { id, orderNo, person, shop, amount }: CounterOrder): void {
  const about = { order_id: id, order_no: orderNo };
  const sum = { key: '金额', value: formatYuan(amount) };
  notify(chat, {
    from: 'vaxo_orders',
    to: person.profile.uuid,
    title: '付款成功',
    content: '感谢光临，分红权益已经生效。',
    type: 'order',
    details: [{ key: '商家', value: shop.row.name }, sum],
    about: { type: 'offline_coupon_consumer_paid', ...about },
  });
  notify(chat, {
    from: 'vaxo_buz',
    to: shop.detail.owner_uuid!,
    title: '收到一笔付款',
    details: [{ key: '顾客', value: person.profile.nickname! }, sum],
    about: { type: 'offline_coupon_merchant_income', ...about },
  });
}

const tellOfRefund = (chat: Chat, { id, orderNo, person, shop, amount }: CounterOrder) =>
  notify(chat, {
    from: 'vaxo_orders',
    to: person.profile.uuid,
    title: '订单已退款',
    content: '款项原路退回，这笔订单不再产生分红。',
    type: 'order',
    details: [
      { key: '商家', value: shop.row.name },
      { key: '金额', value: formatYuan(amount) },
    ],
    about: { type: 'offline_order_refund_consumer', order_id: id, order_no: orderNo },
  });

interface PaymentBody {
  share: string;
  amount: number;
  coupon_amount?: number;
  request_id: string;
  sms_code?: string;
}

function refusalOf(shop: Shop, person: Person, amount: number, coupons: number): string | undefined {
  if (pointsOf(shop) === 0) return '该商家未配置线下积分比，暂无法收款';
  if (shop.detail.owner_uuid === person.profile.uuid) return '不能给自己的店铺付款';
  if (!(amount >= 0.01)) return '单笔金额不能低于 0.01 元';
  return coupons > person.account.coupon_balance ? '消费券余额不足' : undefined;
}

const created = ({ orderNo, method }: CounterOrder) =>
  ok<OfflinePayment, object>({
    order_no: orderNo,
    ...(method !== 'coupon' && { lianlian: { ret_code: '0000', payload: `https://qr.alipay.example/${orderNo}` } }),
  });

/** What an ordinary scanner opens. Its picture can be saved and picked from the album. */
const codePage = (shopName: string, payLink: string) =>
  text(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${shopName}</title><body style="font: 16px/1.6 system-ui, sans-serif; text-align: center; margin: 3em 1em">
<h1 style="font-size: 1.3em">${shopName}</h1>
<img alt="收款码" width="280" src="data:image/png;base64,${toPng(drawQrCode(payLink)).toString('base64')}">
<p>请打开 Lumora 扫一扫付款</p></body></html>`,
    'text/html; charset=utf-8',
  );
