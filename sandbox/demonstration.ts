import type { People } from './core/people';

const LIN = { receiver_name: '林晓雨', mobile: '13800000001', province: '贵州省', city: '贵阳市' };

/** The accounts that are there from the start, each to show one side of the app. */
export function addDemonstrationPeople(people: People): void {
  people.add({
    demonstrates: '老用户：有消费券、钻石和历史记录',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-lin', phone: '13800000001', nickname: '林晓雨', bio: '周末喜欢找好吃的' },
    account: { coupon_balance: 268.5, diamond_balance: 1280, vip_exp: 3460 },
    linked: { wechat: 'wx-lin', apple: 'apple-lin' },
    addresses: [
      {
        ...LIN,
        id: 1,
        district: '观山湖区',
        detail_address: '云栖路 8 号 3 栋 1202',
        is_default: 1,
        latitude: 26.6477,
        longitude: 106.6302,
      },
      // From before addresses were placed on the map.
      {
        ...LIN,
        id: 2,
        district: '花溪区',
        detail_address: '学士路 16 号',
        is_default: 0,
        latitude: null,
        longitude: null,
      },
    ],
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
