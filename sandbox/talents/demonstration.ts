/*
 * Builds a talent's history out of people he brought, earnings on them and weekly withdrawals, and
 * gives one earning to another person. Everything is placed a number of days before today. People
 * are added before the earnings that name them, and the last entry evens out the balance, so it
 * has to stay behind everything that moves money.
 */
import { subtractYuan } from '../../src/services/formats/money';
import { daysAgo, localTime } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { cityNamed } from '../location/divisions';
import { shopsOf } from '../shops/shopList';
import { BankCards } from '../wallet/BankCards';
import { addWithdrawals, demonstration as payments, type Earlier } from '../wallet/demonstration';
import { Earnings, type Earning } from './Earnings';

const SURNAMES =
  '王李张刘陈杨赵黄吴周徐孙马朱胡郭何林罗高梁郑谢宋唐许韩冯邓曹彭曾萧田董潘袁蔡蒋余于杜叶程魏苏吕丁任沈姚';

/** Whom 阿哲探店 has brought, and what he earned on them; 周敏 has only brought a friend. */
export function demonstration(platform: Platform): void {
  // Has to run before the balance is read at the end, or later wallet entries would shift the
  // final amount.
  platform.once(payments);
  const { people } = platform;
  const earnings = platform.of(Earnings);
  const talent = people.withUuid('person-azhe')!;
  // The spread splits the text into single characters, and the index makes each phone number
  // different.
  const brought = [...SURNAMES].map((surname, index) =>
    people.add({
      profile: { phone: `159085${12_000 + index}`, nickname: `${surname}先生` },
      recommender: talent.profile.uuid,
      joinedAt: daysAgo(4 + 7 * index, '16:20:00'),
    }),
  );

  /** What somebody has paid at a counter. */
  const paidAt = (name: string, at: Date): Earning['order'] => ({
    orderNo: `LM${localTime(at).replace(/\D/g, '')}0001`,
    shop: shopsOf(cityNamed('贵阳')!).find(({ row }) => row.name === name)!,
  });

  // One of each kind, and one that the app doesn't know yet.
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
    const order = shop ? paidAt(shop, at) : undefined;
    // The number of days serves as an index too: 1 is 李 and 3 is 刘, which fits the names in the
    // descriptions. The entry of 0 yuan is listed but doesn't reach the ledger.
    earnings.add({ talent, source, amount, description, at, order, from: brought[days] });
  }

  earnings.add({
    talent: people.withUuid('person-zhou')!,
    source: 'consumer_referrer_bonus',
    amount: 12.5,
    description: '好友首次到店消费奖励',
    at: daysAgo(1, '12:30:00'),
    order: paidAt('映月小笼包', daysAgo(1, '12:30:00')),
    from: people.withUuid('person-lin'),
  });

  // Amounts vary without being random, from 2 to below 11 yuan: index 3 gives 2 + (111 % 90) / 10
  // = 4.1. Every start therefore shows the same figures.
  for (const [index, from] of brought.slice(0, 24).entries()) {
    const at = daysAgo(6 + 3 * index, '19:12:00');
    earnings.add({
      talent,
      source: 'commission',
      amount: 2 + ((index * 37) % 90) / 10,
      description: `${from.profile.nickname?.charAt(0)}** 在老黔贵酸汤鱼馆消费`,
      at,
      order: paidAt('老黔贵酸汤鱼馆', at),
      from,
    });
  }

  // He lives on what he earns, and takes it out each week.
  platform.of(BankCards).add(talent, '招商银行', '6225880510012345678');
  // `45 - week` makes the list run from 315 days ago to 7 days ago. In every ninth week, beginning
  // with week 4, the entry has a reason text; that week's amount is 80 + 148 = 228 yuan.
  const weekly = Array.from({ length: 45 }, (_, week): Earlier => [
    80 + ((week * 37) % 240),
    7 * (45 - week),
    '18:12:40',
    0,
    week % 9 === 4 ? '银行卡状态异常' : undefined,
  ]);
  addWithdrawals(platform, talent, weekly);
  // The difference between 512.8 and the present balance is booked as an old earning. With 500
  // yuan there, it is 12.8. No `source` is given, so the ledger entry has no `bizType`.
  const before = subtractYuan(512.8, talent.account.coupon_balance);
  earnings.add({ talent, amount: before, description: '历史收益结转', at: daysAgo(320) });
}
