import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { trimmed } from '../../api/core/fields';

export interface MemberLevel {
  id: string;
  name: string;
  /** A number from 1 to 4. */
  level: number;
  /** The growth value (成长值) that a user needs for this level. */
  requiredExp: number;
  color: string;
  gradient: string[];
  benefits: string[];
  /** The name of an icon in the app's icon font. */
  icon: string;
}

export const memberLevels: MemberLevel[] = [
  {
    id: 'normal',
    name: '普通会员',
    level: 1,
    requiredExp: 0,
    color: '#6b7280',
    gradient: ['#9ca3af', '#6b7280'],
    benefits: ['基础积分', '普通客服', '标准配送'],
    icon: 'xputonghuiyuan',
  },
  {
    id: 'gold',
    name: '黄金会员',
    level: 2,
    requiredExp: 1000,
    color: '#fb923c',
    gradient: ['#ffa726', '#fb923c', '#f97316'],
    benefits: ['1.2倍积分', '优先客服', '免费配送', '专属优惠'],
    icon: 'xhuangjinhuiyuan',
  },
  {
    id: 'platinum',
    name: '铂金会员',
    level: 3,
    requiredExp: 5000,
    color: '#a78bfa',
    gradient: ['#c4b5fd', '#a78bfa', '#8b5cf6'],
    benefits: ['1.5倍积分', 'VIP客服', '极速配送', '专属优惠', '生日礼包'],
    icon: 'xbojinhuiyuan',
  },
  {
    id: 'black',
    name: '黑金会员',
    level: 4,
    requiredExp: 20000,
    color: '#1f2937',
    gradient: ['#374151', '#1f2937', '#111827'],
    benefits: ['2倍积分', '专属客服', '极速配送', '专属优惠', '生日礼包', '专属活动'],
    icon: 'xheijinhuiyuan',
  },
];

/**
 * The current levels, from the server or built in. Always replace this array instead of changing it, so that screens
 * update.
 */
const levelStore = createStore(() => memberLevels);

/** Returns the current levels for code outside of components. Not used so far. */
export const effectiveMemberLevels = levelStore.getState;

/**
 * Replaces the built-in levels with those of the server. If the server's levels are incomplete or invalid, restores the
 * built-in ones.
 */
export const applyMemberLevelServerConfig = (config: unknown): void =>
  levelStore.setState(parseLevels(config) ?? memberLevels, true);

function parseLevels(sent: unknown): MemberLevel[] | undefined {
  if (!Array.isArray(sent) || sent.length !== memberLevels.length) return undefined;
  const parsed = sent.map(parseLevel).toSorted((a, b) => a.level - b.level);
  const isComplete = parsed.every(
    ({ id, name, level, gradient, requiredExp }, index) =>
      level === index + 1 &&
      id &&
      name &&
      gradient.length > 0 &&
      (index === 0 ? requiredExp === 0 : requiredExp > parsed[index - 1]!.requiredExp),
  );
  return isComplete ? parsed : undefined;
}

function parseLevel(sent: Record<string, unknown> | null): MemberLevel {
  const id = trimmed(sent?.id);
  const level = Number(sent?.level);
  const builtInLevel = memberLevels.find((each) => each.id === id);
  const gradient = Array.isArray(sent?.gradient) ? sent.gradient.map(trimmed).filter(Boolean) : [];
  return {
    id,
    name: trimmed(sent?.name),
    level,
    requiredExp: Math.max(0, Number(sent?.min_exp) || 0),
    color: gradient[1] ?? gradient[0] ?? '',
    gradient,
    benefits: (builtInLevel ?? memberLevels[level - 1])?.benefits ?? [],
    icon: trimmed(sent?.icon) || (builtInLevel?.icon ?? 'xputonghuiyuan'),
  };
}

/** Returns a user's level for code outside of components. Components use `useMemberLevelProgress`. Not used so far. */
export const getMemberLevelFromExp = (currentExp: number) => getLevelProgress(levelStore.getState(), currentExp);

/**
 * Returns the user's level and the progress towards the next one. Updates the screen when the server's levels arrive.
 */
export const useMemberLevelProgress = (currentExp: number) => getLevelProgress(useStore(levelStore), currentExp);

function getLevelProgress(table: MemberLevel[], currentExp: number) {
  const level = table.findLast(({ requiredExp }) => requiredExp <= currentExp) ?? table[0]!;
  const nextLevel = table.find((each) => each.level === level.level + 1);
  const expInCurrentLevel = currentExp - level.requiredExp;
  const expNeededForNext = nextLevel ? nextLevel.requiredExp - level.requiredExp : 0;
  const progressPercent = nextLevel ? Math.min(100, (expInCurrentLevel / expNeededForNext) * 100) : 100;
  return { level, nextLevel, currentExp, expInCurrentLevel, expNeededForNext, progressPercent };
}
