/*
 * Fills the chat with friends, requests, groups and talks around one user, person-lin. The wallet
 * and campaign data go in first, because the notices at the end point to a counter order and a
 * bargain. Then come users and accounts, and after them the messages, written through Chat with
 * times mostly counted back from one `now`. The loop that marks messages as read splits the run:
 * what is written before it counts as read, what comes after it is new to her.
 */
import type { UserProfile } from '../../src/api/account/profile';
import { Bargains } from '../campaigns/Bargains';
import { addDemoData as addCampaignDemoData } from '../campaigns/demoData';
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { findCityByName } from '../location/divisions';
import { CounterOrders } from '../payment/CounterOrders';
import { pictureUrl, portraitUrl } from '../pictures/urls';
import { SERVICE_STAFF } from '../service/ServiceDesk';
import { getShops } from '../shops/shopList';
import { addDemoData as addWalletDemoData } from '../wallet/demoData';
import { Chat, customContent, textContent, voiceContent } from './Chat';
import { addDemoNotices } from './demoNotices';
import { createLongConversation } from './longConversation';
import { SYSTEM_ACCOUNTS } from './notices';

const LIN = 'person-lin';
/**
 * Message times are whole seconds, so these lengths are seconds too: a day is 86400.
 */
const MINUTE = 60;
const DAY = 24 * 60 * MINUTE;

/** Friends of the demo user 林晓雨. They can sign in, too, so that two browsers can chat with each other. */
const FRIENDS: (Partial<UserProfile> & { uuid: string; phone: string })[] = [
  {
    uuid: 'person-xu',
    phone: '13811110001',
    nickname: '许佳宁',
    gender: 'female',
    birthday: '1998-09-12',
    bio: '好好吃饭，慢慢走路',
  },
  { uuid: 'person-he', phone: '13811110002', nickname: '何一鸣', gender: 'male', bio: '山在那里' },
  { uuid: 'person-tang', phone: '13811110003', nickname: '唐果', gender: 'female' },
  { uuid: 'person-gu', phone: '13808512290', nickname: '顾南星' },
  { uuid: 'person-li', phone: '13811110005', nickname: '李婉清' },
];

/** Users who have sent a friend request to 林晓雨 or received one from her. */
const STRANGERS: typeof FRIENDS = [
  { uuid: 'person-zhao', phone: '18685001127', nickname: '赵小北' },
  { uuid: 'person-shen', phone: '13985120637', nickname: '沈知夏' },
  { uuid: 'person-wang', phone: '15086037781', nickname: '王一诺' },
];

/**
 * Compared with the whole of row.name, full-width brackets included. A name that matches no shop
 * in 贵阳 raises no error; its chat is simply left out.
 */
const LINS_SHOP_CHATS = new Set(['花溪牛肉粉（云栖店）', '慢时光咖啡']);

