/*
 * Sends hand-made messages along the path of a notice. `parseMessageToNotification` turns a
 * message into a card with title, text, button and link, and `resolveNotificationTarget` picks the
 * screen from that card and the account name. The parsing of links and the date labels are tested
 * on their own at the end.
 */
import type { IMessage } from '../chat/IMessage';
import { formatDateLabel } from '../formats/formatDateLabel';
import { parseActionLink } from './actionLink';
import { parseMessageToNotification } from './parseMessageToNotification';
import { resolveNotificationTarget } from './resolveNotificationTarget';

/**
 * A string goes in as it is, so that plain text can be tested too; anything else becomes JSON.
 * `rest` comes last and can therefore replace any field, such as the type for an order.
 */
const message = (content: unknown, about: object = {}, rest: Partial<IMessage> = {}) =>
  ({
    id: 'notice-1',
    type: 'text',
    content: typeof content === 'string' ? content : JSON.stringify(content),
    timestamp: 1,
    customPayload: about,
    ...rest,
  }) as IMessage;

// Empty text is read as `{}`, which leaves only the default title. `null` is valid JSON but gives
// no payload, so the text itself becomes the title. An empty `details` list is still truthy and
// keeps `info` from being used. Words about an application outweigh the type `friend_request`.
test.each([
  ['', { title: '通知', content: '', actionText: '查看详情' }],
  ['付款成功', { title: '付款成功', content: '' }],
  ['停机维护\n今晚两点\n请提前付款', { title: '停机维护', content: '今晚两点\n请提前付款' }],
  ['null', { title: 'null' }],
  [{ body: '没有标题' }, { title: '{"body":"没有标题"}', content: '没有标题' }],
  [
    { title: { not: 'a text' }, notificationTitle: '标题', content: ['x'], details: [{ key: '金额', value: {} }, 7] },
    { title: '标题', content: '', details: [{ key: '金额', value: '' }] },
  ],
  [{ title: '空', details: [], info: [{ key: 'a', value: 1 }] }, { details: [] }],
  [{ title: '对象', details: { key: 'a' } }, { details: [] }],
  [
    { title: '好友验证' },
    { notificationType: 'friend_request', actionText: '查看申请', actionLink: 'contacts://requests' },
  ],
  [
    { title: '好友申请', type: 'order', link: 'friend://x', buttonText: '去看看' },
    { notificationType: 'friend_request', actionText: '去看看', actionLink: 'friend://x' },
  ],
  [
    { title: '商家入驻', type: 'friend_request' },
    { notificationType: 'other', actionLink: undefined },
  ],
])('finds the title, text and button of a notice: %j', (content, card) => {
  // Compares only the fields that a row names, but lists must match in length: `details: []`
  // demands an empty list.
  expect(parseMessageToNotification(message(content))).toMatchObject(card);
});

test("a notice about a new follower opens the follower's videos", () => {
  const follow = (follower_uuid: string) =>
    parseMessageToNotification(message({ title: '新粉丝' }, { type: 'video_follow', follower_uuid }));
  // The id is trimmed before it goes into the link, so ' u-7 ' ends as `u-7`.
  expect(follow(' u-7 ')).toMatchObject({
    actionLink: 'video-author://u-7',
    actionText: '查看TA',
    notificationType: 'system',
  });
  // A blank id counts as none: the notice gets no link and keeps the default button.
  expect(follow(' ')).toMatchObject({ actionLink: undefined, actionText: '查看详情' });
});

test('a notice about an order shows the number of products', () => {
  const orderData = { shopName: '慢时光咖啡', orderId: 7, status: '已支付', totalPrice: '9.9', products: [{}, {}] };
  const { title, content, details } = parseMessageToNotification(message('', {}, { type: 'order', orderData }));
  expect([title, content]).toEqual(['订单助手', '来自 慢时光咖啡 的订单']);
  // The first three values come from `noticeFromOrder`, which turns the number 7 into text. The
  // last one counts the two entries in `products`.
  expect(details.map(({ value }) => value)).toEqual(['7', '已支付', '¥9.9', '2件']);
});

