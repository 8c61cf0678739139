import { formatProfitRatioPct } from '../../services/shops/shopFormats';

/** Returns a text such as "12%", or "未填写" (not filled in) if the ratio is missing. */
export const formatPointsRatio = (ratio: number | null | undefined) =>
  typeof ratio === 'number' ? `${formatProfitRatioPct(ratio)}%` : '未填写';
