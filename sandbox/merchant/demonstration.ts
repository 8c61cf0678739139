import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { share } from '../core/share';
import { portraitOf } from '../pictures/urls';
import { shopOwnedBy } from '../shops/shopList';

const REGULARS = ['小杨', '吴姐', '阿凯', '田田', '老韩', '周末食客', '罗罗', '木子', '花溪阿婆', '阿彬'];

/** How many came, and what they left in yuan: today, yesterday, and on each day before. */
const DAYS: [guests: number, yuan: number][] = [
  [63, 4286.5],
  [51, 3429.2],
  ...Array.from({ length: 26 }, (_, day): [number, number] => [4 + (day % 4), 320 + 24 * (day % 7)]),
];

/** The people of the business side: who was let in, and who eats at 陈建国's. */
export function addDemonstrationBusiness(platform: Platform): void {
  const { people, applications, withdrawals } = platform;
  const person = (uuid: string) => people.withUuid(uuid)!;
  const apply = (uuid: string, role: 'merchant' | 'agent', name: string, days: number, reason?: string) => {
    const made = applications.add({ role, person: person(uuid), name, form: {}, at: daysAgo(days + 2, '10:12:00') });
    applications.review(made, reason, daysAgo(days, '15:40:00'));
  };
  apply('person-chen', 'merchant', '老黔贵酸汤鱼馆', 540);
  apply('person-lin', 'merchant', '晓雨的面馆', 3, '营业执照照片不清晰，请重新上传');
  apply('person-zhou', 'agent', '贵阳云栖商务服务有限公司', 690);

  withdrawals.credit(person('person-chen'), 'merchant', 6820.4);
  withdrawals.credit(person('person-zhou'), 'agent', 1934.75);
  addGuests(platform);
}

function addGuests({ people, counterOrders }: Platform): void {
  const shop = shopOwnedBy('person-chen')!;
  const guests = REGULARS.map((nickname, index) =>
    people.add({
      profile: { phone: `1360851000${index}`, nickname, avatar: portraitOf(nickname) },
      recommender: index < 5 ? 'person-azhe' : undefined,
      joinedAt: daysAgo(60 + 9 * index),
    }),
  );
  const methods = ['wechat', 'alipay', 'wechat'] as const;

  for (const [days, [count, yuan]] of [...DAYS.entries()].toReversed()) {
    // Before now, however early it is.
    const opened = Number(daysAgo(days, '00:00:00'));
    const closed = days === 0 ? Date.now() - 60_000 : Number(daysAgo(days, '21:30:00'));
    const first = Math.max(opened, Math.min(closed - 3_600_000, Number(daysAgo(days, '10:30:00'))));
    let left = Math.round(yuan * 100);
    for (let index = 0; index < count; index += 1) {
      const isLast = index === count - 1;
      const fair = left / (count - index);
      const cents = isLast ? left : Math.round((fair * (0.6 + 0.8 * share('guest', days, index))) / 10) * 10;
      left -= cents;
      counterOrders.recall(
        {
          person: guests[(days + 3 * index) % guests.length]!,
          shop,
          amount: cents / 100,
          coupons: 0,
          method: methods[index % 3]!,
        },
        new Date(first + ((closed - first) * (index + 0.5)) / count),
      );
    }
  }
}
