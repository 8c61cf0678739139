/*
 * Turns the channel and status of factory orders into labels and colors, works out how an order's
 * amount is divided, and supplies carriers and sample orders. The lookups give a neutral entry for
 * a key they don't know. How an amount is divided depends on the channel alone. The sample orders
 * come without this breakdown, so a caller has to pass them through `addAmountBreakdown` to get
 * it.
 */
import type { Tone } from '../../../components/controls/Badge';
import type { IconName } from '../../../components/icons/iconShapes';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import { toCents } from '../../../services/formats/money';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { getPlaceholderImageUrl } from '../../../services/shops/placeholderImages';

interface Channel {
  label: string;
  tone: Tone;
  icon: IconName;
}

/**
 * The keys are values of an order's `channel`. `addAmountBreakdown` compares with the same
 * strings, so a renamed key has to change there too.
 */
const CHANNELS: Record<string, Channel> = {
  union: { label: '联盟订单', tone: 'info', icon: 'xdianpu' },
  mall: { label: 'Selvane订单', tone: 'accent', icon: 'xa-3shouyeB' },
};

/**
 * `Object.hasOwn` ignores inherited names. A plain lookup of `constructor`, for example, would
 * find a function instead of falling back to the neutral entry.
 */
export const getChannelInfo = (channel: string): Channel =>
  Object.hasOwn(CHANNELS, channel) ? CHANNELS[channel]! : { label: '订单', tone: 'neutral', icon: 'xgouwu' };

interface Status {
  label: string;
  tone: Tone;
}

export const STATUSES: Record<string, Status> = {
  pending_payment: { label: '待付款', tone: 'warning' },
  pending_shipment: { label: '待发货', tone: 'info' },
  pending_receipt: { label: '待收货', tone: 'cyan' },
  completed: { label: '已完成', tone: 'success' },
  after_sale: { label: '售后/退款', tone: 'danger' },
  cancelled: { label: '已取消', tone: 'neutral' },
};

/**
 * Makes the same own-key check as `getChannelInfo`, so the `!` is only reached for a status that
 * is in the table.
 */
export const getStatusInfo = (status: string): Status =>
  Object.hasOwn(STATUSES, status) ? STATUSES[status]! : { label: '未知', tone: 'neutral' };

/**
 * Returns the order with a breakdown of its amount. For union orders, 10% is a rebate, and the merchant gets 70% of
 * this rebate.
 */
export function addAmountBreakdown(order: FactoryOrder): FactoryOrder {
  // `rebateRate` is in percent, while the other fields are sums of money. For 176, they are 17.6,
  // 12.32 and 5.28: 7% of the total is 70% of the rebate, and 3% is the rest. Nothing is rounded
  // here, so the sums have to be formatted for display.
  const { channel, totalAmount } = order;
  if (channel === 'union') {
    return {
      ...order,
      rebateRate: 10,
      totalRebate: totalAmount * 0.1,
      merchantCommission: totalAmount * 0.07,
      factoryCommission: totalAmount * 0.03,
    };
  }
  // The new fields are spread last and replace those the order already had. A price of 125 gives
  // 12500 × 3 / 1000 = 37.5, so 37 points, plus 87.5 in money. An order of another channel is
  // returned as the same object, not as a copy.
  return channel === 'mall' ? { ...order, ...splitIntoPointsAndCash(totalAmount) } : order;
}

/**
 * Splits the price of a mall order into 30% points and 70% money. Only whole points are used, so both parts together
 * may be slightly less than the price.
 */
export const splitIntoPointsAndCash = (totalAmount: number) => ({
  pointsUsed: Math.floor((toCents(totalAmount) * 3) / 1000),
  cashAmount: totalAmount * 0.7,
});

/** Carriers. Tracking numbers begin with the `code` of the carrier. */
export const LOGISTICS_COMPANIES = [
  { id: 'sf', name: '顺丰速运', code: 'SF' },
  { id: 'yto', name: '圆通速递', code: 'YTO' },
  { id: 'zto', name: '中通快递', code: 'ZTO' },
  { id: 'yunda', name: '韵达快递', code: 'YUNDA' },
  { id: 'ems', name: 'EMS', code: 'EMS' },
  { id: 'jd', name: '京东物流', code: 'JD' },
  { id: 'other', name: '其他', code: 'OTHER' },
] as const;