/** Adds friends, groups and conversations, most of them for 林晓雨. */
export function addDemoData(server: LocalServer): void {
  server.addDemoDataOnce(addWalletDemoData);
  server.addDemoDataOnce(addCampaignDemoData);
  const { users } = server;
  const chat = server.getState(Chat);
  const counterOrders = server.getState(CounterOrders);
  const now = Math.floor(Date.now() / 1000);
  // The first counter order whose customer is LIN. The `!` checks nothing at run time: without
  // such an order, addDemoNotices fails on reading paid.id, when the chats are already written.
  const paid = counterOrders.listAll().find(({ customer }) => customer.profile.uuid === LIN)!;
  const writeText = (from: string, to: string, content: string, secondsAgo: number) =>
    chat.write(from, { userID: to }, textContent(content), now - secondsAgo);

  // Friends and strangers share one numbering for joinedAt: person-xu at index 0 joined 90 days
  // ago, person-wang at index 7 joined 300 days ago.
  for (const [index, profile] of [...FRIENDS, ...STRANGERS].entries())
    users.add({
      profile: { ...profile, avatar: portraitUrl(profile.nickname!, profile.gender) },
      joinedAt: daysAgo(90 + 30 * index),
    });
  // The strangers get no friendship here. What ties them to LIN is a request with status 0.
  for (const { uuid } of FRIENDS) chat.contacts.befriend(LIN, uuid);
  addFriendRequests(chat);
  for (const [id, nickName] of Object.entries({ ...SYSTEM_ACCOUNTS, ...SERVICE_STAFF }))
    chat.contacts.addAccount(id, { nickName });

  for (const { isLin, text, at } of createLongConversation())
    chat.write(isLin ? LIN : 'person-xu', { userID: isLin ? 'person-xu' : LIN }, textContent(text), at);
  // This seed draws a bowl without chillies, because the next message says that the chillies come separately.
  const picture = { type: 'image', url: pictureUrl('noodles', 4898) };
  chat.write('person-xu', { userID: LIN }, customContent(picture), now - 42 * MINUTE);
  writeText('person-xu', LIN, '就是这碗！辣椒另放', 41 * MINUTE);

  // A smaller number of seconds ago is a later time, so subtracting 3 * MINUTE below puts the
  // answer three minutes after this message.
  writeText('person-he', LIN, '你好，我是何一鸣，周末一起爬山的', 9 * DAY);
  writeText(LIN, 'person-he', '你好你好，路线我发群里了', 9 * DAY - 3 * MINUTE);
  // The argument is the time of the last message; the first is written 3000 seconds, or 50
  // minutes, before it.
  writeEveryMessageType(chat, now - 5 * 60 * MINUTE);

  for (const shop of getShops(findCityByName('贵阳')!).filter(({ row }) => LINS_SHOP_CHATS.has(row.name))) {
    const owner = shop.detail.owner_uuid!;
    chat.contacts.addAccount(owner, { nickName: `${shop.row.name}店主`, faceUrl: shop.row.image });
    chat.contacts.befriend(LIN, owner);
    writeText(LIN, owner, '老板，今晚几点打烊？', 3 * DAY);
    writeText(owner, LIN, '晚上十点，欢迎来坐', 3 * DAY - 5 * MINUTE);
  }

  chat.contacts.befriend(LIN, 'service-1001');
  writeText(LIN, 'service-1001', '消费券为什么没有到账？', 12 * DAY);
  writeText('service-1001', LIN, '您好，券已经补发，请在“我的消费券”里查看', 12 * DAY - 4 * MINUTE);

  // The members decide for whom getJoinedGroupList in operations.ts returns this group, and their
  // number becomes its memberCount, here 4.
  chat.contacts.groups.set('hiking', {
    groupID: 'hiking',
    groupName: '周末爬山小分队',
    faceUrl: portraitUrl('周末爬山小分队'),
    members: [LIN, 'person-xu', 'person-he', 'person-tang'],
  });
  chat.contacts.groups.set('noodles', {
    groupID: 'noodles',
    groupName: '贵阳嗦粉地图',
    faceUrl: pictureUrl('noodles', 3),
    members: [LIN, 'person-xu', 'person-gu', 'person-li'],
  });
  chat.write('person-gu', { groupID: 'noodles' }, textContent('新发现一家素粉，辣椒是自己舂的'), now - 4 * DAY);
  chat.write('person-li', { groupID: 'noodles' }, voiceContent(4), now - 4 * DAY + 300);
  const toGroup = { groupID: 'hiking' };
  chat.write('person-tang', toGroup, textContent('这周六去黔灵山，谁来？'), now - 5 * 60 * MINUTE);
  chat.write(LIN, toGroup, textContent('我！早上八点北门集合'), now - 5 * 60 * MINUTE + 90);

  // Mark all messages so far as read. The messages added below stay unread.
  for (const { conversationID } of chat.getConversations(LIN))
    chat.updateView(LIN, conversationID!, (view, length) => (view.readCount = length));
  // readCount is a number of messages, not a time. What keeps this message unread is that it is
  // written after the loop, not that it is recent.
  writeText('person-tang', LIN, '我带了水果，你带点水就行', 18 * MINUTE);
  chat.write('person-he', toGroup, textContent('算我一个'), now - 12 * MINUTE);

  const bargain = server.getState(Bargains).all.find(({ starter }) => starter.profile.uuid === LIN)!;
  addDemoNotices(chat, now, paid, bargain);
}

