import { formatProfitRatioPct } from '../../services/shops/shopFormats';

export const formatPointsRatio = (ratio: number | null | undefined) =>
  typeof ratio === 'number' ? `${formatProfitRatioPct(ratio)}%` : '未填写';
