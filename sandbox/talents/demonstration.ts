import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';

const HOUR = 3_600_000;

/** Group buys and bargains that have begun before. */
export function addDemonstrationCampaigns({ people, groupBuys, bargains }: Platform): void {
  const person = (uuid: string) => people.withUuid(uuid)!;
  const lin = person('person-lin');
  const others = people.all().filter(({ profile }) => !profile.uuid.startsWith('person-'));
  const receiver = {
    receiver_name: '林晓雨',
    receiver_phone: '13800000001',
    receiver_address: '贵州省贵阳市观山湖区云栖路 8 号 3 栋 1202',
  };

  /** A group of this many who have paid. */
  const group = (id: number, starter: string, productId: number, paid: number, created: Date) => {
    const made = groupBuys.start(person(starter), productId, 0, id)!;
    made.createdAt = Number(created);
    made.members[0]!.receiver = receiver;
    groupBuys.pay(made, made.members[0], Number(created));
    for (const each of others.slice(0, paid - 1)) groupBuys.pay(made, groupBuys.join(made, each), Number(created));
    return made;
  };
  groupBuys.end(group(20_105, 'person-lin', 502, 1, daysAgo(21, '15:40:09')), 'failed');
  group(20_377, 'person-lin', 504, 2, daysAgo(5, '10:02:44'));
  const joined = group(20_390, 'person-azhe', 505, 2, daysAgo(1, '11:20:00'));
  groupBuys.join(joined, lin, receiver);
  const running = group(20_418, 'person-lin', 501, 3, daysAgo(1, '19:30:12'));
  running.endTime = Date.now() + 25 * HOUR;

  const flowers = bargains.start(lin, 601, 0)!;
  flowers.createdAt = Date.now() - 2 * HOUR;
  for (const [index, each] of others.slice(0, 5).entries())
    bargains.help(flowers, each, index === 3 ? 2 : 1, Date.now() - (100 - 18 * index) * 60_000);
  const fruit = bargains.start(person('person-azhe'), 602, 0)!;
  bargains.help(fruit, others[0]!, 1);
}

const SURNAMES =
  '王李张刘陈杨赵黄吴周徐孙马朱胡郭何林罗高梁郑谢宋唐许韩冯邓曹彭曾萧田董潘袁蔡蒋余于杜叶程魏苏吕丁任沈姚';

/** Whom 阿哲探店 has brought, and what he earned on them. */
export function addDemonstrationReferrals({ people, earnings, counterOrders }: Platform): void {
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
    ['commission', 4.3, '许** 在慢时光咖啡消费', 1, '18:20:03'],
    ['merchant_referrer_bonus', 120, '邀请商家入驻奖励', 2, '10:05:00'],
    ['consumer_referrer_bonus', 12.5, '好友首次到店消费奖励', 2, '23:40:00'],
    ['commission', -3.6, '退款扣回', 3, '21:47:02'],
    ['offline_coupon_referrer_bonus', 1.2, '唐** 在映月小笼包消费', 3, '00:31:00'],
    ['offline_bonus', 0, '活动奖励（已达上限）', 5, '12:00:00'],
    ['festival', 6.66, '冬至红包', 2, '08:00:00'],
  ];
  for (const [source, amount, description, days, time] of kinds)
    earnings.add({ talent, source, amount, description, at: daysAgo(days, time), from: brought[days] });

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
