/*
 * Connects the merchant mall and its payment provider to HTTP endpoints and to events that a
 * tester can trigger. Requests for carts and orders first pass a check that the signed-in user
 * owns the shop, while payment requests need only a sign-in. Normally the app creates a payment
 * and then posts the order itself. After one of the events, the mall writes the order as soon as
 * the provider reports the payment. Both ways end in `placeOrder`, so they share its checks.
 */
import type { TerminalOrder } from '../../src/api/mall/merchantMall';
import { formatDateTime } from '../core/dates';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../core/LocalServer';
import { notFound, ok, okWithMessage, paginate, refuse } from '../core/replies';
import { findShopByOwner } from '../shops/shopList';
import { PaymentProvider, toLianlianOrder, type ProviderOrder } from './PaymentProvider';
import { getOrderTotal, getOrigin, TerminalMall, toCartRow, toGoodsDetail, type MallOrder } from './TerminalMall';

export { addDemoData } from './demoData';

const MALL = '/product/merchant-mall';
const AREA = '物料商城';

/** Adds the mall in which merchants buy equipment for their counter, and its payment provider. */
export function addEndpoints(server: LocalServer): void {
  const mall = server.getState(TerminalMall);
  const provider = server.getState(PaymentProvider);

  server.addEndpoint<'getMerchantMallGoodsDetail'>(`GET ${MALL}/goods/:id`, (request) => {
    const product = mall.findProduct(request.params.id);
    return product ? ok(toGoodsDetail(product, getOrigin(request))) : notFound('商品不存在');
  });

  /** Refuses requests for another merchant's shop. */
  const requireOwnShop = <Result>(work: (merchantId: string, request: RoutedRequest) => Result) =>
    requireSignIn((request) => {
      // The id may come in the query or in the body, and a request may have no body. If both lack
      // it, the result is the text "undefined", which doesn't match a shop's id. As text, the id
      // also has the form under which carts and orders are stored.
      const merchantId = String(request.query.merchant_id ?? request.body?.merchant_id);
      const shop = findShopByOwner(request.user.profile.uuid);
      return shop && String(shop.id) === merchantId ? work(merchantId, request) : refuse('商家信息不符');
    });

  server.addEndpoint<'getMerchantMallCart'>(
    `GET ${MALL}/cart`,
    requireOwnShop((merchantId, request) => ok(mall.cartOf(merchantId).map(toCartRow(getOrigin(request))))),
  );
  server.addEndpoint<'addMerchantMallCart'>(
    `POST ${MALL}/cart`,
    requireOwnShop((merchantId, { body: { goods_id, quantity, sku_id, spec_label } }) => {
      const refusal = mall.addToCart(merchantId, { goodsId: goods_id, quantity, skuId: sku_id, specLabel: spec_label });
      return refusal ? refuse(refusal) : ok(null);
    }),
  );
  server.addEndpoint<'updateMerchantMallCartItem'>(
    `PUT ${MALL}/cart/:id`,
    requireOwnShop((merchantId, { params, body }) => {
      const row = mall.cartOf(merchantId).find(({ id }) => String(id) === params.id);
      if (!row) return refuse('商品已不在购物车中');
      // Replaces the quantity, whereas adding the same product again through POST increases it.
      row.quantity = body.quantity;
      return ok(null);
    }),
  );
  server.addEndpoint<'removeMerchantMallCartItem'>(
    `DELETE ${MALL}/cart/:id`,
    requireOwnShop((merchantId, { params }) => {
      const cart = mall.cartOf(merchantId);
      const index = cart.findIndex(({ id }) => String(id) === params.id);
      if (index < 0) return refuse('商品已不在购物车中');
      // Changes the stored array in place, so nothing has to be written back to the mall.
      cart.splice(index, 1);
      return ok(null);
    }),
  );

  server.addEndpoint<'createMerchantMallOrder'>(
    `POST ${MALL}/order`,
    requireOwnShop((merchantId, { body }) => {
      const order = mall.placeOrder(merchantId, body);
      // `placeOrder` returns a text only if it refused the order, and that text goes to the app as
      // the reason.
      return typeof order === 'string' ? refuse(order) : okWithMessage('下单成功', { id: order.id });
    }),
  );
  server.addEndpoint<'getMerchantMallOrders'>(
    `GET ${MALL}/orders`,
    requireOwnShop((merchantId, request) => {
      const { status } = request.query;
      // Filters before `paginate`, so that pages count only this merchant's matching orders.
      // Without a status, all of them are listed.
      const own = mall.orders.filter(
        (order) => order.merchantId === merchantId && (!status || order.status === status),
      );
      return ok(paginate(own.map(toTerminalOrder(getOrigin(request))), request.query));
    }),
  );
  // Another merchant's order is treated like one that doesn't exist, so its id reveals nothing.
  const findOwnOrder = (merchantId: string, id?: string) =>
    mall.orders.find((order) => order.merchantId === merchantId && String(order.id) === id);
  server.addEndpoint<'getMerchantMallOrderDetail'>(
    `GET ${MALL}/orders/:id`,
    requireOwnShop((merchantId, request) => {
      const order = findOwnOrder(merchantId, request.params.id);
      return order ? ok(toTerminalOrder(getOrigin(request))(order)) : refuse('订单不存在', null);
    }),
  );
  server.addEndpoint<'confirmMerchantMallOrderReceipt'>(
    `POST ${MALL}/orders/:id/confirm-receipt`,
    requireOwnShop((merchantId, { params }) => {
      const order = findOwnOrder(merchantId, params.id);
      // Also covers an unknown order, whose status is undefined here. A second confirmation is
      // refused, because the first one set "completed".
      if (order?.status !== 'shipped') return refuse('当前订单状态不可确认收货');
      order.status = 'completed';
      return okWithMessage('已确认收货');
    }),
  );

  // A refused payment still gets an `ok` reply: the app must look at the `ret_code` inside, such
  // as 1001 for a repeated order number.
  server.addEndpoint<'createLianlianIpayOrder'>(
    'POST /api/pay/lianlian/ipay-createpay',
    requireSignIn(({ body }) => ok(provider.createPayment(body))),
  );
  server.addEndpoint<'queryLianlianIpayOrder'>(
    'POST /api/pay/lianlian/ipay-orderquery',
    requireSignIn(({ body }) => {
      const order = provider.findOrder(body.txn_seqno);
      return ok(order ? toLianlianOrder(order) : { ret_code: '2001', ret_msg: '订单不存在' });
    }),
  );
  server.addEndpoint<'scheduleLianlianIpayCloseAfterPaid'>(
    'POST /api/pay/lianlian/ipay-close',
    requireSignIn(({ body }) => {
      const order = provider.findOrder(body.txn_seqno);
      // Closing keeps `paidAt`, so an order placed afterwards still gets the right payment time.
      // Unknown numbers are ignored.
      if (order) provider.close(order);
      return ok(null);
    }),
  );

  server.addEvent(AREA, '上架100多件商品', () => mall.addManyProducts());
  server.addEvent(AREA, '发货', () => {
    // Orders are sorted newest first, so this ships the latest paid order of any merchant.
    // Triggering the event again ships the next older one.
    const order = mall.orders.find(({ status }) => status === 'paid');
    if (order) Object.assign(order, { status: 'shipped', shippedAt: new Date() });
  });
  // Only waiting payments are closed, and `pay` ignores them from then on.
  server.addEvent(AREA, '支付渠道：关闭未付的订单', () =>
    provider.orders.filter(({ txn_status }) => txn_status === 'WAIT').forEach((order) => provider.close(order)),
  );
  let createsPaidOrders = false;
  server.addEvent(AREA, '付款后由平台自己写订单', () => (createsPaidOrders = true));
  // Registered once, but the flag is read at each payment, so the event takes effect for later
  // payments. The provider sets `paidAt` before it calls listeners, so the order gets that time.
  // If the app then posts the same order number, `placeOrder` refuses it as a duplicate, unless
  // the mall numbers the orders.
  provider.onPaid((order) => createsPaidOrders && mall.placeOrder(...toOrderDraft(order)));
}

