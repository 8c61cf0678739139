/*
 * Defines the data of a medal and supplies a fixed list of eight, of which the first three are
 * unlocked. Nothing here works out whether a medal has been earned: each entry states it.
 */
import type { IconName } from '../../components/icons/iconShapes';

export interface Medal {
  /**
   * Different for each sample, so it can serve as a key.
   */
  id: string;
  name: string;
  /** The reason why a talent gets this medal. */
  description: string;
  icon: IconName;
  /**
   * A tuple, so an entry with one colour or three doesn't compile.
   */
  gradient: [from: string, to: string];
  /**
   * Independent of `unlockedAt` for the compiler, so both have to be changed together.
   */
  unlocked: boolean;
  /**
   * A day such as "2024-01-10". The samples that are still locked leave it out.
   */
  unlockedAt?: string;
}

/** Every user sees these samples, because the server has no medals yet. */
export const SAMPLE_MEDALS: Medal[] = [
  {
    id: '1',
    name: '推广新星',
    description: '成功邀请第1位好友',
    icon: 'xa-zu1270',
    gradient: ['#fbbf24', '#f59e0b'],
    unlocked: true,
    unlockedAt: '2024-01-10',
  },
  {
    id: '2',
    name: '推广达人',
    description: '成功邀请10位好友',
    icon: 'xdaren',
    gradient: ['#10b981', '#059669'],
    unlocked: true,
    unlockedAt: '2024-01-15',
  },
  {
    id: '3',
    name: '收益突破',
    description: '累计收益达到100元',
    icon: 'xwentupo',
    gradient: ['#3b82f6', '#2563eb'],
    unlocked: true,
    unlockedAt: '2024-01-20',
  },
  {
    id: '4',
    name: '推广大师',
    description: '成功邀请50位好友',
    icon: 'xjinengdashi',
    gradient: ['#8b5cf6', '#7c3aed'],
    unlocked: false,
  },
  {
    id: '5',
    name: '收益王者',
    description: '累计收益达到1000元',
    icon: 'xwangzhe',
    gradient: ['#f97316', '#ea580c'],
    unlocked: false,
  },
  {
    id: '6',
    name: '活跃推广',
    description: '连续30天有推广收益',
    icon: 'xfuwuhuoyue',
    gradient: ['#ec4899', '#db2777'],
    unlocked: false,
  },
  {
    id: '7',
    name: '团队领袖',
    description: '团队累计推广200人',
    icon: 'xyijianlingxiu',
    gradient: ['#06b6d4', '#0891b2'],
    unlocked: false,
  },
  {
    id: '8',
    name: '收益传奇',
    description: '累计收益达到10000元',
    icon: 'xhuangguan',
    gradient: ['#ef4444', '#dc2626'],
    unlocked: false,
  },
];
