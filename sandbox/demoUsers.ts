/*
 * Fills the user store with four fixed accounts and lists the ways to sign in without one.
 * `users.add` supplies what an entry leaves out, such as zero balances, and derives flags like
 * `hasPassword` from the fields given. The accounts refer to each other by their hard-coded uuids.
 * `users.add` doesn't look these up, so an entry may name a recommender that is added later.
 */
import { daysAgo, formatDateTime } from './core/dates';
import type { Users } from './core/users';
import { portraitUrl } from './pictures/urls';
import type { RealName } from './realName/RealName';

/**
 * Shared by the first two addresses below. The third has another receiver and city, so it spells
 * out all its fields.
 */
const LIN_ADDRESS = { receiver_name: '林晓雨', mobile: '13800000001', province: '贵州省', city: '贵阳市' };

/**
 * The check lies 300 days back, counted from the start. Every account that uses this joined at
 * least 530 days ago, so the check comes after joining.
 */
const verified = (realName: string, idCard: string): RealName => ({
  status: 'success',
  realName,
  idCard,
  authTime: formatDateTime(daysAgo(300, '10:24:31')),
});

/** Adds the users for trying out the app: a consumer, a merchant, an agent and a 达人 (a user who recommends shops). */
export function addDemoUsers(users: Users): void {
  // The only account here without an identity card or a real-name record. Its email and linked
  // accounts make `users.add` set `hasEmail`, `hasWechatBound` and `hasAppleBound` to true.
  users.add({
    demoPurpose: '老用户：有消费券、钻石和历史记录',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: {
      uuid: 'person-lin',
      phone: '13800000001',
      nickname: '林晓雨',
      avatar: portraitUrl('林晓雨', 'female'),
      email: 'linxiaoyu@example.com',
      gender: 'female',
      birthday: '1996-04-18',
      bio: '住在观山湖，周末爬山。\n收藏了三十家粉面馆。',
    },
    recommenderId: 'person-zhou',
    joinedAt: daysAgo(420),
    account: { diamond_balance: 1280, vip_exp: 3460 },
    linkedAccounts: { wechat: 'wx-lin', apple: 'apple-lin' },
    addresses: [
      {
        ...LIN_ADDRESS,
        id: 1,
        district: '观山湖区',
        detail_address: '云栖路 8 号 3 栋 1202',
        is_default: 1,
        latitude: 26.6477,
        longitude: 106.6302,
      },
      // An old address without coordinates.
      {
        ...LIN_ADDRESS,
        id: 2,
        district: '花溪区',
        detail_address: '学士路 16 号',
        is_default: 0,
        latitude: null,
        longitude: null,
      },
      {
        id: 3,
        receiver_name: '欧阳沈知夏（妈妈）',
        mobile: '13985120637',
        province: '贵州省',
        city: '遵义市',
        district: '红花岗区',
        detail_address: '老城街道子尹路万里新城小区 12 栋 2 单元 1801',
        is_default: 0,
        latitude: 27.6867,
        longitude: 106.9224,
      },
    ],
  });
  // The card number is given twice, once for the photos and once in the finished record. Change
  // both together.
  users.add({
    demoPurpose: '商家，老黔贵酸汤鱼馆的店主',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-chen', phone: '13800000002', nickname: '陈建国', avatar: portraitUrl('陈建国') },
    recommenderId: 'person-azhe',
    joinedAt: daysAgo(610),
    idCard: '520102197809233119',
    realName: verified('陈建国', '520102197809233119'),
  });
  // Without a `paymentPassword`, `hasPaymentPassword` becomes false, unlike for the other three.
  // The first account's `recommenderId` is this uuid.
  users.add({
    demoPurpose: '代理商',
    password: 'lumora123',
    referralCode: 'ZHOUMIN8',
    account: { is_recommender: true },
    profile: { uuid: 'person-zhou', phone: '13800000003', nickname: '周敏', avatar: portraitUrl('周敏') },
    joinedAt: daysAgo(700),
    idCard: '520103198506124522',
    realName: verified('周敏', '520103198506124522'),
  });
  // The referral code also stands in the printed purpose, so change both together. The nickname
  // differs from the verified name on purpose-built data like this, so the two can be told apart
  // on screen.
  users.add({
    demoPurpose: '达人，推荐码 TALENT88',
    password: 'lumora123',
    paymentPassword: '123456',
    assessment: { practiceCompleted: true, examPassed: true, contractSigned: true },
    referralCode: 'TALENT88',
    profile: {
      uuid: 'person-azhe',
      phone: '13800000004',
      nickname: '阿哲探店',
      avatar: portraitUrl('阿哲探店', 'male'),
    },
    joinedAt: daysAgo(530),
    idCard: '520115199302071131',
    realName: verified('周哲', '520115199302071131'),
    account: { is_recommender: true },
  });
}

/** Ways to sign in without an existing account. Printed in the terminal at the start. */
export const NEW_USER_HINTS = [
  '13900000000  新用户：用短信验证码登录，需要推荐码',
  '微信或 Apple 的“新朋友”：第一次登录，需要绑定手机号',
];
