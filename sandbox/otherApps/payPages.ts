import type { WeChatMiniProgramExtraData } from '../../src/services/payment/payMiniProgram';
import { GroupBuys, type GroupBuy } from '../campaigns/GroupBuys';
import { signedIn, type Platform } from '../core/Platform';
import { notFound, ok, refuse } from '../core/replies';
import { CounterOrders } from '../payment/CounterOrders';
import { shopBehind } from '../payment/payLinks';
import { otherAppPage } from './page';

/** What the page shows of a payment before it is made. */
interface PaymentShown {
  shop: string;
  amount: string;
}

/** WeChat's mini-program and Alipay: each lets one pay, cancel, or come back without a word. */
export function payPages(platform: Platform): void {
  const counterOrders = platform.of(CounterOrders);
  const groupBuys = platform.of(GroupBuys);

  platform.route('GET /wechat/mini-program', () =>
    otherAppPage({
      title: '微信支付',
      color: '#07c160',
      body: payment('微信支付', '立即支付'),
      script: `${SHOW}
        const query = Object.fromEntries(new URLSearchParams(handed.path.split('?')[1]));
        const send = (path, body) => fetch(path, {
          method: 'POST', body: JSON.stringify(body),
          headers: { 'Content-Type': 'application/json', Authorization: 'Bearer ' + query.pay_bridge },
        }).then((reply) => reply.json());
        const group = handed.path.startsWith('packageActivity') && '/wechat/mini-program/group-buys/' + query.id;
        const order = (paid) => send(group || '/wechat/mini-program/orders', { ...query, paid });
        const goBack = ({ data }) => answer({ type: 'miniProgram', errCode: 0, extMsg: JSON.stringify(data) });

        if (group) fetch(group).then((reply) => reply.json()).then(({ data }) => show(data.shop, data.amount));
        else send('/api/public/pay/merchant-by-share', query).then(({ data }) => show(data?.store_name, query.channel_amount));
        at('pay').onclick = () => order(true).then(goBack);
        at('cancel').onclick = () => order(false).then(goBack);
        at('silent').onclick = () => order(true).then(() => answer());`,
    }),
  );

  // The order is only made when the user decides: leaving the page leaves nothing behind.
  platform.route(
    'POST /wechat/mini-program/orders',
    signedIn(({ person, body }) => {
      const shop = shopBehind(body.share);
      if (!shop) return refuse('收款码已失效');
      const coupons = Number(body.coupon_amount);
      const order = counterOrders.open(
        { person, shop, amount: Number(body.amount), coupons, method: coupons > 0 ? 'combined' : 'wechat' },
        body.pay_bridge,
      );
      if (body.paid) counterOrders.pay(order);
      else counterOrders.close(order);
      return ok<WeChatMiniProgramExtraData, object>({
        scene: 'offline_cashier_pay',
        order_no: order.orderNo,
        merchant_name: shop.row.name,
        paid: body.paid,
      });
    }),
  );

  const groupBuy = '/wechat/mini-program/group-buys/:id';
  platform.route(`GET ${groupBuy}`, ({ params }) => {
    const group = groupBuys.find(params.id);
    return group ? ok(shownOf(group)) : notFound('拼单不存在');
  });
  platform.route(
    `POST ${groupBuy}`,
    signedIn(({ person, params, body }) => {
      const group = groupBuys.find(params.id);
      if (group?.members[0]!.person !== person) return refuse('拼单不存在');
      if (body.paid) groupBuys.pay(group);
      return ok<WeChatMiniProgramExtraData, object>({ scene: 'talent_group_buy_pay', paid: body.paid });
    }),
  );

  platform.route('GET /alipay/pay', () =>
    otherAppPage({
      title: '支付宝',
      color: '#1677ff',
      body: payment('支付宝', '确认付款'),
      script: `${SHOW}
        const order = '/alipay/orders/' + new URL(handed.link).searchParams.get('qrcode').split('/').pop();
        const settle = (paid) => fetch(order + (paid ? '/pay' : '/cancel'), { method: 'POST' });

        fetch(order).then((reply) => reply.json()).then(({ data }) => show(data.shop, data.amount));
        at('pay').onclick = () => settle(true).then(() => answer());
        at('cancel').onclick = () => settle(false).then(() => answer());
        at('silent').remove();`,
    }),
  );

  // A group buy stays open when its payment is cancelled.
  platform.route('GET /alipay/orders/GB:id', ({ params }) => {
    const group = groupBuys.find(params.id);
    return group ? ok(shownOf(group)) : notFound('拼单不存在');
  });
  platform.route('POST /alipay/orders/GB:id/:outcome', ({ params }) => {
    const group = groupBuys.find(params.id);
    if (!group) return notFound('拼单不存在');
    if (params.outcome === 'pay') groupBuys.pay(group);
    return ok(null);
  });

  platform.route('GET /alipay/orders/:orderNo', ({ params }) => {
    const order = counterOrders.numbered(params.orderNo ?? '');
    if (!order) return notFound('订单不存在');
    return ok<PaymentShown, object>({ shop: order.shop.row.name, amount: (order.amount - order.coupons).toFixed(2) });
  });

  platform.route('POST /alipay/orders/:orderNo/:outcome', ({ params }) => {
    const order = counterOrders.numbered(params.orderNo ?? '');
    if (!order) return notFound('订单不存在');
    return ok(params.outcome === 'pay' ? counterOrders.pay(order) : counterOrders.close(order));
  });
}

const shownOf = ({ product, spec }: GroupBuy): PaymentShown => ({
  shop: product.title,
  amount: Number(spec.group_price).toFixed(2),
});

const payment = (
  app: string,
  pay: string,
) => `<h1>${app}</h1><p id="shop"></p><h1 id="amount" style="margin: 0; font-size: 36px"></h1>
  <main><button class="main" id="pay">${pay}</button><button class="other" id="cancel">取消支付</button>
  <button class="other" id="silent">支付后直接切回 Lumora</button></main>`;

const SHOW = `const show = (shop, amount) => {
  at('shop').textContent = shop;
  at('amount').textContent = '¥' + amount;
};`;