// Each row holds the account, the fields of the text, the custom payload, and the expected route
// with its parameters. An `order_id` of 0 counts as missing, so the order number is used instead.
// The application id '12.7' is cut to 12. The id 9007199254740993 must stay text, because as a
// number it would be rounded to 9007199254740992.
test.each([
  // The type of the event and the ids in the notice decide.
  [
    'vaxo_dr',
    {},
    { type: 'talent_cut_one_paid', order_id: '88', share_uuid: ' s ' },
    'DrCutOneDetail',
    { orderId: 88, shareUuid: 's' },
  ],
  ['vaxo_dr', {}, { type: 'talent_cut_one_paid' }, 'DrMyActivities', undefined],
  [
    'vaxo_services',
    {},
    { type: 'offline_order_refund_consumer', order_id: 0, order_no: 'L1' },
    'Orders',
    { openOfflineOrderNo: 'L1' },
  ],
  [
    'vaxo_services',
    {},
    { type: 'member_diamond_order_shipped', orderUuid: 'm' },
    'MemberOrderDetail',
    { orderUuid: 'm' },
  ],
  ['vaxo_services', {}, { type: 'REALNAME_AUDIT' }, 'RealNameAuth', undefined],
  [
    'vaxo_orders',
    { title: '付款成功', type: 'order' },
    { type: 'offline_coupon_consumer_paid', order_id: 7 },
    'Orders',
    { openOfflineOrderId: '7' },
  ],
  [
    'vaxo_buz',
    {},
    { type: 'offline_coupon_agent_bonus', orderId: 5 },
    'Buz',
    { screen: 'AgentWalletDetails', params: undefined },
  ],
  [
    'vaxo_buz',
    {},
    { type: 'offline_coupon_merchant_income', orderId: 5 },
    'Buz',
    { screen: 'ShopOfflineOrders', params: { initialOrderId: '5' } },
  ],
  [
    'vaxo_buz',
    {},
    { type: 'offline_coupon_merchant_income', orderId: '9007199254740993' },
    'Buz',
    { screen: 'ShopOfflineOrders', params: { initialOrderId: '9007199254740993' } },
  ],
  [
    'vaxo_buz',
    { type: 'news' },
    { type: 'merchant_application_approved', application_id: '12.7' },
    'Buz',
    {
      screen: 'ApplicationRecord',
      params: { initialFilterType: 'merchant', openApplicationDetail: { kind: 'merchant', id: 12 } },
    },
  ],
  // A rejected application opens in its form, where the user can correct it.
  [
    'vaxo_buz',
    { type: 'news' },
    { type: 'merchant_application_rejected', application_id: '12' },
    'Buz',
    { screen: 'MerchantApply', params: { initialView: 'review', openDetailApplicationId: 12 } },
  ],
  // Without a known type, the words in the text decide, unless another user may have written them.
  ['vaxo_services', { title: '订单有更新', link: 'https://example.com' }, {}, 'Orders', undefined],
  [
    'vaxo_services',
    { title: '小王申请添加您为好友', content: '上次一起下订单的' },
    {},
    'Contacts',
    { activeTab: 'requests' },
  ],
  [
    'vaxo_services',
    { title: '小王', content: '商家入驻，订单' },
    { type: 'friend_request' },
    'Contacts',
    { activeTab: 'requests' },
  ],
  // Otherwise the link decides.
  ['vaxo_services', { title: '群聊', link: 'Contacts://GROUPS' }, {}, 'Contacts', { activeTab: 'groups' }],
  ['vaxo_services', { title: '看看', link: 'HTTPS://example.com/a' }, {}, 'InAppWeb', { url: 'HTTPS://example.com/a' }],
  ['vaxo_services', { title: '昵称', link: 'friend:// ' }, {}, undefined, undefined],
  ['vaxo_services', { title: '昵称已更新', link: 'somewhere' }, {}, 'EditProfile', undefined],
  ['vaxo_services', { title: '节日快乐' }, {}, undefined, undefined],
])('opens the screen that belongs to a notice: %s %j %j', (account, words, about, route, params) => {
  // The default title stands before the row's own words, so that they can replace it. Without any
  // title, the raw JSON would become the title.
  const target = resolveNotificationTarget(
    account,
    parseMessageToNotification(message({ title: '通知', ...words }, about)),
  );
  // Rows without a route expect no target at all. `toEqual` treats an undefined `params` like a
  // missing one.
  expect(target && { ...target }).toEqual(route && { route, params });
});

test('reads the type and the id from the link of a notice', () => {
  // Only the scheme is lowercased. The value keeps its case, so the id isn't changed.
  expect(parseActionLink(' Friend://U-1 ')).toEqual({ scheme: 'friend', value: 'U-1' });
  expect(parseActionLink('pages/index')).toEqual({ scheme: 'path', value: 'pages/index' });
  expect(parseActionLink(' ')).toBeUndefined();
});

test('right after midnight, shows 昨天 for a message of the previous day', () => {
  // Months count from 0, so this is Thursday, 24 December, half past midnight.
  jest.useFakeTimers({ now: new Date(2026, 11, 24, 0, 30) });
  const label = (day: number) => formatDateLabel(new Date(2026, 11, day, 9, 5).getTime() / 1000);
  // The message of the 23rd is less than 16 hours old, yet it belongs to yesterday: calendar days
  // count, not elapsed hours. The 25th is still to come and gets its weekday, while the 14th, ten
  // days back, gets its date.
  expect([24, 23, 21, 25, 14].map(label)).toEqual([
    '今天 09:05',
    '昨天 09:05',
    '星期一 09:05',
    '星期五 09:05',
    '12/14 09:05',
  ]);
});
