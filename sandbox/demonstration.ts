import type { People } from './core/people';

/** The accounts that are there from the start, each to show one side of the app. */
export function addDemonstrationPeople(people: People): void {
  people.add({
    demonstrates: '老用户：有消费券、钻石和历史记录',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-lin', phone: '13800000001', nickname: '林晓雨', bio: '周末喜欢找好吃的' },
    account: { coupon_balance: 268.5, diamond_balance: 1280, vip_exp: 3460 },
    linked: { wechat: 'wx-lin', apple: 'apple-lin' },
  });
  people.add({
    demonstrates: '商家',
    isMerchant: true,
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-chen', phone: '13800000002', nickname: '陈建国' },
    account: { coupon_balance: 36 },
  });
  people.add({
    demonstrates: '代理商',
    password: 'lumora123',
    profile: { uuid: 'person-zhou', phone: '13800000003', nickname: '周敏' },
  });
  people.add({
    demonstrates: '达人，推荐码 TALENT88',
    password: 'lumora123',
    referralCode: 'TALENT88',
    profile: { uuid: 'person-azhe', phone: '13800000004', nickname: '阿哲探店' },
    account: { is_recommender: true, total_earning: 1860.4 },
  });
}

/** Ways in that have no account yet. */
export const NEWCOMERS = [
  '13900000000  新用户：用短信验证码登录，需要推荐码',
  '微信或 Apple 的“新朋友”：第一次登录，需要绑定手机号',
];