/** Creates the mall order for a payment from the details that the app sent to the provider. */
function toOrderDraft({
  txn_seqno,
  platform_txno,
  extend_info = '{}',
}: ProviderOrder): Parameters<TerminalMall['placeOrder']> {
  const { merchant_id, cart_lines, ...receiver } = JSON.parse(extend_info);
  // `flatMap` drops the empty arrays, so lines without a cart id vanish: one line with id 60001
  // and one without give [60001].
  const ids = cart_lines.flatMap(({ cart_item_id }: { cart_item_id?: number }) => cart_item_id ?? []);
  // A tuple that fits the parameters of `placeOrder`. The payment's own numbers come after
  // `...receiver`, so they win over fields of the same name in the app's details. `items` is sent
  // only if no line came from the cart.
  return [
    String(merchant_id),
    {
      ...receiver,
      order_no: txn_seqno,
      lianlian_txn_seqno: txn_seqno,
      lianlian_platform_txno: platform_txno,
      payment_method: 'alipay',
      ...(ids.length > 0
        ? { cart_item_ids: ids }
        : {
            items: cart_lines.map(({ goods_id, qty }: { goods_id: string; qty: number }) => ({
              goods_id,
              quantity: qty,
            })),
          }),
    },
  ];
}

/**
 * Sends every second order with other field names, such as `orderNumber` instead of `order_no`: the app must read both
 * names.
 */
