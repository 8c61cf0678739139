import type { LevelUpgradeActivityDetail, MemberActivity } from '../../src/api/account/rewards';
import { daysAgo, formatDateTime } from '../core/dates';
import type { User } from '../core/users';
import { bannerUrl } from '../pictures/urls';
import { findLevel, findNextLevel, levels } from './levels';

export const LOTTERY: MemberActivity = {
  uuid: 'lottery-1',
  type: 'lottery',
  name: '幸运抽奖',
  config: { subtitle: '每次 20 钻石', cost: 20 },
};

/**
 * Prizes of the lucky draw. Coupons and diamonds are credited at once. The empty prize means that the user wins
 * nothing.
 */
export const PRIZES: { name?: string; coupons?: number; diamonds?: number }[] = [
  { name: '5 元消费券', coupons: 5 },
  { name: '10 钻石', diamonds: 10 },
  {},
  { name: '2 元消费券', coupons: 2 },
];

const STATS = {
  distinct_users_with_record: 1286,
  by_to_level: [
    { to_level_num: 2, label: '黄金会员', achieved_count: 1042 },
    { to_level_num: 3, label: '铂金会员', achieved_count: 231 },
    { to_level_num: 4, label: '黑金会员', achieved_count: 13 },
  ],
};

/**
 * Competitions in which members try to reach a higher level. `from` and `to` say how many days ago each one begins and
 * ends. Negative numbers are in the future.
 */
const RACES: [name: string, phase: string, from: number, to: number][] = [
  ['岁末冲刺 点亮铂金', 'live', 21, -9],
  ['新年第一跃', 'upcoming', -10, -40],
  ['金秋升级赛', 'ended', 80, 50],
];

export const levelRaces: MemberActivity[] = RACES.map(([name], index) => ({
  uuid: `race-${index + 1}`,
  type: 'level_upgrade_race',
  name,
  config: { subtitle: '每升一级，都算数' },
  // The race that hasn't begun yet has no statistics.
  ...(index !== 1 && { public_stats: STATS }),
}));

/**
 * Returns the details of a race, or undefined. The picture's URL must be complete, because the app can't load a
 * relative URL here.
 */
export function getRaceDetail(
  { account, profile }: User,
  uuid: string,
  origin: string,
): LevelUpgradeActivityDetail | undefined {
  const race = RACES[levelRaces.findIndex((each) => each.uuid === uuid)];
  if (!race) return undefined;
  const [name, phase, from, to] = race;
  const level = findLevel(account.vip_exp);
  const next = findNextLevel(account.vip_exp);
  const begun = phase !== 'upcoming';
  return {
    name,
    phase,
    start_at: formatDateTime(daysAgo(from, '00:00:00')),
    end_at: formatDateTime(daysAgo(to, '23:59:59')),
    config: {
      theme_primary: '#c2410c',
      kv_image_url: origin + bannerUrl('race'),
      subtitle: '活动期内每升一级，都算数',
      rule_bullets: ['活动期内完成升级即进入该档排名', '同一用户每档只计一次，先到先得'],
      disclaimer: '最终名单以平台公示为准，奖品不可折现。',
      announcements: begun
        ? [{ title: '首周名单已公示', body: '恭喜前三名的伙伴，奖品将在一周内送达。' }, { title: '温馨提示' }]
        : undefined,
      faq: '问：退款会影响成长值吗？\n答：会相应扣减。',
      winners_published: begun,
    },
    level_exp_table: levels.map(({ level: number, min_exp }) => ({ level: number, min_exp })),
    me: {
      current_level_name: level.name,
      vip_exp: account.vip_exp,
      next_level_name: next?.name,
      next_level_exp: next?.min_exp,
    },
    public_stats: begun ? STATS : undefined,
    tracks: [
      {
        from_level: 1,
        to_level: 2,
        to_level_min_exp: 1000,
        quota: 3,
        prize_title: '慢时光咖啡年卡',
        prize_note: '每周一杯，到店兑换',
        ...(begun && account.vip_exp >= 1000 && { my_rank: 2, in_top: true }),
        winners: begun
          ? ['许**', `${profile.nickname?.charAt(0)}**`, '欧阳**'].map((display_name, index) => ({
              rank: index + 1,
              display_name,
              upgraded_at: formatDateTime(daysAgo(from - 1 - (index > 0 ? 1 : 0), `${9 + 3 * index}:12:00`)),
            }))
          : undefined,
      },
      { from_level: 2, to_level: 3, to_level_min_exp: 5000, quota: 1, prize_title: '枫桥精品酒店一晚' },
    ],
  };
}
