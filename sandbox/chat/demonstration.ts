/*
 * Sets up the starting chats of person-lin: friends and accounts first, then private talks, a
 * group and notices. Messages go through chat.write with a time counted back from one `now` in
 * seconds. The order of the steps matters, because the read marks cover just the messages that
 * exist when they are set. The notices come last, from a helper that packs a card and its payload
 * into one message.
 */
import { ELEM } from '../../src/platform/chatSdk.types';
import type { People } from '../core/people';
import { pick } from '../core/share';
import { portraitOf } from '../pictures/urls';
import { cityNamed } from '../places/divisions';
import { shopsOf } from '../shops/shopList';
import { custom, text, type Chat } from './Chat';

const LIN = 'person-lin';
const MINUTE = 60;
const DAY = 24 * 60 * MINUTE;

/** 林晓雨's friends. They can sign in too, and talk to her from another browser. */
const FRIENDS = [
  { uuid: 'person-xu', phone: '13811110001', nickname: '许佳宁' },
  { uuid: 'person-he', phone: '13811110002', nickname: '何一鸣' },
  { uuid: 'person-tang', phone: '13811110003', nickname: '唐果' },
];

/**
 * The keys are account IDs and also the type of the `account` parameter in notify, so a notice
 * from an account that is not listed here does not compile.
 */
const SYSTEM_ACCOUNTS = {
  vaxo_services: '服务通知',
  vaxo_orders: '订单助手',
  vaxo_buz: '商家助手',
  vaxo_dr: '达人之家',
};
const STAFF = { 'service-1001': '客服小满', 'service-1002': '客服立夏' };

/**
 * Must equal the shop's row.name exactly; a name without a match leaves out that chat without an
 * error.
 */
const SHOPS_SHE_WROTE_TO = new Set(['花溪牛肉粉（云栖店）', '慢时光咖啡']);

/**
 * The long talk has 240 messages and there are 20 lines here, so lines come up repeatedly, 12
 * times on average.
 */
const SMALL_TALK = [
  '今天下班早，要不要去花溪吃粉？',
  '好呀，老地方见',
  '我带了新买的茶，给你留了一半',
  '你上次说的那家店叫什么来着？',
  '肠旺面老字号，青云路那家',
  '周末天气不错，可以去爬山',
  '我看了下，下午有小雨',
  '那就改成看电影吧',
  '票我来买',
  '👍',
  '刚用消费券，省了二十多',
  '这么多！我也去看看',
  '到楼下了，你慢慢来',
  '路上有点堵，十分钟到',
  '帮我点一杯少糖的',
  '收到',
  '照片发我一下',
  '回家就发',
  '今天那家烘焙店的吐司真不错',
  '下次多买一个给我',
];