const toTerminalOrder =
  (origin: string) =>
  (order: MallOrder): TerminalOrder => {
    const { id, orderNo, paymentSerial = orderNo, status, method, lines, receiver, providerNo } = order;
    const { createdAt, paidAt, shippedAt } = order;
    const items = lines.map(({ product, price, quantity }, index) => {
      const { name, image_url } = toGoodsDetail(product, origin);
      return { id: index + 1, name, image_url, price, quantity };
    });
    // The total is text with two decimals, such as "394.90". Unpaid orders have a `payment_time`
    // of null, and the shipping fields are absent until the order is shipped. The tracking number
    // follows from the id, so it stays the same in each reply: id 60002 gives QS885201233366.
    const fields = {
      order_no: orderNo,
      total_amount: getOrderTotal(lines).toFixed(2),
      payment_method: method,
      ...receiver,
      created_at: formatDateTime(createdAt),
      payment_time: paidAt ? formatDateTime(paidAt) : null,
      lianlian_txn_seqno: method === 'alipay' ? paymentSerial : null,
      lianlian_platform_txno: providerNo,
      ...(shippedAt && {
        shipment_time: formatDateTime(shippedAt),
        logistics_company: '黔速快递',
        tracking_no: `QS8852${String(1_173_364 + id).padStart(8, '0')}`,
      }),
    };
    // The id decides, so an order keeps its form in the list and in the details. Cart rows use up
    // ids too, so two orders in a row can have the same form.
    if (id % 2 === 0) return { id, status, items, ...fields };
    // These four get entirely different names below, so they are kept out of the automatic
    // renaming.
    const { order_no, receiver_name, receiver_phone, receiver_address, ...others } = fields;
    // Turns `total_amount` into `totalAmount` and `lianlian_txn_seqno` into `lianlianTxnSeqno`.
    const camel = Object.entries(others).map(([name, value]) => [
      name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase()),
      value,
    ]);
    return {
      id,
      status,
      items,
      ...Object.fromEntries(camel),
      orderNumber: order_no,
      contactName: receiver_name,
      contactPhone: receiver_phone,
      contactAddress: receiver_address,
    };
  };
