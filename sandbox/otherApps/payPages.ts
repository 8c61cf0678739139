import type { TerminalCartItem } from '../../src/services/mall/terminalGoods';
import type { WeChatMiniProgramExtraData } from '../../src/services/payment/payMiniProgram';
import { GroupBuys, type GroupBuy } from '../campaigns/GroupBuys';
import { signedIn, type Platform } from '../core/Platform';
import { notFound, ok, refuse } from '../core/replies';
import { PaymentProvider } from '../mall/PaymentProvider';
import { TerminalMall } from '../mall/TerminalMall';
import { CounterOrders } from '../payment/CounterOrders';
import { shopBehind } from '../payment/payLinks';
import { shopOwnedBy } from '../shops/shopList';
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
        const mall = handed.path.startsWith('packageBuz') && '/wechat/mini-program/mall-orders';
        const order = (paid) => send(group || mall || '/wechat/mini-program/orders', { ...query, paid });
        const goBack = ({ data }) => answer({ type: 'miniProgram', errCode: 0, extMsg: JSON.stringify(data) });

        if (mall) {
          const sum = JSON.parse(query.items).reduce((sum, { price, quantity }) => sum + price * quantity, 0);
          show('物料商城', sum.toFixed(2));
        } else if (group) fetch(group).then((reply) => reply.json()).then(({ data }) => show(data.shop, data.amount));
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
        merchant_name: order.shop.row.name,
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

  const mall = platform.of(TerminalMall);
  platform.route(
    'POST /wechat/mini-program/mall-orders',
    signedIn(({ person, body }) => {
      const shop = shopOwnedBy(person.profile.uuid);
      if (!shop) return refuse('您还不是商家');
      const scene = 'merchant_mall_terminal_checkout';
      if (!body.paid) return ok<WeChatMiniProgramExtraData, object>({ scene, paid: false });
      const { items, receiver } = readHanded(body);
      const order = mall.order(String(shop.id), {
        order_no: `WX${Date.now()}`,
        payment_method: 'wechat',
        receiver_name: receiver.receiver_name,
        receiver_phone: receiver.mobile,
        receiver_address: receiver.full_address,
        ...(items.every(({ cartItemId }) => cartItemId)
          ? { cart_item_ids: items.map(({ cartItemId }) => cartItemId!) }
          : {
              items: items.map(({ productId, quantity, skuId }) => ({
                goods_id: Number(productId),
                quantity,
                sku_id: skuId as number,
              })),
            }),
      });
      if (typeof order === 'string') return refuse(order);
      return ok<WeChatMiniProgramExtraData, object>({ scene, order_no: order.orderNo, paid: true });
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

  // The payment provider's orders: one that is cancelled can be paid later.
  const provider = platform.of(PaymentProvider);
  platform.route('GET /alipay/orders/ORD:id', ({ params }) => {
    const order = provider.numbered(`ORD${params.id}`);
    if (!order) return notFound('订单不存在');
    return ok<PaymentShown, object>({ shop: '物料商城', amount: order.order_amount.toFixed(2) });
  });
  platform.route('POST /alipay/orders/ORD:id/:outcome', ({ params }) => {
    const order = provider.numbered(`ORD${params.id}`);
    if (!order) return notFound('订单不存在');
    if (params.outcome === 'pay') provider.pay(order);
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

/** Records come as JSON text within the address. */
const readHanded = (query: Record<'items' | 'receiver', string>) => ({
  items: JSON.parse(query.items) as TerminalCartItem[],
  receiver: JSON.parse(query.receiver) as Record<'receiver_name' | 'mobile' | 'full_address', string>,
});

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
