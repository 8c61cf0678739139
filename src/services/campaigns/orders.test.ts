/*
 * Turns rows as the server sends them into orders, and checks what the app derives from them: the
 * fields, the effective payment status, the actions on offer and the labels. Most group buy tests
 * pass a small row through `groupBuyOrderFromApi` and ask the helpers about the result, so they
 * cover the reading and the rules together.
 */
import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import { cutOneOrderFromApi } from './cutOneOrder';
import {
  canStarterPayGroupBuy,
  groupBuyEffectivePaymentStatus,
  groupBuyHasReceiver,
  groupBuyOrderFromApi,
  groupBuyPromoterCanCancelOrExit,
  groupBuyPromoterCancelActionLabel,
  isGroupBuyClosed,
  joinedGroupBuyFromApi,
} from './groupBuyOrder';
import { formatCampaignPrice, getGroupBuyStatusLabel } from './groupBuyTexts';
import { parseTalentProductCoverImages } from './readOrderFields';

// Only a text that starts with "[" is parsed as JSON. A list loses its blank entries and those
// that aren't text, and an empty list gives no pictures. "[broken" can't be parsed, so it is kept
// as a single address, and so is the object, which is never parsed.
test.each([
  [null, []],
  ['  ', []],
  ['https://a/1.png', ['https://a/1.png']],
  ['["https://a/1.png", 5, null, " ", " https://a/2.png "]', ['https://a/1.png', 'https://a/2.png']],
  ['[]', []],
  ['[broken', ['[broken']],
  ['{"a":1}', ['{"a":1}']],
])('finds the pictures in the cover field of a product: %j', (cover, pictures) => {
  expect(parseTalentProductCoverImages(cover)).toEqual(pictures);
});

test('reads a group buy whether its fields are in snake_case or in camelCase', () => {
  // The empty `image` counts as given, so the cover picture isn't used in its place. A null does
  // not: `trackingNo` gives way to `tracking_no`, whose number becomes text. The product id 0 is
  // dropped because ids start at 1, and the participants are raised from 0 to 1.
  const row = {
    order_id: '41',
    share_uuid: 'abcdefgh',
    image: '',
    cover_image: 'https://a/hidden.png',
    current_price: '9.90',
    group_count: null,
    participants: 0,
    created_at: '2026-12-21T19:30:12Z',
    endTime: '2026-12-21',
    productId: 0,
    deliveryStatus: 'Shipped',
    trackingNo: null,
    tracking_no: 880 as unknown as string,
  };
  expect(groupBuyOrderFromApi(row)).toMatchObject({
    id: 41,
    shareUuid: 'abcdefgh',
    image: '',
    images: undefined,
    currentPrice: 9.9,
    groupCount: 0,
    participants: 1,
    createdAt: Date.UTC(2026, 11, 21, 19, 30, 12),
    endTime: undefined,
    productId: undefined,
    deliveryStatus: undefined,
    trackingNo: '880',
  });
});

/**
 * `can` holds one of three exclusive states: "share" means that the order is neither payable nor
 * closed. Without `action`, the starter can't cancel or leave.
 */
