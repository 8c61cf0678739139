/*
 * Holds the wording, the rules and the sample data that the promotion pages share. Status and
 * audience codes are turned into display text by lookup, and getPromotionResults lines up the
 * estimated and actual figures so that both results boxes can run through the same three rows. The
 * actual figures may be undefined, so hasResults decides by status, not by the figures, whether
 * they are shown.
 */
import type { Tone } from '../../../components/controls/Badge';
import { addThousandsSeparators, formatDecimals } from '../../../services/formats/money';
import type { PromotionOrder } from '../../../services/navigation/routeRecords';

/**
 * The order of the keys is also the order of the filter tabs. The key type is plain string, so the
 * compiler does not notice a status that lacks an entry here.
 */
export const STATUSES: Record<string, { label: string; tone: Tone }> = {
  pending: { label: '待开始', tone: 'warning' },
  running: { label: '推广中', tone: 'info' },
  completed: { label: '已完成', tone: 'success' },
  cancelled: { label: '已取消', tone: 'neutral' },
};

const AUDIENCES: Record<string, string> = {
  all: '全部用户',
  local: '本地用户',
  age_18_35: '18-35岁',
  high_spending: '高消费用户',
};

/**
 * An audience code without an entry is shown as it is, so a new code gives a raw label instead of
 * an error.
 */
export const getAudienceLabel = ({ targetAudience }: PromotionOrder): string =>
  AUDIENCES[targetAudience] ?? targetAudience;

/** Whether the promotion has started, so that there are results. */
export const hasResults = ({ status }: PromotionOrder): boolean => status === 'running' || status === 'completed';

/** Returns a text such as "9,800", or "5.0万" for 50,000. */
export const formatNumber = (value: number): string =>
  value >= 10_000 ? `${formatDecimals(value / 10_000, 1)}万` : addThousandsSeparators(String(value));

/** Returns the estimated and the actual number of views, clicks and purchases. */
export const getPromotionResults = (order: PromotionOrder) => [
  { name: '曝光', row: '曝光量', estimated: order.estimatedExposure, actual: order.actualExposure },
  { name: '点击', row: '点击量', estimated: order.estimatedClicks, actual: order.actualClicks },
  { name: '转化', row: '转化量', estimated: order.estimatedConversions, actual: order.actualConversions },
];

/**
 * The estimates are fixed numbers, not results of estimatePromotion. Order 2 has not started and
 * leaves out the actual figures, which is the case that hasResults has to cover. Order 3 exceeds
 * its estimate with 106,000 of 100,000 views, so a completion rate can go above 100%.
 */
export const SAMPLE_PROMOTIONS: PromotionOrder[] = [
  {
    id: '1',
    orderNumber: 'PROM1736899200001',
    status: 'running',
    budget: 500,
    duration: 7,
    targetAudience: 'local',
    estimatedExposure: 50_000,
    estimatedClicks: 2500,
    estimatedConversions: 125,
    actualExposure: 32_000,
    actualClicks: 1800,
    actualConversions: 95,
    createdAt: '2025-01-15 10:00:00',
    startTime: '2025-01-15 10:00:00',
    endTime: '2025-01-22 10:00:00',
  },
  {
    id: '2',
    orderNumber: 'PROM1736726400002',
    status: 'pending',
    budget: 300,
    duration: 3,
    targetAudience: 'age_18_35',
    estimatedExposure: 30_000,
    estimatedClicks: 1500,
    estimatedConversions: 75,
    createdAt: '2025-01-13 09:20:00',
    startTime: '2025-01-18 09:00:00',
    endTime: '2025-01-21 09:00:00',
  },
  {
    id: '3',
    orderNumber: 'PROM1736294400003',
    status: 'completed',
    budget: 1000,
    duration: 7,
    targetAudience: 'all',
    estimatedExposure: 100_000,
    estimatedClicks: 5000,
    estimatedConversions: 250,
    actualExposure: 106_000,
    actualClicks: 5420,
    actualConversions: 268,
    createdAt: '2025-01-08 08:00:00',
    startTime: '2025-01-08 08:00:00',
    endTime: '2025-01-15 08:00:00',
  },
  {
    id: '4',
    orderNumber: 'PROM1735603200004',
    status: 'completed',
    budget: 300,
    duration: 3,
    targetAudience: 'high_spending',
    estimatedExposure: 30_000,
    estimatedClicks: 1500,
    estimatedConversions: 75,
    actualExposure: 28_600,
    actualClicks: 1420,
    actualConversions: 68,
    createdAt: '2024-12-31 08:00:00',
    startTime: '2024-12-31 08:00:00',
    endTime: '2025-01-03 08:00:00',
  },
];
