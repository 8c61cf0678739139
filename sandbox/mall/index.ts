import type { TerminalOrder } from '../../src/api/mall/merchantMall';
import { localTime } from '../core/localTime';
import { signedIn, type Call, type Platform } from '../core/Platform';
import { done, notFound, ok, page, refuse } from '../core/replies';
import { shopOwnedBy } from '../shops/shopList';
import { answerOf, PaymentProvider, type ProviderOrder } from './PaymentProvider';
import { cartRowOf, detailOf, originOf, TerminalMall, totalOf, type MallOrder } from './TerminalMall';

export { demonstration } from './demonstration';

const MALL = '/product/merchant-mall';
const AREA = '物料商城';

/** Where merchants buy what stands on their counter: goods, one cart for each shop, orders, and the payment provider. */
export function endpoints(platform: Platform): void {
  const mall = platform.of(TerminalMall);
  const provider = platform.of(PaymentProvider);

  platform.on<'getMerchantMallGoodsDetail'>(`GET ${MALL}/goods/:id`, (call) => {
    const article = mall.article(call.params.id);
    return article ? ok(detailOf(article, originOf(call))) : notFound('商品不存在');
  });

  /** For the merchant whose id the request names. */
  const asMerchant = <Result>(work: (merchantId: string, call: Call) => Result) =>
    signedIn((call) => {
      const named = String(call.query.merchant_id ?? call.body?.merchant_id);
      const shop = shopOwnedBy(call.person.profile.uuid);
      return shop && String(shop.id) === named ? work(named, call) : refuse('商家信息不符');
    });

  platform.on<'getMerchantMallCart'>(
    `GET ${MALL}/cart`,
    asMerchant((merchantId, call) => ok(mall.cartOf(merchantId).map(cartRowOf(originOf(call))))),
  );
  platform.on<'addMerchantMallCart'>(
    `POST ${MALL}/cart`,
    asMerchant((merchantId, { body: { goods_id, quantity, sku_id, spec_label } }) => {
      const refusal = mall.put(merchantId, { goodsId: goods_id, quantity, skuId: sku_id, specLabel: spec_label });
      return refusal ? refuse(refusal) : ok(null);
    }),
  );
  platform.on<'updateMerchantMallCartItem'>(
    `PUT ${MALL}/cart/:id`,
    asMerchant((merchantId, { params, body }) => {
      const row = mall.cartOf(merchantId).find(({ id }) => String(id) === params.id);
      if (!row) return refuse('商品已不在购物车中');
      row.quantity = body.quantity;
      return ok(null);
    }),
  );
  platform.on<'removeMerchantMallCartItem'>(
    `DELETE ${MALL}/cart/:id`,
    asMerchant((merchantId, { params }) => {
      const cart = mall.cartOf(merchantId);
      const index = cart.findIndex(({ id }) => String(id) === params.id);
      if (index < 0) return refuse('商品已不在购物车中');
      cart.splice(index, 1);
      return ok(null);
    }),
  );

  platform.on<'createMerchantMallOrder'>(
    `POST ${MALL}/order`,
    asMerchant((merchantId, { body }) => {
      const order = mall.order(merchantId, body);
      return typeof order === 'string' ? refuse(order) : done('下单成功', { id: order.id });
    }),
  );
  platform.on<'getMerchantMallOrders'>(
    `GET ${MALL}/orders`,
    asMerchant((merchantId, call) => {
      const { status } = call.query;
      const own = mall.orders.filter(
        (order) => order.merchantId === merchantId && (!status || order.status === status),
      );
      return ok(page(own.map(shownAt(originOf(call))), call.query));
    }),
  );
  const own = (merchantId: string, id?: string) =>
    mall.orders.find((order) => order.merchantId === merchantId && String(order.id) === id);
  platform.on<'getMerchantMallOrderDetail'>(
    `GET ${MALL}/orders/:id`,
    asMerchant((merchantId, call) => {
      const order = own(merchantId, call.params.id);
      return order ? ok(shownAt(originOf(call))(order)) : refuse('订单不存在', null);
    }),
  );
  platform.on<'confirmMerchantMallOrderReceipt'>(
    `POST ${MALL}/orders/:id/confirm-receipt`,
    asMerchant((merchantId, { params }) => {
      const order = own(merchantId, params.id);
      if (order?.status !== 'shipped') return refuse('当前订单状态不可确认收货');
      order.status = 'completed';
      return done('已确认收货');
    }),
  );

  platform.on<'createLianlianIpayOrder'>(
    'POST /api/pay/lianlian/ipay-createpay',
    signedIn(({ body }) => ok(provider.open(body))),
  );
  platform.on<'queryLianlianIpayOrder'>(
    'POST /api/pay/lianlian/ipay-orderquery',
    signedIn(({ body }) => {
      const order = provider.numbered(body.txn_seqno);
      return ok(order ? answerOf(order) : { ret_code: '2001', ret_msg: '订单不存在' });
    }),
  );
  platform.on<'scheduleLianlianIpayCloseAfterPaid'>(
    'POST /api/pay/lianlian/ipay-close',
    signedIn(({ body }) => {
      const order = provider.numbered(body.txn_seqno);
      if (order) provider.close(order);
      return ok(null);
    }),
  );

  platform.event(AREA, '上架100多件商品', () => mall.stockUp());
  platform.event(AREA, '发货', () => {
    const order = mall.orders.find(({ status }) => status === 'paid');
    if (order) Object.assign(order, { status: 'shipped', shippedAt: new Date() });
  });
  platform.event(AREA, '支付渠道：关闭未付的订单', () =>
    provider.orders.filter(({ txn_status }) => txn_status === 'WAIT').forEach((order) => provider.close(order)),
  );
  let writesOrders = false;
  platform.event(AREA, '付款后由平台自己写订单', () => (writesOrders = true));
  provider.onPaid((order) => writesOrders && mall.order(...draftOf(order)));
}

/** From what the phone has told the provider. */
function draftOf({ txn_seqno, platform_txno, extend_info = '{}' }: ProviderOrder): Parameters<TerminalMall['order']> {
  const { merchant_id, cart_lines, ...receiver } = JSON.parse(extend_info);
  const ids = cart_lines.flatMap(({ cart_item_id }: { cart_item_id?: number }) => cart_item_id ?? []);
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

/** The mall names its fields in one way or the other. */
const shownAt =
  (origin: string) =>
  (order: MallOrder): TerminalOrder => {
    const { id, orderNo, serial = orderNo, status, method, lines, receiver, providerNo } = order;
    const { createdAt, paidAt, shippedAt } = order;
    const items = lines.map(({ article, price, quantity }, index) => {
      const { name, image_url } = detailOf(article, origin);
      return { id: index + 1, name, image_url, price, quantity };
    });
    const fields = {
      order_no: orderNo,
      total_amount: totalOf(lines).toFixed(2),
      payment_method: method,
      ...receiver,
      created_at: localTime(createdAt),
      payment_time: paidAt ? localTime(paidAt) : null,
      lianlian_txn_seqno: method === 'alipay' ? serial : null,
      lianlian_platform_txno: providerNo,
      ...(shippedAt && {
        shipment_time: localTime(shippedAt),
        logistics_company: '黔速快递',
        tracking_no: `QS8852${String(1_173_364 + id).padStart(8, '0')}`,
      }),
    };
    if (id % 2 === 0) return { id, status, items, ...fields };
    const { order_no, receiver_name, receiver_phone, receiver_address, ...others } = fields;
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
