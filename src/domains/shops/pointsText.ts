/*
 * Writes a ratio as a percentage, or "未填写" (not filled in) without one.
 */
import { formatProfitRatioPct } from '../../services/shops/format';

export const pointsText = (ratio: number | null | undefined) =>
  typeof ratio === 'number' ? `${formatProfitRatioPct(ratio)}%` : '未填写';
