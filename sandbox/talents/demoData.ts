/*
 * Fills the server with invited users, earnings and withdrawals for one demo talent, plus a single
 * earning for a second user. Dates are relative to today, so the data looks recent whenever the
 * server starts. The steps build on each other: the users come first because earnings refer to
 * them, and a balancing entry comes last because it depends on the balance that the rest has left.
 */
import { subtractYuan } from '../../src/services/formats/money';
import { daysAgo, formatDateTime } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { findCityByName } from '../location/divisions';
import { getShops } from '../shops/shopList';
import { BankCards } from '../wallet/BankCards';
import { addPastWithdrawals, addDemoData as addWalletDemoData, type PastWithdrawal } from '../wallet/demoData';
import { TalentEarnings, type Earning } from './TalentEarnings';

const SURNAMES =
  '王李张刘陈杨赵黄吴周徐孙马朱胡郭何林罗高梁郑谢宋唐许韩冯邓曹彭曾萧田董潘袁蔡蒋余于杜叶程魏苏吕丁任沈姚';

/** Adds the users whom the demo talent 阿哲探店 invited, and his earnings. 周敏 has invited one friend. */
export function addDemoData(server: LocalServer): void {
  // The wallet's data must come first, so that whatever it does to the balance is included in the
  // correction at the end.
  server.addDemoDataOnce(addWalletDemoData);
  const { users } = server;
  const earnings = server.getState(TalentEarnings);
  // The demo users must exist by now; `startSandbox` adds them before any domain's data.
  const talent = users.findByUuid('person-azhe')!;
  // One user per character, a week apart: index 0 joined 7 days ago, index 1 joined 14 days ago.
  const invitedUsers = [...SURNAMES].map((surname, index) =>
    users.add({
      profile: { phone: `159085${12_000 + index}`, nickname: `${surname}先生` },
      recommenderId: talent.profile.uuid,
      joinedAt: daysAgo(7 + 7 * index, '16:20:00'),
    }),
  );

  /** Creates the order that an earning belongs to. `CounterOrders` doesn't contain this order. */
  const createOrder = (name: string, at: Date): Earning['order'] => ({
    orderNo: `LM${formatDateTime(at).replace(/\D/g, '')}0001`,
    shop: getShops(findCityByName('贵阳')!).find(({ row }) => row.name === name)!,
  });

  // One of each type of earning, and one type that the app doesn't know (festival).
  const kinds: [source: string, amount: number, description: string, days: number, time: string, shop?: string][] = [
    ['commission', 4.3, '李** 在慢时光咖啡消费', 1, '18:20:03', '慢时光咖啡'],
    ['merchant_referrer_bonus', 120, '邀请商家入驻奖励', 2, '10:05:00'],
    ['consumer_referrer_bonus', 12.5, '好友首次到店消费奖励', 2, '23:40:00', '花溪牛肉粉（云栖店）'],
    ['commission', -3.6, '退款扣回', 3, '21:47:02', '一盏茶饮'],
    ['offline_coupon_referrer_bonus', 1.2, '刘** 在映月小笼包消费', 3, '00:31:00', '映月小笼包'],
    ['offline_bonus', 0, '活动奖励（已达上限）', 5, '12:00:00'],
    ['festival', 6.66, '冬至红包', 2, '08:00:00'],
  ];
  for (const [source, amount, description, days, time, shop] of kinds) {
    const at = daysAgo(days, time);
    const order = shop ? createOrder(shop, at) : undefined;
    // `days` also picks the user: 1 gives 李 and 3 gives 刘, as in the descriptions above. Changing
    // a day or the order of `SURNAMES` breaks this match.
    earnings.add({ talent, source, amount, description, at, order, referredUser: invitedUsers[days] });
  }

  earnings.add({
    talent: users.findByUuid('person-zhou')!,
    source: 'consumer_referrer_bonus',
    amount: 12.5,
    description: '好友首次到店消费奖励',
    at: daysAgo(1, '12:30:00'),
    order: createOrder('映月小笼包', daysAgo(1, '12:30:00')),
    referredUser: users.findByUuid('person-lin'),
  });

  for (const [index, referredUser] of invitedUsers.slice(0, 24).entries()) {
    // Later than the user's joining: index 2 joined 21 days ago and earns 12 days ago.
    const at = daysAgo(6 + 3 * index, '19:12:00');
    earnings.add({
      talent,
      source: 'commission',
      amount: 2 + ((index * 37) % 90) / 10,
      description: `${referredUser.profile.nickname?.charAt(0)}** 在老黔贵酸汤鱼馆消费`,
      at,
      order: createOrder('老黔贵酸汤鱼馆', at),
      referredUser,
    });
  }

  // This user withdraws money every week.
  server.getState(BankCards).add(talent, '招商银行', '6225880510012345678');
  // Oldest first: week 0 is 80 yuan 315 days ago, week 7 is 80 + 259 % 240 = 99 yuan, and week 44
  // is 7 days ago. Weeks 4, 13, 22, 31 and 40 carry the bank card problem.
  const weekly = Array.from({ length: 45 }, (_, week): PastWithdrawal => [
    80 + ((week * 37) % 240),
    7 * (45 - week),
    '18:12:40',
    0,
    week % 9 === 4 ? '银行卡状态异常' : undefined,
  ]);
  addPastWithdrawals(server, talent, weekly);
  // Brings the balance to 512.8 yuan: if 300 is there, 212.8 is added. Anything that moves money
  // must run before this line. The entry is dated 320 days ago, ahead of the first withdrawal.
  const before = subtractYuan(512.8, talent.account.coupon_balance);
  earnings.add({ talent, amount: before, description: '历史收益结转', at: daysAgo(320) });
}
