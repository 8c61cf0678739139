/*
 * Plays the apps that a payment can lead to, with one page for WeChat's mini-program, one for
 * Alipay, and the routes that their scripts call. Opening a page only reads what is to be paid;
 * its buttons send the outcome, and the route then settles a counter order, a group buy or an
 * order in the merchants' mall. The WeChat routes act for the signed-in user and create counter
 * and mall orders on the spot, whereas the Alipay routes look up what exists already by the number
 * in the payment link.
 */
import type { TerminalCartItem } from '../../src/services/mall/terminalGoods';
import type { WeChatMiniProgramExtraData } from '../../src/services/payment/payMiniProgram';
import { GroupBuys, type GroupBuy } from '../campaigns/GroupBuys';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { notFound, ok, refuse } from '../core/replies';
import { PaymentProvider } from '../mall/PaymentProvider';
import { TerminalMall } from '../mall/TerminalMall';
import { CounterOrders } from '../payment/CounterOrders';
import { findShopByShareCode } from '../payment/payLinks';
import { findShopByOwner } from '../shops/shopList';
import { createOtherAppPage } from './page';

/**
 * What a page shows above its buttons. The amount is finished text such as 70.00, because the
 * script only puts the currency sign in front of it.
 */
interface PaymentSummary {
  shop: string;
  amount: string;
}

/**
 * Adds the payment pages of WeChat's mini-program and of Alipay. The user can pay, cancel, or go back without a result.
 */