/**
 * Short form of a sample order. The listed fields are required, other order fields are optional,
 * and the two tuples stand in for the product and the customer's details.
 */
type Sample = Pick<FactoryOrder, 'id' | 'orderNumber' | 'channel' | 'status' | 'createTime'> &
  Partial<FactoryOrder> & {
    /**
     * The price is for one piece; `sample` multiplies it by the quantity.
     */
    goods: [picture: number, name: string, price: number, quantity: number];
    /**
     * Name, phone and street, in this order. The street leaves out province and city, which
     * `sample` puts in front.
     */
    buyer: [string, string, string];
  };

/**
 * Expands the short form into an order with a single product. The first entry, 44 × 4, gets a
 * total of 176. The remaining fields are spread last, so an entry could also set a derived field
 * such as `totalAmount` itself.
 */
const sample = ({
  goods: [picture, name, price, quantity],
  buyer: [customerName, phone, street],
  ...order
}: Sample) => ({
  products: [{ id: '1', name, image: getPlaceholderImageUrl(picture), price, quantity }],
  totalAmount: price * quantity,
  customerName,
  customerPhone: phone,
  address: addNonBreakingSpaces(`贵州省贵阳市${street}`),
  ...order,
});

/**
 * Built while the module loads, so `sample` must be defined above. The optional fields fit the
 * status: the unpaid order has no `payTime`, and only the shipped ones have a `shipTime` and a
 * carrier.
 */
export const SAMPLE_ORDERS: FactoryOrder[] = [
  sample({
    id: '1',
    orderNumber: 'LM202612230018',
    channel: 'union',
    status: 'pending_shipment',
    merchantName: '优选商家A',
    goods: [50, '贵州手工辣椒酱 220g', 44, 4],
    buyer: ['李**', '138****5678', '观山湖区林泉街道花果街36号'],
    createTime: '2026-12-23 10:30:00',
    payTime: '2026-12-23 10:32:00',
  }),
  sample({
    id: '2',
    orderNumber: 'SV202612230011',
    channel: 'mall',
    status: 'pending_shipment',
    goods: [54, '遵义羊肉粉 家庭装', 68, 2],
    buyer: ['王**', '136****9012', '花溪区学士路16号'],
    createTime: '2026-12-23 09:12:00',
    payTime: '2026-12-23 09:13:00',
  }),
  sample({
    id: '3',
    orderNumber: 'LM202612200005',
    channel: 'union',
    status: 'completed',
    merchantName: '品质商家B',
    goods: [51, '都匀毛尖明前茶 500g', 299, 1],
    buyer: ['张**', '137****3456', '南明区青云路8号'],
    createTime: '2026-12-20 14:20:00',
    payTime: '2026-12-20 14:22:00',
    shipTime: '2026-12-20 17:40:00',
    completeTime: '2026-12-22 11:05:00',
    logisticsCompany: '顺丰速运',
    logisticsNumber: 'SF2026122005',
  }),
  sample({
    id: '4',
    orderNumber: 'SV202612210007',
    channel: 'mall',
    status: 'pending_receipt',
    goods: [52, '刺梨原汁 礼盒装 12瓶', 125, 1],
    buyer: ['周**', '139****2201', '云岩区中山街道望山路18号'],
    createTime: '2026-12-21 15:08:00',
    payTime: '2026-12-21 15:09:00',
    shipTime: '2026-12-21 18:30:00',
    logisticsCompany: 'EMS',
    logisticsNumber: 'EMS2026122107',
  }),
  sample({
    id: '5',
    orderNumber: 'LM202612220009',
    channel: 'union',
    status: 'pending_payment',
    merchantName: '严选商家C',
    goods: [55, '苗家蜡染抱枕套', 58, 3],
    buyer: ['陈**', '135****7788', '白云区同心西路2号'],
    createTime: '2026-12-22 20:46:00',
  }),
];
