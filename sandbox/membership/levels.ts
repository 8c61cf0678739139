import type { MemberLevelConfig } from '../../src/api/account/membership';

const NORMAL: MemberLevelConfig = {
  level: 1,
  id: 'normal',
  name: '普通会员',
  min_exp: 0,
  gradient: ['#9ca3af', '#6b7280'],
  icon: 'xputonghuiyuan',
};

/** Sorted by experience points, lowest first. On the real server, the staff can change the levels. */
export const levels: MemberLevelConfig[] = [
  NORMAL,
  {
    level: 2,
    id: 'gold',
    name: '黄金会员',
    min_exp: 1000,
    gradient: ['#ffa726', '#fb923c', '#f97316'],
    icon: 'xhuangjinhuiyuan',
  },
  {
    level: 3,
    id: 'platinum',
    name: '铂金会员',
    min_exp: 5000,
    gradient: ['#a78bfa', '#8b5cf6'],
    icon: 'xbojinhuiyuan',
  },
  {
    level: 4,
    id: 'black',
    name: '黑金会员',
    min_exp: 20_000,
    gradient: ['#1f2937', '#111827'],
    icon: 'xheijinhuiyuan',
  },
];

export const findLevel = (exp: number) => levels.findLast(({ min_exp }) => exp >= min_exp) ?? NORMAL;

/** Returns undefined at the highest level. */
export const findNextLevel = (exp: number) => levels.find(({ min_exp }) => exp < min_exp);