function addFriendRequests({ contacts }: Chat): void {
  // A request left at status 0 is still open. Status 2 is also what refusing or deleting a request
  // sets in operations.ts, and the two requests with status 1 come from people who are befriended
  // above.
  const ask = (from: string, to: string, wording: string, at: Date, status: 0 | 1 | 2 = 0) => {
    contacts.requests.add(from, to, wording, at).status = status;
  };
  ask('person-he', LIN, '上次拼火锅的何一鸣', daysAgo(14, '19:44:37'), 1);
  ask(LIN, 'person-chen', '', daysAgo(8, '08:20:13'), 2);
  ask('person-tang', LIN, '我是唐果', daysAgo(8, '11:46:20'), 1);
  ask(LIN, 'person-wang', '', daysAgo(3, '18:02:55'));
  ask('person-shen', LIN, '你好，想加你为好友', daysAgo(2, '20:31:08'));
  ask('person-zhao', LIN, '我是爬山群的小北，周末拼车带上你', daysAgo(1, '09:15:42'));
}

/** Adds a conversation with every message type that the app can show. */
function writeEveryMessageType(chat: Chat, end: number): void {
  const HE = 'person-he';
  const toLin = { userID: LIN };
  const video = { type: 'video', url: '/videos/hotpot.mp4', duration: 4, snapshotUrl: pictureUrl('hotpot', 'film') };
  // The total is fixed text and has to be kept in step with the products: 99.00 + 58.00 = 157.00.
  const order = {
    shopName: '慢时光咖啡',
    status: '已支付',
    totalPrice: '157.00',
    products: [
      { id: 1, name: '手冲咖啡双杯券', image: pictureUrl('coffee', 2), price: '99.00' },
      { id: 2, name: '当季水果拼盘', image: pictureUrl('fruit', 2), price: '58.00' },
    ],
  };

  // The ID that write returns is needed below, where the answer quotes this message.
  const plan = chat.write(LIN, { userID: HE }, textContent('周六爬完山去哪儿吃？'), end - 3000);
  const quoted = {
    messageID: plan,
    messageAbstract: '周六爬完山去哪儿吃？',
    messageSender: LIN,
    messageType: 1,
    version: 1,
  };
  // The quote travels beside the text, as JSON inside cloudCustomData. Its messageAbstract repeats
  // the quoted text by hand, so change both together.
  chat.write(
    HE,
    toLin,
    { ...textContent('火锅！'), cloudCustomData: JSON.stringify({ messageReply: quoted }) },
    end - 2900,
  );
  chat.write(HE, toLin, customContent(video), end - 2880);
  // The three words get the same time, so their times alone do not tell their order.
  for (const word of ['毛肚', '黄喉', '豆米']) chat.write(HE, toLin, textContent(word), end - 2700);
  // Revoking needs the ID of an existing message, so the picture is written first. No user is
  // passed to revoke here, unlike in operations.ts.
  const wrong = chat.write(HE, toLin, customContent({ type: 'image', url: pictureUrl('cake', 5) }), end - 2600);
  chat.revoke(wrong);
  chat.write(LIN, { userID: HE }, voiceContent(75), end - 1200);
  chat.write(HE, toLin, customContent({ type: 'order', orderData: { orderId: 70031018, ...order } }), end - 600);
  chat.write(HE, toLin, voiceContent(8), end);
}
