import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { CounterOrders } from '../payment/CounterOrders';
import { demonstration as payments } from '../wallet/demonstration';
import { Earnings } from './Earnings';

const SURNAMES =
  '王李张刘陈杨赵黄吴周徐孙马朱胡郭何林罗高梁郑谢宋唐许韩冯邓曹彭曾萧田董潘袁蔡蒋余于杜叶程魏苏吕丁任沈姚';

/** Whom 阿哲探店 has brought, and what he earned on them; 周敏 has only brought a friend. */
export function demonstration(platform: Platform): void {
  platform.once(payments);
  const { people } = platform;
  const earnings = platform.of(Earnings);
  const counterOrders = platform.of(CounterOrders);
  const talent = people.withUuid('person-azhe')!;
  const brought = [...SURNAMES].map((surname, index) =>
    people.add({
      profile: { phone: `159085${12_000 + index}`, nickname: `${surname}先生` },
      recommender: talent.profile.uuid,
      joinedAt: daysAgo(4 + 7 * index, '16:20:00'),
    }),
  );

  // One of each kind, and one that the app doesn't know yet.
  const kinds: [source: string | undefined, amount: number, description: string, days: number, time: string][] = [
    ['commission', 4.3, '李** 在慢时光咖啡消费', 1, '18:20:03'],
    ['merchant_referrer_bonus', 120, '邀请商家入驻奖励', 2, '10:05:00'],
    ['consumer_referrer_bonus', 12.5, '好友首次到店消费奖励', 2, '23:40:00'],
    ['commission', -3.6, '退款扣回', 3, '21:47:02'],
    ['offline_coupon_referrer_bonus', 1.2, '刘** 在映月小笼包消费', 3, '00:31:00'],
    ['offline_bonus', 0, '活动奖励（已达上限）', 5, '12:00:00'],
    ['festival', 6.66, '冬至红包', 2, '08:00:00'],
  ];
  for (const [source, amount, description, days, time] of kinds)
    earnings.add({ talent, source, amount, description, at: daysAgo(days, time), from: brought[days] });

  earnings.add({
    talent: people.withUuid('person-zhou')!,
    source: 'consumer_referrer_bonus',
    amount: 12.5,
    description: '好友首次到店消费奖励',
    at: daysAgo(1, '12:30:00'),
    from: people.withUuid('person-lin'),
  });

  earnings.add({ talent, amount: 1560.4, description: '历史收益结转', at: daysAgo(320) });
  const paid = counterOrders.known().find(({ person }) => person.profile.uuid === 'person-lin')!;
  for (const [index, from] of brought.slice(0, 24).entries())
    earnings.add({
      talent,
      source: 'commission',
      amount: 2 + ((index * 37) % 90) / 10,
      description: `${from.profile.nickname?.charAt(0)}** 在${paid.shop.row.name}消费`,
      at: daysAgo(6 + 3 * index, '19:12:00'),
      from,
    });
}