export function addPayPages(server: LocalServer): void {
  const counterOrders = server.getState(CounterOrders);
  const groupBuys = server.getState(GroupBuys);

  // The start of the handed path picks the flow: packageActivity pays a group buy, packageBuz a
  // mall order, anything else a counter order. The path's query supplies the order's fields and,
  // as pay_bridge, the token for the Authorization header. For the mall, the script adds up the
  // sum itself: 2 at 12.5 and 1 at 3 show 28.00. The pay and cancel buttons hand the reply's data
  // back to the app, while the silent one pays and answers with nothing.
  server.addRoute('GET /wechat/mini-program', () =>
    createOtherAppPage({
      title: '微信支付',
      color: '#07c160',
      body: renderPayment('微信支付', '立即支付'),
      script: `${SHOW_SCRIPT}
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

  // The order is only created when the user pays or cancels. Just leaving the page creates none.
  server.addRoute(
    'POST /wechat/mini-program/orders',
    requireSignIn(({ user: customer, body }) => {
      // The script spreads the page's query into the body, so the share code and the amounts
      // arrive as text. That is why the amounts go through Number.
      const shop = findShopByShareCode(body.share);
      if (!shop) return refuse('收款码已失效');
      const coupons = Number(body.coupon_amount);
      // A coupon amount of 20 makes the order combined, and 0 makes it a plain WeChat payment. A
      // combined order also needs restMethod, since its other part would otherwise count as paid
      // with Alipay.
      const method = coupons > 0 ? 'combined' : 'wechat';
      const order = counterOrders.create(
        { customer, shop, amount: Number(body.amount), coupons, method, restMethod: 'wechat' },
        body.pay_bridge,
      );
      // Creating the order has already taken the coupons. Closing it gives them back, so a
      // cancelled payment leaves a closed order on record and the balance as it was.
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

  // The page's script builds this same path from the query's ID, so change both together. It
  // fetches the summary without a token, which is why only the POST route requires a sign-in.
  const groupBuy = '/wechat/mini-program/group-buys/:id';
  server.addRoute(`GET ${groupBuy}`, ({ params }) => {
    const group = groupBuys.find(params.id);
    return group ? ok(toPaymentSummary(group)) : notFound('拼单不存在');
  });
  server.addRoute(
    `POST ${groupBuy}`,
    requireSignIn(({ user, params, body }) => {
      const group = groupBuys.find(params.id);
      // Only the first member can pay here. For an unknown ID the left side is undefined and
      // differs from the user too, so one check covers both cases.
      if (group?.members[0]!.user !== user) return refuse('拼单不存在');
      if (body.paid) groupBuys.pay(group, group.members[0], undefined, 'wechat');
      return ok<WeChatMiniProgramExtraData, object>({ scene: 'talent_group_buy_pay', paid: body.paid });
    }),
  );

  const mall = server.getState(TerminalMall);
  server.addRoute(
    'POST /wechat/mini-program/mall-orders',
    requireSignIn(({ user, body }) => {
      const shop = findShopByOwner(user.profile.uuid);
      if (!shop) return refuse('您还不是商家');
      const scene = 'merchant_mall_terminal_checkout';
      // Replies before the items and the receiver are parsed, so a cancelled payment places no
      // mall order.
      if (!body.paid) return ok<WeChatMiniProgramExtraData, object>({ scene, paid: false });
      const { items, receiver } = parseMallOrder(body);
      // Items are passed as cart entries only if each has a cartItemId. If a single one lacks it,
      // all are ordered by product, quantity and SKU instead, so an order never mixes the two
      // forms.
      const order = mall.placeOrder(String(shop.id), {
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
      // The mall reports a refusal as a text instead of an order, and that text goes to the user
      // unchanged.
      if (typeof order === 'string') return refuse(order);
      return ok<WeChatMiniProgramExtraData, object>({ scene, order_no: order.orderNo, paid: true });
    }),
  );

  // The order number is whatever follows the last slash of the link's qrcode parameter. Its start,
  // GB, ORD or neither, decides which routes below are meant. The script sends no token, so
  // requiring a sign-in on those routes would break this page. Both remaining buttons answer
  // without a result.
  server.addRoute('GET /alipay/pay', () =>
    createOtherAppPage({
      title: '支付宝',
      color: '#1677ff',
      body: renderPayment('支付宝', '确认付款'),
      script: `${SHOW_SCRIPT}
        const order = '/alipay/orders/' + new URL(handed.link).searchParams.get('qrcode').split('/').pop();
        const settle = (paid) => fetch(order + (paid ? '/pay' : '/cancel'), { method: 'POST' });

        fetch(order).then((reply) => reply.json()).then(({ data }) => show(data.shop, data.amount));
        at('pay').onclick = () => settle(true).then(() => answer());
        at('cancel').onclick = () => settle(false).then(() => answer());
        at('silent').remove();`,
    }),
  );

  // Numbers that begin with GB are group buys. Cancelling the payment keeps the group buy open.
  server.addRoute('GET /alipay/orders/GB:id', ({ params }) => {
    // The pattern has already cut off GB, so the group is looked up by the bare ID: GB12 becomes
    // 12. Such a number would also fit the general orderNo pattern further down, which searches
    // the counter orders.
    const group = groupBuys.find(params.id);
    return group ? ok(toPaymentSummary(group)) : notFound('拼单不存在');
  });
  server.addRoute('POST /alipay/orders/GB:id/:outcome', ({ params }) => {
    const group = groupBuys.find(params.id);
    if (!group) return notFound('拼单不存在');
    if (params.outcome === 'pay') groupBuys.pay(group);
    return ok(null);
  });

  // Numbers that begin with ORD are orders in the merchants' mall. After cancelling, the user can still pay them later.
  const provider = server.getState(PaymentProvider);
  server.addRoute('GET /alipay/orders/ORD:id', ({ params }) => {
    // Unlike group buys, mall orders are found by their full number, so the prefix that the
    // pattern cut off is put back.
    const order = provider.findOrder(`ORD${params.id}`);
    if (!order) return notFound('订单不存在');
    return ok<PaymentSummary, object>({ shop: '物料商城', amount: order.order_amount.toFixed(2) });
  });
  server.addRoute('POST /alipay/orders/ORD:id/:outcome', ({ params }) => {
    const order = provider.findOrder(`ORD${params.id}`);
    if (!order) return notFound('订单不存在');
    if (params.outcome === 'pay') provider.pay(order);
    return ok(null);
  });

  server.addRoute('GET /alipay/orders/:orderNo', ({ params }) => {
    const order = counterOrders.findByOrderNo(params.orderNo ?? '');
    if (!order) return notFound('订单不存在');
    // Only the part without coupons is due in Alipay: an order of 100 with 30 in coupons shows
    // 70.00.
    return ok<PaymentSummary, object>({ shop: order.shop.row.name, amount: (order.amount - order.coupons).toFixed(2) });
  });

  server.addRoute('POST /alipay/orders/:orderNo/:outcome', ({ params }) => {
    const order = counterOrders.findByOrderNo(params.orderNo ?? '');
    if (!order) return notFound('订单不存在');
    // Any outcome but pay closes the order and returns its coupons. Both methods ignore orders
    // that are no longer pending, so cancelling after paying changes nothing.
    return ok(params.outcome === 'pay' ? counterOrders.pay(order) : counterOrders.close(order));
  });
}

/** Reads the ordered products and the receiver, which are JSON texts in the page's URL. */
const parseMallOrder = (query: Record<'items' | 'receiver', string>) => ({
  items: JSON.parse(query.items) as TerminalCartItem[],
  receiver: JSON.parse(query.receiver) as Record<'receiver_name' | 'mobile' | 'full_address', string>,
});

/**
 * The product's title takes the place of a shop name. The group price is converted first, so 19.9
 * is shown as 19.90 whether it is text or a number.
 */
const toPaymentSummary = ({ product, spec }: GroupBuy): PaymentSummary => ({
  shop: product.title,
  amount: Number(spec.group_price).toFixed(2),
});

/**
 * The scripts of both pages find these elements by their IDs. Shop and amount stay empty until
 * show fills them.
 */
const renderPayment = (
  app: string,
  pay: string,
) => `<h1>${app}</h1><p id="shop"></p><h1 id="amount" style="margin: 0; font-size: 36px"></h1>
  <main><button class="main" id="pay">${pay}</button><button class="other" id="cancel">取消支付</button>
  <button class="other" id="silent">支付后直接切回 Lumora</button></main>`;

/**
 * Both page scripts begin with this text. It can stand below addPayPages because the route
 * handlers read it only when a page is requested, after the module has loaded.
 */
const SHOW_SCRIPT = `const show = (shop, amount) => {
  at('shop').textContent = shop;
  at('amount').textContent = '¥' + amount;
};`;
