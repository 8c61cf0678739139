/*
 * Holds the data behind the activity pages: the types, the statuses, the filter tabs and the
 * sample activities. Activities carry type and status as plain strings, and the two lookups turn
 * them into what is shown, each with a fallback for a string that isn't listed. The order of the
 * constants matters, since the tabs are built from the statuses while the module loads.
 */
import type { Tone } from '../../../components/controls/Badge';
import type { IconName } from '../../../components/icons/iconShapes';
import type { PastelColor } from '../../../components/icons/IconWithCircle';

export interface ShopActivity {
  id: string;
  name: string;
  type: string;
  /**
   * One of the keys of STATUSES, though the type doesn't enforce it; anything else is shown as 未知.
   */
  status: string;
  /**
   * Local date and time without a zone, as in 2025-01-06 10:00:00.
   */
  startTime: string;
  endTime: string;
  participantCount: number;
  salesCount: number;
  productCount: number;
}

interface ActivityType {
  type: string;
  name: string;
  icon: IconName;
  circleColor: PastelColor;
  desc: string;
}

/**
 * The order is that of the sheet for creating an activity, and the first entry also stands in for
 * an unknown type, so the list must not be empty.
 */
export const ACTIVITY_TYPES: ActivityType[] = [
  { type: 'group', name: '拼团活动', icon: 'xtuiguangzhuanqian', circleColor: 'sky', desc: '多人拼团，享受优惠价格' },
  { type: 'flash', name: '秒杀活动', icon: 'chart', circleColor: 'rose', desc: '限时限量，超低价格' },
  { type: 'discount', name: '折扣活动', icon: 'xxiaofeiquan', circleColor: 'butter', desc: '商品折扣优惠' },
  { type: 'full-reduction', name: '满减活动', icon: 'xqianbao', circleColor: 'mint', desc: '满额减免优惠' },
];

/**
 * Never returns undefined: a type that isn't listed gets the name, icon and color of the first
 * entry, 拼团活动.
 */
export const getActivityTypeInfo = (type: string): ActivityType =>
  ACTIVITY_TYPES.find((each) => each.type === type) ?? ACTIVITY_TYPES[0]!;

const STATUSES: Record<string, { text: string; tone: Tone }> = {
  ongoing: { text: '进行中', tone: 'success' },
  pending: { text: '待开始', tone: 'warning' },
  ended: { text: '已结束', tone: 'neutral' },
  draft: { text: '草稿', tone: 'ink' },
  cancelled: { text: '已取消', tone: 'danger' },
};

export const getStatusInfo = (status: string) => STATUSES[status] ?? { text: '未知', tone: 'neutral' as const };

/**
 * The labels come from the statuses, so a tab and the tag on a card use the same word. A cancelled
 * activity has no tab of its own and appears under 全部 only. The key all is no status; the page
 * treats it as no filter.
 */
export const STATUS_FILTERS = [
  { key: 'all', label: '全部' },
  ...['ongoing', 'pending', 'ended', 'draft'].map((key) => ({ key, label: getStatusInfo(key).text })),
];

export const SAMPLE_ACTIVITIES: ShopActivity[] = [
  {
    id: '1',
    name: '手冲咖啡三人拼团',
    type: 'group',
    status: 'ongoing',
    startTime: '2025-01-06 10:00:00',
    endTime: '2025-01-26 22:00:00',
    participantCount: 186,
    salesCount: 174,
    productCount: 3,
  },
  {
    id: '2',
    name: '周末一小时秒杀',
    type: 'flash',
    status: 'pending',
    startTime: '2025-01-25 15:00:00',
    endTime: '2025-01-25 16:00:00',
    participantCount: 0,
    salesCount: 0,
    productCount: 5,
  },
  {
    id: '3',
    name: '满100减20',
    type: 'full-reduction',
    status: 'ongoing',
    startTime: '2025-01-01 00:00:00',
    endTime: '2025-01-31 23:59:00',
    participantCount: 642,
    salesCount: 598,
    productCount: 24,
  },
  {
    id: '4',
    name: '年末蛋糕八折',
    type: 'discount',
    status: 'ended',
    startTime: '2024-12-20 09:00:00',
    endTime: '2024-12-31 21:00:00',
    participantCount: 231,
    salesCount: 219,
    productCount: 8,
  },
];
