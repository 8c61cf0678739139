/*
 * Adds four fixed accounts to the given `People` and lists the ways in for someone without an
 * account. Join dates and the time of the real-name check are counted back from the current day,
 * so the accounts keep the same age whenever the program starts. The `recommender` fields tie
 * accounts together by uuid, so renaming a uuid means changing each entry that names it.
 */
import { daysAgo, localTime } from './core/localTime';
import type { People } from './core/people';
import { portraitOf } from './pictures/urls';
import type { RealName } from './realName/record';

/**
 * Spread first into two addresses, which then add their own id, district, details and coordinates.
 */
const LIN = { receiver_name: '林晓雨', mobile: '13800000001', province: '贵州省', city: '贵阳市' };

/**
 * Builds a record that has already passed the check. The 300 days must stay below the join age of
 * each account that uses it, of which the smallest is 530.
 */
const verified = (realName: string, idCard: string): RealName => ({
  status: 'success',
  realName,
  idCard,
  authTime: localTime(daysAgo(300, '10:24:31')),
});

/** The accounts that are there from the start, each to show one side of the app. */
export function addDemonstrationPeople(people: People): void {
  // Exactly one of the three addresses has `is_default` 1. The second has null coordinates, so it
  // exercises code that must cope with an address that can't be placed on a map.
  people.add({
    demonstrates: '老用户：有消费券、钻石和历史记录',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: {
      uuid: 'person-lin',
      phone: '13800000001',
      nickname: '林晓雨',
      avatar: portraitOf('林晓雨', 'female'),
      email: 'linxiaoyu@example.com',
      gender: 'female',
      birthday: '1996-04-18',
      bio: '住在观山湖，周末爬山。\n收藏了三十家粉面馆。',
    },
    recommender: 'person-zhou',
    joinedAt: daysAgo(420),
    account: { diamond_balance: 1280, vip_exp: 3460 },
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
  // `idCard` and the number inside `realName` are the same and must be changed together.
  people.add({
    demonstrates: '商家，老黔贵酸汤鱼馆的店主',
    password: 'lumora123',
    paymentPassword: '123456',
    profile: { uuid: 'person-chen', phone: '13800000002', nickname: '陈建国', avatar: portraitOf('陈建国') },
    recommender: 'person-azhe',
    joinedAt: daysAgo(610),
    idCard: '520102197809233119',
    realName: verified('陈建国', '520102197809233119'),
  });
  // The only one of the four with no payment password. The first account names this uuid as its
  // recommender, although this entry is added later.
  people.add({
    demonstrates: '代理商',
    password: 'lumora123',
    referralCode: 'ZHOUMIN8',
    account: { is_recommender: true },
    profile: { uuid: 'person-zhou', phone: '13800000003', nickname: '周敏', avatar: portraitOf('周敏') },
    joinedAt: daysAgo(700),
    idCard: '520103198506124522',
    realName: verified('周敏', '520103198506124522'),
  });
  // All three assessment steps are done, so this account shows the state after the last step. Its
  // uuid is the recommender of the second account, and its code is repeated in the `demonstrates`
  // text.
  people.add({
    demonstrates: '达人，推荐码 TALENT88',
    password: 'lumora123',
    paymentPassword: '123456',
    assessment: { practiceCompleted: true, examPassed: true, contractSigned: true },
    referralCode: 'TALENT88',
    profile: {
      uuid: 'person-azhe',
      phone: '13800000004',
      nickname: '阿哲探店',
      avatar: portraitOf('阿哲探店', 'male'),
    },
    joinedAt: daysAgo(530),
    idCard: '520115199302071131',
    realName: verified('周哲', '520115199302071131'),
    account: { is_recommender: true },
  });
}

/** Ways in that have no account yet. */
export const NEWCOMERS = [
  '13900000000  新用户：用短信验证码登录，需要推荐码',
  '微信或 Apple 的“新朋友”：第一次登录，需要绑定手机号',
];
