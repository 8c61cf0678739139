/*
 * Collects notices for person-lin with times relative to `now`, sorts them by time and hands them
 * to sendNotice, which writes them as chat messages. The order and the bargain come from the
 * caller, so the IDs in `about` belong to records that exist in the sandbox. Two notices for
 * person-chen are sent directly at the end.
 */
import type { Bargain } from '../campaigns/Bargains';
import type { CounterOrder } from '../payment/CounterOrders';
import type { Chat } from './Chat';
import { sendNotice } from './notices';

const MINUTE = 60;
const DAY = 24 * 60 * MINUTE;

/** Adds system notices for 林晓雨 and 陈建国. Each notice opens another screen of the app. */
export function addDemoNotices(chat: Chat, now: number, paid: CounterOrder, bargain: Bargain): void {
  // The type follows the parameter of sendNotice, but makes `at` required, because the sorting
  // below needs it.
  const notices: (Parameters<typeof sendNotice>[1] & { at: number })[] = [];
  const addNotice = (secondsAgo: number, notice: Omit<(typeof notices)[0], 'to' | 'at'>) =>
    notices.push({ ...notice, to: 'person-lin', at: now - secondsAgo });
  const order = { order_id: paid.id, order_no: paid.orderNo };
  // Dates count milliseconds, hence the division. addNotice subtracts the result from `now` again,
  // which gives back the date's own second: with now = 1000 and a date at second 400, 600 seconds
  // ago becomes at = 400.
  const getSecondsSince = (date: Date) => now - Math.floor(Number(date) / 1000);

  addNotice(60 * DAY, {
    from: 'vaxo_services',
    title: '欢迎来到 Lumora',
    content: '到店扫码付款，每一笔都能获得分红权益。',
    type: 'system',
    about: { type: 'system' },
  });
  addNotice(12 * DAY, {
    from: 'vaxo_services',
    title: '资料修改已通过审核',
    content: '新的头像现在大家都能看到了。',
    about: { type: 'profile_audit' },
  });
  addNotice(8 * DAY, {
    from: 'vaxo_services',
    title: '唐果 请求添加你为好友',
    content: '我是唐果',
    type: 'friend_request',
    actionText: '查看申请',
    about: { type: 'friend_request' },
  });
  addNotice(6 * DAY, {
    from: 'vaxo_services',
    title: '阿哲探店 关注了你',
    content: '去看看 TA 拍的视频吧',
    about: { type: 'video_follow', follower_uuid: 'person-azhe' },
  });
  // Has the same wording as the request from person-shen in demoData.ts, which is two days old as
  // well.
  addNotice(2 * DAY, {
    from: 'vaxo_services',
    title: '沈知夏申请添加您为好友',
    content: '你好，想加你为好友',
    type: 'friend_request',
    actionText: '去处理',
    about: { type: 'friend_request' },
  });
  // Takes the time of the last payout, so `paid` must have at least one; with none, reading `.at`
  // throws. The amounts and the shop name are fixed text and do not follow the order.
  addNotice(getSecondsSince(paid.payouts.at(-1)!.at), {
    from: 'vaxo_services',
    title: '分红已转入消费券',
    type: 'region_dividend_payout',
    actionText: '查看分红',
    details: [
      { key: '到账金额', value: '¥1.30' },
      { key: '来源订单', value: '慢时光咖啡' },
      { key: '分红进度', value: '第 12 期，共 33 期' },
    ],
    about: { type: 'region_dividend_payout', ...order },
  });

  addNotice(getSecondsSince(paid.createdAt), {
    from: 'vaxo_orders',
    title: '付款成功',
    content: '感谢光临，分红权益已经生效。',
    type: 'order',
    details: [
      { key: '商家', value: '慢时光咖啡' },
      { key: '金额', value: '¥86.00' },
    ],
    about: { type: 'offline_coupon_consumer_paid', ...order },
  });

  addNotice(20 * DAY, {
    from: 'vaxo_buz',
    title: '商家入驻',
    content: '想让更多人找到你的店？现在就可以申请入驻。',
    type: 'system',
    about: { type: 'system' },
  });
  addNotice(3 * DAY, {
    from: 'vaxo_buz',
    title: '商家入驻资料未通过审核',
    content: '营业执照照片不清晰，请重新上传。',
    about: { type: 'merchant_application_rejected', application_id: 4102 },
  });

  addNotice(6 * DAY, {
    from: 'vaxo_dr',
    title: '达人招募',
    content: '探店、拍视频、带朋友拼团，都有奖励。',
    actionText: '去看看',
    about: { type: 'talent' },
  });
  addNotice(28 * MINUTE, {
    from: 'vaxo_dr',
    title: '朋友帮你砍了一刀',
    content: '再邀请几位朋友，就能 0 元带走。',
    about: { type: 'talent_cut_one_chopped', order_id: bargain.id, share_uuid: bargain.shareUuid },
  });
  // The chat shows messages in the order in which they were sent.
  for (const notice of notices.toSorted((a, b) => a.at - b.at)) sendNotice(chat, notice);

  // These two skip the list and its sorting, so they must stand in order of time here: two days
  // ago, then 40 minutes ago.
  sendNotice(chat, {
    from: 'vaxo_buz',
    to: 'person-chen',
    at: now - 2 * DAY,
    title: '店铺资料修改已通过审核',
    about: { type: 'shop_setting_audit' },
  });
  sendNotice(chat, {
    from: 'vaxo_buz',
    to: 'person-chen',
    at: now - 40 * MINUTE,
    title: '分红权有新的入账',
    content: '昨天的线下订单已经计入地区分红池。',
    about: { type: 'offline_coupon_merchant_income' },
  });
}
