/*
 * Prepares group buys and bargains in the state that the platform shares, after the shop's
 * demonstration has been requested. Groups are started, backdated and paid by a local helper, and
 * single groups are then failed, joined or given another end.
 */
import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { demonstration as guests } from '../shop/demonstration';
import { Bargains } from './Bargains';
import { GroupBuys } from './GroupBuys';

const HOUR = 3_600_000;

/** Group buys and bargains that have begun before. */
export function demonstration(platform: Platform): void {
  platform.once(guests);
  const { people } = platform;
  const groupBuys = platform.of(GroupBuys);
  const bargains = platform.of(Bargains);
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
    // Explicit ids stay below the default ones, which begin at 20_501.
    const made = groupBuys.start(person(starter), productId, 0, id)!;
    made.createdAt = Number(created);
    made.members[0]!.receiver = receiver;
    groupBuys.pay(made, made.members[0], Number(created));
    // The starter is already one of the payers, so `paid` = 3 adds two others and `paid` = 1 adds
    // nobody.
    for (const each of others.slice(0, paid - 1)) groupBuys.pay(made, groupBuys.join(made, each), Number(created));
    return made;
  };
  groupBuys.end(group(20_105, 'person-lin', 502, 1, daysAgo(21, '15:40:09')), 'failed');
  group(20_377, 'person-lin', 504, 2, daysAgo(5, '10:02:44'));
  const joined = group(20_390, 'person-azhe', 505, 2, daysAgo(1, '11:20:00'));
  groupBuys.join(joined, lin, receiver);
  const running = group(20_418, 'person-lin', 501, 3, daysAgo(1, '19:30:12'));
  // Replaces the end that start() set 48 hours ahead, leaving 25 hours to run.
  running.endTime = Date.now() + 25 * HOUR;

  const flowers = bargains.start(lin, 601, 0)!;
  flowers.createdAt = Date.now() - 2 * HOUR;
  // The fourth friend (index 3) counts as two heads and is dated 100 - 54 = 46 minutes ago.
  for (const [index, each] of others.slice(0, 5).entries())
    bargains.help(flowers, each, index === 3 ? 2 : 1, Date.now() - (100 - 18 * index) * 60_000);
  const fruit = bargains.start(person('person-azhe'), 602, 0)!;
  bargains.help(fruit, others[0]!, 1);
}