/** The conversations that are there from the start. */
export function addDemonstrationChats(chat: Chat, people: People): void {
  const now = Math.floor(Date.now() / 1000);
  // `secondsAgo` counts backwards: the larger the number, the older the message.
  const say = (from: string, to: string, content: string, secondsAgo: number) =>
    chat.write(from, { userID: to }, text(content), now - secondsAgo);

  // The user is added before the friendship that refers to it.
  for (const friend of FRIENDS) {
    people.add({ profile: { ...friend, avatar: portraitOf(friend.nickname) } });
    chat.contacts.befriend(LIN, friend.uuid);
  }
  for (const [id, nickName] of Object.entries({ ...SYSTEM_ACCOUNTS, ...STAFF }))
    chat.contacts.addAccount(id, { nickName });

  // The long one: two months of it.
  for (let index = 240; index > 0; index -= 1) {
    // The speaker is picked apart from the line, so one person can speak several times in a row.
    const isLin = pick([true, false], 'speaker', index);
    // Messages lie six hours apart. Index 240 gives 1440 hours, or 60 days ago, and index 1 gives
    // six hours ago. Counting down writes the oldest first and leaves the picture below as a later
    // message.
    say(isLin ? LIN : 'person-xu', isLin ? 'person-xu' : LIN, pick(SMALL_TALK, 'line', index), index * 6 * 60 * MINUTE);
  }
  const picture = { type: 'image', url: '/pictures/noodles/7.svg' };
  chat.write('person-xu', { userID: LIN }, custom(picture), now - 42 * MINUTE);
  say('person-xu', LIN, '就是这碗！辣椒另放', 41 * MINUTE);

  say('person-he', LIN, '你好，我是何一鸣，周末一起爬山的', 9 * DAY);
  say(LIN, 'person-he', '你好你好，路线我发群里了', 9 * DAY - 3 * MINUTE);

  // The `!` takes for granted that the city is found, and the one below that the shop has an
  // owner.
  for (const shop of shopsOf(cityNamed('贵阳')!).filter(({ row }) => SHOPS_SHE_WROTE_TO.has(row.name))) {
    const owner = shop.detail.owner_uuid!;
    chat.contacts.addAccount(owner, { nickName: `${shop.row.name}店主`, faceUrl: shop.row.image });
    chat.contacts.befriend(LIN, owner);
    say(LIN, owner, '老板，今晚几点打烊？', 3 * DAY);
    say(owner, LIN, '晚上十点，欢迎来坐', 3 * DAY - 5 * MINUTE);
  }

  chat.contacts.befriend(LIN, 'service-1001');
  say(LIN, 'service-1001', '消费券为什么没有到账？', 12 * DAY);
  say('service-1001', LIN, '您好，券已经补发，请在“我的消费券”里查看', 12 * DAY - 4 * MINUTE);

  // The members come from FRIENDS, so a friend added there joins this group too. Now it has four
  // members: LIN and three friends.
  chat.contacts.groups.set('hiking', {
    groupID: 'hiking',
    groupName: '周末爬山小分队',
    faceUrl: portraitOf('周末爬山小分队'),
    members: [LIN, ...FRIENDS.map(({ uuid }) => uuid)],
  });
  const toGroup = { groupID: 'hiking' };
  chat.write('person-tang', toGroup, text('这周六去黔灵山，谁来？'), now - 5 * 60 * MINUTE);
  chat.write(LIN, toGroup, text('我！早上八点北门集合'), now - 5 * 60 * MINUTE + 90);

  // What she has read; the rest is new to her.
  for (const { conversationID } of chat.conversations(LIN))
    chat.change(LIN, conversationID!, (view, length) => (view.read = length));
  // Written after the loop, so the stored read count does not include it.
  say('person-tang', LIN, '我带了水果，你带点水就行', 18 * MINUTE);
  chat.write('person-he', toGroup, text('算我一个'), now - 12 * MINUTE);

  notify(chat, now);
}

/** The platform speaks through its own accounts: each notice is a card of its own. */
function notify(chat: Chat, now: number): void {
  // The card becomes the text of the message, as JSON, and the payload its customElem. Just that
  // one field is taken from custom(), and elemType is set last, so the message still counts as
  // text.
  const notice = (account: keyof typeof SYSTEM_ACCOUNTS, card: object, payload: object, secondsAgo: number) =>
    chat.write(
      account,
      { userID: LIN },
      { ...text(JSON.stringify(card)), customElem: custom(payload).customElem, elemType: ELEM.TEXT },
      now - secondsAgo,
    );

  notice(
    'vaxo_services',
    { title: '欢迎来到 Lumora', content: '到店扫码付款，每一笔都能获得分红权益。', type: 'system' },
    { type: 'system' },
    60 * DAY,
  );
  // The second notice from this account. Within one account the older notice comes first, here 60
  // days and then 8 days ago.
  notice(
    'vaxo_services',
    { title: '唐果 请求添加你为好友', content: '我是唐果', type: 'friend_request', actionText: '查看申请' },
    { type: 'friend_request' },
    8 * DAY,
  );
  notice(
    'vaxo_orders',
    {
      title: '付款成功',
      content: '感谢光临，分红权益已经生效。',
      type: 'order',
      details: [
        { key: '商家', value: '花溪牛肉粉（云栖店）' },
        { key: '金额', value: '¥38.00' },
      ],
    },
    { type: 'order', order_no: 'LM20260001' },
    26 * 60 * MINUTE,
  );
  notice(
    'vaxo_buz',
    { title: '商家入驻', content: '想让更多人找到你的店？现在就可以申请入驻。', type: 'system' },
    { type: 'system' },
    20 * DAY,
  );
  notice(
    'vaxo_dr',
    { title: '达人招募', content: '探店、拍视频、带朋友拼团，都有奖励。', actionText: '去看看' },
    { type: 'talent' },
    6 * DAY,
  );
}