type Case = [TalentOrderRow, { payment?: string; can: 'pay' | 'share' | 'nothing'; action?: string }];
// The payment status can overrule the order status: a pending order that is paid can be shared,
// and an ongoing one whose payment was cancelled is closed. An ongoing order without a payment
// status counts as paid. The empty `paymentStatus` counts as given, so "expired" in
// `payment_status` is ignored. With 3 participants, the starter leaves the group instead of
// cancelling it.
test.each<Case>([
  [{ status: 'WAIT-PAY' }, { payment: 'pending', can: 'pay', action: '取消拼团' }],
  [
    { status: 'pending_payment', paymentStatus: 'UNPAID' },
    { payment: 'pending', can: 'pay', action: '取消拼团' },
  ],
  [
    { status: 'pending_payment', paymentStatus: 'paid' },
    { payment: 'paid', can: 'share' },
  ],
  [
    { status: 'pending_payment', paymentStatus: 'expired' },
    { payment: 'expired', can: 'nothing' },
  ],
  [{}, { payment: 'paid', can: 'share', action: '取消拼团' }],
  [
    { status: 'ongoing', participants: 3 },
    { payment: 'paid', can: 'share', action: '退出拼团' },
  ],
  [
    { status: 'ongoing', paymentStatus: 'cancelled' },
    { payment: 'cancelled', can: 'nothing' },
  ],
  [
    { status: 'ongoing', paymentStatus: 'refunding', participants: 3 },
    { payment: 'refunding', can: 'nothing' },
  ],
  [
    { status: 'ongoing', paymentStatus: '', payment_status: 'expired' },
    { payment: 'paid', can: 'share', action: '取消拼团' },
  ],
  [{ status: 'success' }, { payment: undefined, can: 'share' }],
  [
    { status: 'failed', paymentStatus: 'paid' },
    { payment: 'paid', can: 'nothing' },
  ],
])('offers only the actions that the status of a group buy allows: %j', (row, { payment, can, action }) => {
  const order = groupBuyOrderFromApi(row);
  expect(groupBuyEffectivePaymentStatus(order)).toBe(payment);
  expect([canStarterPayGroupBuy(order), isGroupBuyClosed(order)]).toEqual([can === 'pay', can === 'nothing']);
  expect(groupBuyPromoterCanCancelOrExit(order) ? groupBuyPromoterCancelActionLabel(order) : undefined).toBe(action);
});

// The payment changes the label of a pending or ongoing order, but a failed group stays "未成团" even
// if it was paid.
test.each([
  ['pending_payment', 'pending', '待支付'],
  ['pending_payment', 'paid', '进行中'],
  ['pending_payment', 'expired', '已取消'],
  ['ongoing', 'cancelled', '已取消'],
  ['ongoing', 'refunded', '已取消'],
  ['failed', 'paid', '未成团'],
])('shows one label for the status of a group buy and its payment: %s, %s', (status, paymentStatus, word) => {
  expect(getGroupBuyStatusLabel(groupBuyOrderFromApi({ status, paymentStatus }))).toBe(word);
});

// The starter's own view of the same row says "已取消", as the table above shows. If the order was
// still waiting for payment, members see it as cancelled, too.
test('a group buy stays active for its members after its starter has left', () => {
  const left = { status: 'ongoing', paymentStatus: 'cancelled' };
  expect(getGroupBuyStatusLabel(joinedGroupBuyFromApi(left))).toBe('进行中');
  expect(getGroupBuyStatusLabel(joinedGroupBuyFromApi({ ...left, status: 'pending_payment' }))).toBe('已取消');
});

test('a delivery address without a phone number counts as missing', () => {
  const receiver = { receiverName: '林', receiverPhone: ' ', receiverAddress: '云栖路 8 号' };
  expect(groupBuyHasReceiver(groupBuyOrderFromApi(receiver))).toBe(false);
  expect(groupBuyHasReceiver(groupBuyOrderFromApi({ ...receiver, receiverPhone: '138' }))).toBe(true);
});

// A target of 0 or null also hides the 3 heads already collected. With a target of 20, a missing
// sum is shown as 0.
test.each([
  [{ targetHelpHeads: 0, helpHeadSum: 3 }, undefined, undefined],
  [{ targetHelpHeads: null, helpHeadSum: 3 }, undefined, undefined],
  [{ targetHelpHeads: '20' }, 20, 0],
])(
  'shows the number of helpers only for a bargain that needs a certain number: %j',
  (row, targetHelpHeads, helpHeadSum) => {
    expect(cutOneOrderFromApi(row)).toMatchObject({ targetHelpHeads, helpHeadSum });
  },
);

// The first price comes from a subtraction of floating-point numbers, so it can carry a tiny error
// that must not be displayed.
test.each([
  [99 - 3.27 - 32.93, '62.8'],
  ['10.00', '10'],
  [null, '—'],
])('shows a price without unnecessary decimals: %j', (price, text) => expect(formatCampaignPrice(price)).toBe(text));
