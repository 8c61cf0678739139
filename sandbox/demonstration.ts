import type { People } from './core/people';

/** The accounts that are there from the start, each to show one side of the app. */
export function addDemonstrationPeople(people: People): void {
  people.add({
    demonstrates: '老用户：有消费券、钻石和历史记录',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-lin', phone: '13800000001', nickname: '林晓雨', bio: '周末喜欢找好吃的' },
    account: { coupon_balance: 268.5, diamond_balance: 1280, vip_exp: 3460 },
  });
}
