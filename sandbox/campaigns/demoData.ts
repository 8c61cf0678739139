/*
 * Fills the shared GroupBuys and Bargains state through their own methods, so stock, prices and
 * statuses follow the usual rules. Dates are then moved into the past, because start() stamps
 * everything with the current time.
 */
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { addDemoData as addShopDemoData } from '../shop/demoData';
import { Bargains } from './Bargains';
import { GroupBuys } from './GroupBuys';

const HOUR_MS = 3_600_000;

/** Adds group buys and bargains of the demo users. */
export function addDemoData(server: LocalServer): void {
  server.addDemoDataOnce(addShopDemoData);
  const { users } = server;
  const groupBuys = server.getState(GroupBuys);
  const bargains = server.getState(Bargains);
  const findUser = (uuid: string) => users.findByUuid(uuid)!;
  const lin = findUser('person-lin');
  const others = users.all().filter(({ profile }) => !profile.uuid.startsWith('person-'));
  const receiver = {
    receiver_name: '林晓雨',
    receiver_phone: '13800000001',
    receiver_address: '贵州省贵阳市观山湖区云栖路 8 号 3 栋 1202',
  };

  /** Adds a group in which `paid` members have paid. */
  const addGroup = (id: number, starter: string, productId: number, paid: number, created: Date) => {
    const newGroup = groupBuys.start(findUser(starter), productId, 0, id)!;
    newGroup.createdAt = Number(created);
    newGroup.members[0]!.receiver = receiver;
    // The starter pays first, since a group opens only once its first member has paid. The past
    // date makes the payment count at once.
    groupBuys.pay(newGroup, newGroup.members[0], Number(created));
    for (const each of others.slice(0, paid - 1))
      groupBuys.pay(newGroup, groupBuys.join(newGroup, each), Number(created));
    return newGroup;
  };
  groupBuys.end(addGroup(20_105, 'person-lin', 502, 1, daysAgo(21, '15:40:09')), 'failed');
  addGroup(20_377, 'person-lin', 504, 2, daysAgo(5, '10:02:44'));
  const joined = addGroup(20_390, 'person-azhe', 505, 2, daysAgo(1, '11:20:00'));
  // Lin joins without paying, so this place stays pending.
  groupBuys.join(joined, lin, receiver);
  const running = addGroup(20_418, 'person-lin', 501, 3, daysAgo(1, '19:30:12'));
  running.endTime = Date.now() + 25 * HOUR_MS;

  const flowers = bargains.start(lin, 601, 0)!;
  flowers.createdAt = Date.now() - 2 * HOUR_MS;
  // Helps go from oldest to newest, 100, 82, 64, 46 and 28 minutes ago, because addHelp puts each
  // one in front. Five friends give 1+1+1+2+1 = 6 heads.
  for (const [index, each] of others.slice(0, 5).entries())
    bargains.addHelp(flowers, each, index === 3 ? 2 : 1, Date.now() - (100 - 18 * index) * 60_000);
  const fruit = bargains.start(findUser('person-azhe'), 602, 0)!;
  bargains.addHelp(fruit, others[0]!, 1);
}
